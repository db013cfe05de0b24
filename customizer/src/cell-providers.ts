/*
 * Describes the cells of the renderer's grid and reacts when some of them are chosen. The cells
 * are derived on demand from getDataFromModel, the data provider and CurrentCar, so what counts as
 * selected is worked out anew with each call. The handlers take the chosen cell's data, change the
 * model or the car and navigate through `go`. Installing happens once for the whole module, on the
 * grid of the first renderer given.
 */
import type { DecalCustomData } from '@talvino/renderer/controllers/car/DecalDecorator';
import { FIRST_ENVIRONMENT, STREET_VIEW_ITEM } from '@talvino/renderer/environments/names';
import type { CellData, Slugged } from '@talvino/renderer/grid/types';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { overrideOnlyIfExists } from '@talvino/renderer/util/overrideOnlyIfExists';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { getDataFromModel } from './data-providers';
import { CarData } from './model/CarData';
import { CurrentCar, reloadGarage } from './model/CurrentCar';

const STREET_VIEW_SCENE = 'streetView';
const DASHBOARD = {
  customizer: 'CUSTOMIZE\nNEW CAR',
  race: 'RACE',
  garage: 'GARAGE',
  community: 'COMMUNITY',
};

/**
 * Parameters still in the form of text count as none, so such a part gets projector -1 from
 * projectorOf.
 */
const decalOf = (part?: { customData?: object | string }) =>
  (typeof part?.customData === 'object' ? part.customData : {}) as Partial<DecalCustomData>;
const projectorOf = (part?: { customData?: object | string }) => decalOf(part).projector ?? -1;

/**
 * Without this flag a second call would wrap showGarageGif again, and the garage would be reloaded
 * twice for one request.
 */
let isInstalled = false;

