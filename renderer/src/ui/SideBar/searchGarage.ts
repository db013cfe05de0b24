import type { ViewsAndUI } from '../../controllers/ViewsAndUI';

/** Shows only those of the user's cars whose names contain the text. */
export function searchGarage({ userData, grid }: ViewsAndUI, text: string): void {
  userData.changeGameGarageSearch(text);
  // The same list is not shown anew before it has gone.
  grid.hide(() => grid.showGameGarage(() => {}));
}
