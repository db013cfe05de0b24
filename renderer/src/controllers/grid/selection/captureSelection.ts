/*
 * Answers choices of clips, surroundings, angles, captions and places. Choices that are
 * ingredients are stored and marked while the list stays open; choosing a car or a place moves on
 * to another section. The film's clips share one handler maker, which differs by slot.
 */
import type { CarRecord } from '../../../car-types';
import type { CellData, CellRecord, Slugged } from '../../../grid/types';
import { CAPTION_SLOT, type RezeziAngle } from '../../data-provider/captions';
import type { PlacePrediction } from '../../data-provider/maps';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { createSteps, temporary } from './steps';

/** What films, printed pictures and street views are made of. */
export function captureSelection(controller: ViewsAndUI) {
  const { go, preview } = createSteps(controller);

  /** The list stays open for other choices. */
  const mark = (cell: CellRecord) => {
    controller.grid.markSelected(cell);
    preview(cell);
  };
  // Makes a handler for one slot of the film. The clip is stored before the cell is marked and
  // previewed.
  const takeClip = (slot: number) => (cell: CellRecord) => {
    controller.movieMaker.setClipAt(slot, cell.clip);
    mark(cell);
  };

  return {
    ...temporary({
      onSelectCellCarGif(cell: CellRecord<CarRecord>): void {
        const { data: car } = cell;
        if (!car || !controller.mayChangeCar()) return;
        preview(cell);
        // The film section opens from the callback of the car change, not alongside it.
        controller.Renderer.changeCar(car, true, () => go('gifMaker'));
      },
      onSelectCellMovieClip1: takeClip(0),
      onSelectCellMovieClip2: takeClip(1),
      onSelectCellMovieClip3(cell: CellRecord): void {
        const { clip } = cell;
        // A clip without text clears the caption, so that the text of an earlier choice does not
        // stay behind.
        controller.userData.changeGifMakerCaption(clip?.massiveText ?? '');
        takeClip(CAPTION_SLOT)(cell);
        // Comes last, so the editor opens when clip and caption are already stored.
        if (clip?.editMassiveText) go('massiveTextEditor');
      },
    }),

    onSelectCellMovieClip0(cell: CellRecord<Slugged>): void {
      // A cell without a slug leaves the surroundings as they were, though it is still marked.
      if (cell.data?.slug) controller.movieMaker.setEnvironment(cell.data.slug);
      mark(cell);
    },

    onSelectCellRezeziCar(cell: CellRecord<CarRecord>): void {
      const { Renderer, splash, navigation, sideBar, userData } = controller;
      const { data: car } = cell;
      if (!car || !controller.mayChangeCar()) return;
      // Runs as a callback of the car change: the section is opened first, then its sidebar is
      // told which part of it was stored last.
      const goOn = () => {
        navigation.go('rezezi');
        sideBar.getRezezi().onSectionIdChanged(userData.data.rezeziSectionId);
      };
      preview(cell);
      Renderer.changeCar(car, true, goOn, () => splash.retire());
    },
    onSelectCellRezeziAngle(cell: CellRecord<RezeziAngle>): void {
      const { userData } = controller;
      // The two values are independent: a cell with a focus name but no data changes the angle and
      // keeps the earlier tile offset.
      if (cell.focusName) userData.changeRezeziAngle(cell.focusName);
      if (cell.data) userData.changeCaptureTileOffset(cell.data.tileOffset);
      mark(cell);
    },
    onSelectCellRezeziEnvironment(cell: CellRecord<string>): void {
      if (cell.data) controller.userData.changeRezeziEnvironment(cell.data);
      mark(cell);
    },
    onSelectCellRezeziCaption(cell: CellRecord<string>): void {
      // A cell without data stands for no caption. Storage and the text in the scene get the same
      // value, so they agree.
      const caption = cell.data ?? '';
      controller.userData.changeRezeziCaption(caption);
      controller.massiveText.getTextField().setText(caption);
      mark(cell);
    },

    /** The panorama loads while the section opens. */
    onSelectCellStreetViewResults({ data: item }: CellRecord<CellData<PlacePrediction>>): void {
      const place = item?.data;
      if (!place) return;
      const { Renderer } = controller;
      const { location, panorama } = place;
      go('streetView');
      // Both are needed to show the panorama directly. If either is missing, the place is looked
      // up by its id, and a failure is reported to the user.
      if (location && panorama)
        Renderer.showStreetViewPanorama({ location, id: panorama.id, tiles: panorama.tiles });
      else Renderer.showStreetViewById(place.place_id, (error) => error && controller.alert(error.message));
    },
  };
}
