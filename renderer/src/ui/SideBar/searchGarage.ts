import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';
import type { SearchField } from './meshes/SearchField';

/** Shows only those of the user's cars whose names contain the text. */
export function searchGarage({ userData, grid, navigation }: ViewsAndUI, text: string): void {
  const section = navigation.getCurrentSectionName();
  userData.changeGameGarageSearch(text);
  // The question was answered after the user had gone on.
  if (!grid.isShowing('garage')) return;
  // The same list is not shown anew before it has gone, and by then the user may have left.
  grid.hide(() => {
    const isStillHere = !navigation.isAnimating && navigation.getCurrentSectionName() === section;
    if (isStillHere) grid.showGameGarage(smoothly);
  });
}

/** The search holds in every menu that shows the garage, so each one's field has to tell of it. */
export function showGarageSearch({ userData }: ViewsAndUI, field: SearchField): void {
  field.changeText(userData.data.gameGarageSearch);
}