/** Fills the grid from the catalogue and the current car. */
export function installCellProviders(renderer: TalvinoCustomizerRenderer): void {
  if (isInstalled) return;
  isInstalled = true;
  const { controller } = renderer;
  const { grid, dataProvider, paths } = controller;
  const go = (name: string) => controller.navigation.go(name, smoothly);
  const thumbnail = (file: string) => `${paths.assets}environments/thumbnails/${file}`;
  // Looked up at each call, so the cells follow a part that was changed after installing.
  const currentPart = (category: string) => CurrentCar.parts.current[category];

  overrideOnlyIfExists(grid, {
    getDataCategories: () => [
      { cellDecorator: 'category', labels: ['DECALS'], focusName: 'decals', data: { slug: 'decals' } },
      ...getDataFromModel('partCategories').map(
        ({ name, slug }): CellData<Slugged> => ({
          cellDecorator: 'category',
          labels: [name.toUpperCase().replace('-', ' ')],
          focusName: slug,
        }),
      ),
    ],

    // Among the body kits, an entry whose slug contains "no-body" gets no cell, while one without
    // a slug keeps its own. Elsewhere the slug does not matter.
    getDataParts: (category) =>
      dataProvider
        .getCuratedPartsByCategory(category)
        .filter(({ slug }) => category !== 'body-kits' || !slug?.includes('no-body'))
        .map((part) => ({
          cellDecorator: 'JitGeometry',
          labels: [''],
          meshId: part.meshId,
          part,
          focusName: category,
          selectable: true,
          selected: part._id === currentPart(category)?._id,
        })),

    getDataDecals() {
      const current = currentPart('decals');
      // Projector -1 means no decal. With nothing worn, projectorOf(undefined) is -1 too, so the
      // entry for "none" is the selected one. For real decals the projector alone is not enough,
      // since two textures may share it.
      const isCurrent = (decal: { customData?: object | string }) => {
        if (projectorOf(decal) === -1) return projectorOf(current) === -1;
        return (
          projectorOf(decal) === projectorOf(current) && decalOf(decal).texture === decalOf(current).texture
        );
      };
      // The list arrives sorted by name, and toSorted is stable, so decals with the same projector
      // stay in that order.
      return getDataFromModel('decals')
        .toSorted((a, b) => projectorOf(a) - projectorOf(b))
        .map((decal) => ({
          cellDecorator: 'decal',
          labels: [''],
          name: decal.name,
          decal,
          focusName: 'decals',
          selectable: true,
          selected: isCurrent(decal),
        }));
    },

    getDataModels: ({ selectable } = {}) =>
      getDataFromModel('models').map(({ slug }) => ({
        cellDecorator: 'jpeg',
        name: slug.toUpperCase(),
        labels: [''],
        data: { slug },
        url: `${paths.assets}mobile/car-select-${slug}.jpg`,
        selectable: selectable ?? true,
        selected: selectable ?? slug === CurrentCar.model,
      })),

    getDataExtras() {
      const find = (slug: string) => CarData.environments.find((environment) => environment.slug === slug);
      // An environment that the catalogue does not know falls back to the first one. If that is
      // absent as well, the cell is still shown, but without slug and picture.
      const environment = find(CurrentCar.environment.slug) ?? find(FIRST_ENVIRONMENT);
      return [
        {
          cellDecorator: 'jpeg',
          name: 'Environments',
          labels: ['ENVIRONMENTS'],
          focusName: 'environments',
          selectable: true,
          data: { slug: environment?.slug },
          url: environment && thumbnail(environment.thumbnail),
        },
      ];
    },

    getDataEnvironments() {
      // Choosing street view leaves CurrentCar.environment.slug as it was. Without this test the
      // former environment and the street view cell would both be marked as selected.
      const isInStreetView = controller.environment.currentEnvironmentName === STREET_VIEW_SCENE;
      return [
        ...getDataFromModel('environments').map(
          ({ name, slug, thumbnail: file }): CellData<Slugged> => ({
            cellDecorator: 'jpeg',
            name: name.toUpperCase(),
            labels: [name.toUpperCase()],
            data: { slug },
            url: thumbnail(file),
            selectable: true,
            selected: !isInStreetView && slug === CurrentCar.environment.slug,
          }),
        ),
        {
          cellDecorator: 'jpeg',
          name: STREET_VIEW_ITEM,
          labels: ['STREETVIEW'],
          data: { slug: STREET_VIEW_ITEM, locked: false },
          url: thumbnail('thumbnail-streetview.jpg'),
          selectable: true,
          selected: isInStreetView,
        },
      ];
    },

    getDataDashboard: () =>
      Object.entries(DASHBOARD).map(([slug, label]) => ({
        cellDecorator: 'jpeg',
        name: slug,
        labels: [label],
        data: { slug },
        selectable: true,
        url: `${paths.assets}mobile/grid-nav-${slug}.jpg`,
        titleStandsFree: true,
      })),

    onSelectCellEnvironment({ data, index }) {
      grid.setCellPreviewIndex(index);
      // Street view is a scene of its own and not an environment of the car, so it returns before
      // the slug is written.
      if (data?.slug === STREET_VIEW_ITEM) {
        controller.changeFocusAndView('default', controller.orbitLocalized);
        go('streetView');
        return;
      }
      // A cell without a slug moves the preview and changes nothing else.
      if (!data?.slug) return;
      CurrentCar.environment.slug = data.slug;
      renderer.analytics.report('changeEnvironment2');
      go('customizer');
    },

    onSelectCellCarGif({ data: car, index }) {
      // Asked before the preview moves, so that a refused change leaves the grid as it is.
      if (!car || !controller.mayChangeCar()) return;
      grid.setCellPreviewIndex(index);
      // Navigation is handed over as the callback of changeCar and does not run from here.
      renderer.changeCar(car, true, () => go('gifMaker'));
    },
  });

  // The original has to be taken, and bound to the grid, before the next line replaces it. Read
  // later, the name would lead to the replacement, which would then call itself.
  const showGarageGif = grid.showGarageGif.bind(grid);
  grid.showGarageGif = (done) => reloadGarage(() => showGarageGif(done));
}
