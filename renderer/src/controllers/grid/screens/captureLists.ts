/*
 * Makes the cells for choosing film clips, printed pictures and places for street view. What is
 * selected is worked out from the film's clips and the user's saved choices whenever a list is
 * made, so a new choice shows in the cells only after the list is made again. Lists that have not
 * been loaded yet come out empty where the data provider gives undefined.
 */
import type { CellData } from '../../../grid/types';
import type { RezeziAngle } from '../../data-provider/captions';
import type { PlacePrediction } from '../../data-provider/maps';
import type { MovieMakerClip } from '../../data-provider/scenery';
import type { ViewsAndUI } from '../../ViewsAndUI';

/** What films, printed pictures and street views are made of. */
export function captureLists(controller: ViewsAndUI) {
  const clipItem = (clip: MovieMakerClip, selected: boolean): CellData => ({
    cellDecorator: 'movieClip',
    labels: [''],
    clip,
    selectable: true,
    selected,
  });
  /** Clips that may take one of the film's places. */
  const clipItems = (clips: MovieMakerClip[] | undefined, slot: number) =>
    (clips ?? []).map((clip) => clipItem(clip, controller.movieMaker.clips[slot]?.name === clip.name));

  const backdrop = (name: string) => `${controller.paths.assets}environments/thumbnails/${name}.jpg`;
  /** The car as it is to be printed. */
  const printItem = <S>(data: S, index: number, selected: boolean): CellData<S> => {
    // Each print cell starts from the saved environment and angle; the lists below override only
    // the property that they let the user choose.
    const { rezeziEnvironment, rezeziAngle } = controller.userData.data;
    return {
      cellDecorator: 'rezezi',
      labels: [''],
      data,
      index,
      url: backdrop(rezeziEnvironment),
      focusName: rezeziAngle,
      selectable: true,
      selected,
    };
  };

  return {
    // The slot counts from zero, so the first list is compared with the film's clip 0, by name and
    // not by identity.
    getDataMovieClips1: (): CellData[] => clipItems(controller.dataProvider.getMovieClips1(), 0),
    getDataMovieClips2: (): CellData[] => clipItems(controller.dataProvider.getMovieClips2(), 1),
    /** One clip with every caption; the first one can be written anew. */
    getDataMovieClips3(): CellData[] {
      const { dataProvider, userData } = controller;
      const clip = dataProvider.getMovieClips3()?.[0];
      // Without a clip there is nothing to put captions on, so the list stays empty.
      if (!clip) return [];
      // Each caption gets its own deep copy of the clip, so that changing one cell's clip leaves
      // the others and the provider's clip alone.
      return dataProvider
        .getMassiveText()
        .map((massiveText, i) =>
          clipItem(
            { ...structuredClone(clip), massiveText, editMassiveText: i === 0 },
            massiveText === userData.data.gifMakerCaption,
          ),
        );
    },

    // `focusName` must come after the spread, or each cell would show the saved angle instead of
    // its own.
    getDataRezeziAngles: (): CellData<RezeziAngle>[] =>
      Object.entries(controller.dataProvider.getRezeziAngles()).map(([name, angle], i) => ({
        ...printItem(angle, i, name === controller.userData.data.rezeziAngle),
        focusName: name,
      })),
    // The same holds for `url`: each cell shows its own backdrop, but from the saved angle.
    getDataRezeziEnvironments: (): CellData<string>[] =>
      controller.dataProvider.getRezeziEnvironments().map((name, i) => ({
        ...printItem(name, i, name === controller.userData.data.rezeziEnvironment),
        url: backdrop(name),
      })),
    getDataRezeziCaptions: (): CellData<string>[] =>
      controller.dataProvider
        .getRezeziCaptions()
        .map((caption, i) => printItem(caption, i, caption === controller.userData.data.rezeziCaption)),

    getDataStreetViewResults: (): CellData<PlacePrediction>[] =>
      (controller.dataProvider.getDataStreetViewResults() ?? []).map((place, index) => {
        // The first two terms make the first label and the rest the second: `Main Street`,
        // `Springfield`, `USA` gives `Main Street Springfield` and `USA`. With two terms or fewer
        // the second label is empty.
        const terms = place.terms.map(({ value }) => value);
        return {
          cellDecorator: 'textOnly',
          name: 'streetview',
          labels: [terms.slice(0, 2).join(' '), terms.slice(2).join(' ')],
          data: place,
          index,
        };
      }),
  };
}
