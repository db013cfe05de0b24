import { makePascalCase } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;

/** Gives every kind of parts and of race upgrades a `show…` member of its own, as sections ask for them. */
export function dynamicGridAdditions({ grid, dataProvider }: ViewsAndUI): void {
  for (const category of dataProvider.getCuratedCategoryNames()) {
    const show = (done?: Done) => grid.showParts(category, done);
    Object.assign(grid, { [`showParts${makePascalCase(category)}`]: show });
  }
  for (const category of dataProvider.getCuratedGamePartCategoryNames()) {
    const show = (done?: Done) => grid.showGamePartCategory(category, done);
    Object.assign(grid, { [`showGameParts${makePascalCase(category)}`]: show });
  }
}
