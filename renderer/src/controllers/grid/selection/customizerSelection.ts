/*
 * Answers choices of parts, decals and surroundings for the car being customised. The handlers
 * hand the change to the renderer and move on from its callback, so the next section opens when
 * the change has been made. A cell without the part, decal or slug that its handler needs is
 * ignored.
 */
import type { CellRecord, Slugged } from '../../../grid/types';
import { smoothly } from '../../../util/smoothly';
import { ifStillHere } from '../../navigation/ifStillHere';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { createSteps, temporary } from './steps';

/** These kinds of parts have an editor in place of a list. */
export const EDITORS: Record<string, string> = { colors: 'colors', 'license-plates': 'licensePlates' };

/** Parts, decals and surroundings of the car. */
export function customizerSelection(controller: ViewsAndUI) {
  const { go, preview, leaveLists } = createSteps(controller);
  const lookAt = (focus: string) => controller.changeFocusAndView(focus, controller.orbitLocalized);
  const reframe = () => controller.renderRegionRightFramedSquare.bump();

  // Serves two lists. View and frame are set at once, while the change itself waits until the
  // lists are left; the signal that the sidebar is hidden goes out before the renderer starts.
  const chooseEnvironment = ({ data }: CellRecord<Slugged>): void => {
    const slug = data?.slug;
    if (!slug) return;
    lookAt('default');
    reframe();
    controller.dataProvider.setCustomEnvironmentName(slug);
    controller.analytics.report('environments');
    leaveLists(() => {
      controller.grid.onSidebarHiddenSignal.dispatch();
      controller.Renderer.changeEnvironment(slug, true, () => go('customizer'));
    });
  };

  return {
    ...temporary({
      onSelectCellCategory(cell: CellRecord): void {
        const { focusName } = cell;
        if (!focusName) return;
        preview(cell);
        // `license-plates` opens the section `licensePlates`; `wheels` has no editor and opens
        // `customizerGrid:wheels`.
        go(EDITORS[focusName] ?? `customizerGrid:${focusName}`);
      },
      onSelectCellPart({ part }: CellRecord): void {
        if (!part) return;
        // Handed to the renderer as a callback, so the list stays until the part is in place.
        const leave = () => {
          // From behind, the customiser would show little of the car.
          if (controller.currentFocusName === 'tail-lamps-upper') controller.changeFocus('default', smoothly);
          go('customizer');
          reframe();
        };
        controller.Renderer.changeParts(part, false, leave, true);
      },
      onSelectCellWheels({ part, focusName }: CellRecord): void {
        if (!part) return;
        // Unlike other parts, wheels keep the view on the spot that the cell names, and their own
        // section follows instead of the customiser.
        const editFinish = () => {
          controller.changeFocusAndView(focusName, controller.orbitLocalized, smoothly, true);
          go('wheels');
        };
        controller.Renderer.changeParts(part, false, editFinish, true);
      },
      onSelectCellEnvironment: chooseEnvironment,
      onSelectCellEnvironmentGif: chooseEnvironment,
      onSelectCellExtra({ name }: CellRecord<Partial<Slugged>>): void {
        if (name === 'Environments') controller.grid.showEnvironments(smoothly);
      },
      onSelectCellCarModel(_cell: CellRecord<Partial<Slugged>>): void {},
      onSelectCellCarSummary(_cell: CellRecord): void {},
    }),

    onSelectCellDecals({ decal }: CellRecord): void {
      if (!decal) return;
      const { Renderer, grid } = controller;
      lookAt('decals');
      reframe();
      // Its picture may take long to come, and nothing keeps the user here meanwhile.
      const leaveList = () => grid.hide(ifStillHere(controller, () => go('decals')));
      // There are two waits and each has its own check: one when the picture arrives, one when the
      // list has finished hiding. A user who went elsewhere during either is not pulled to the
      // decals.
      Renderer.changeDecal(decal, ifStillHere(controller, leaveList));
    },
  };
}
