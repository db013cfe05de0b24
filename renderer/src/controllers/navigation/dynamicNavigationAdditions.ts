import { makePascalCase } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Categories of the parts grid that hold no parts. */
const EXTRA_CATEGORIES = ['environments', 'models'];

/** Gives every category of parts and of race upgrades a section of its own. */
export function dynamicNavigationAdditions({ navigation, dataProvider, userData }: ViewsAndUI): void {
  // The list is the provider's own: the grid of categories shows the two extra ones as well.
  const categories = dataProvider.getCuratedCategoryNames();
  categories.push(...EXTRA_CATEGORIES);
  for (const category of categories) {
    navigation.registerNav(`customizerGrid:${category}`, {
      sideBar: 'customizer',
      grid: `parts${makePascalCase(category)}`,
      focus: category === 'environments' ? 'default' : category,
      view: 'orbit',
      backButton: 'back',
      closeButton: 'close',
    });
  }
  for (const category of dataProvider.getCuratedGamePartCategoryNames()) {
    navigation.registerNav(`gamePartCategory:${category}`, {
      sideBar: 'gameCarUpgrades',
      grid: `gameParts${makePascalCase(category)}`,
      backButton: 'back',
      category,
      onEnter: () => userData.changeGamePartCategoryName(category),
    });
  }
}
