import type { CellRecord } from '../../../grid/types';
import { replaceable } from '../../../util/replaceable';
import { smoothly } from '../../../util/smoothly';
import type { ViewsAndUI } from '../../ViewsAndUI';

type Done = () => void;

/** What most choices lead to. */
export const createSteps = (controller: ViewsAndUI) => ({
  go: (section: string, done = smoothly) => controller.navigation.go(section, done),
  /** The chosen cell stays marked as if the pointer were over it. */
  preview: ({ index }: CellRecord) => controller.grid.setCellPreviewIndex(index),
  /** Gives the screen back to the car. */
  leaveLists: (then: Done) => controller.grid.hide(() => controller.sideBar.hide(then)),
});

/** Handlers that others are expected to replace. */
export const temporary = <T extends Parameters<typeof replaceable>[0]>(handlers: T): T =>
  replaceable(handlers, (name) => `TEMPORARY ${name}; Please replace if necessary`);
