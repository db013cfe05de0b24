/*
 * Makes the cells for changing the car and its surroundings: part categories, parts, decals,
 * models, environments and a summary of what is fitted. Data comes from the data provider at each
 * call, and the cells carry what the grid needs to draw them, such as a part, a slug or the spot
 * to focus on. One list is built on another through `controller.grid` and not through this object,
 * so it follows whatever member stands there.
 */
import type { CarPart } from '../../../car-types';
import type { CellData, Slugged } from '../../../grid/types';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { pictureItem, textItem } from './items';

/** Parts, editions and surroundings of the car. The model replaces most of these. */
export function customizerLists(controller: ViewsAndUI) {
  const { paths } = controller;
  // The slug keeps the name's case while the file name is in lower case: `Desert` loads
  // `desert.jpg`.
  const environmentItem = (name: string): CellData<Slugged> => ({
    cellDecorator: 'jpeg',
    name,
    labels: [name],
    data: { slug: name },
    url: `${paths.assets}environments/thumbnails/${name.toLowerCase()}.jpg`,
    selectable: true,
  });

  return {
    // Only the label is made readable; `focusName` keeps the category as the data has it, so
    // `front-bumper` is shown as `FRONT BUMPER`.
    getDataCategories: (): CellData[] =>
      controller.dataProvider.getCuratedCategoryNames().map((name) => ({
        cellDecorator: 'category',
        name: `category:${name}`,
        labels: [name.toUpperCase().replace('-', ' ')],
        focusName: name,
      })),

    getDataParts(category: string): CellData[] {
      const { dataProvider } = controller;
      const current = dataProvider.getCurrentPart(category);
      // Selection compares objects, so the current part must be the very object in this list; an
      // equal copy would not be marked.
      return dataProvider.getCuratedPartsByCategory(category).map((part) => ({
        cellDecorator: 'JitGeometry',
        labels: [''],
        part,
        focusName: category,
        selectable: true,
        selected: part === current,
      }));
    },

    // The spread comes last, so a category that a decal brings along wins over `decals`.
    getDataDecals: (): CellData[] =>
      controller.dataProvider.getDecals().map((decal) => ({
        cellDecorator: 'decal',
        labels: [''],
        decal: { category: 'decals', ...decal },
        focusName: 'hood',
        selectable: true,
      })),

    getDataModels: (_options: { selectable?: boolean } = {}): CellData<Partial<Slugged>>[] =>
      controller.dataProvider
        .getCarModels()
        .map(({ name, url }) => ({ cellDecorator: 'jpeg', name, labels: [''], data: { slug: name }, url })),

    getDataExtras(): CellData<Partial<Slugged>>[] {
      const name = controller.environment.currentEnvironmentName;
      const url = `${paths.assets}environments/thumbnails/${name}.jpg`;
      return [{ cellDecorator: 'jpeg', name: 'Environments', labels: ['Environments'], url }];
    },

    getDataEnvironments: (): CellData<Slugged>[] =>
      controller.dataProvider.getEnvironmentNames().map(environmentItem),

    /** With those that only films have. */
    getDataEnvironmentsGif: (): CellData<Slugged>[] => [
      ...controller.grid.getDataEnvironments(),
      ...controller.dataProvider
        .getEnvironmentNamesGif()
        .map((name) => ({ ...environmentItem(name), labels: [name.toUpperCase()] })),
    ],

    getDataCarSummary(): CellData<CarPart>[] {
      const { dataProvider } = controller;
      // Name and labels must follow the spread to replace those of `textItem`. A part without a
      // type or name gets a blank label, which keeps the three labels in their places.
      return dataProvider.getCurrentCarPartsList().map((part, i) => ({
        ...textItem(part, i),
        name: part.category,
        labels: [
          dataProvider.getLocalizedCategoryName(part.category),
          dataProvider.getLocalizedPartType(part.type ?? '') ?? '',
          part.name ?? '',
        ],
      }));
    },

    // `data` is replaced by the slug alone, where `pictureItem` would have put the whole source.
    getDataDashboard: (): CellData<Slugged>[] =>
      ['customizer', 'garage', 'race', 'community'].map((slug) => ({
        ...pictureItem({ name: slug, url: `${paths.assets}mobile/grid-nav-${slug}.jpg` }, 0),
        data: { slug },
        titleStandsFree: true,
      })),
  };
}
