import type { CellRecord } from '../../../grid/types';
import type { ViewsAndUI } from '../../ViewsAndUI';

type Done = () => void;

export const nothing: Done = () => {};

/** What most choices lead to. */
export const createSteps = (controller: ViewsAndUI) => ({
  go: (section: string, done = nothing) => controller.navigation.go(section, done),
  /** The chosen cell stays marked as if the pointer were over it. */
  preview: ({ index }: CellRecord) => controller.grid.setCellPreviewIndex(index),
  /** Gives the screen back to the car. */
  leaveLists: (then: Done) => controller.grid.hide(() => controller.sideBar.hide(then)),
});

type Handlers = Record<string, (cell: never) => void>;

/** Handlers that others are expected to replace: until then they say so whenever they run. */
export const replaceable = <T extends Handlers>(handlers: T): T =>
  Object.fromEntries(
    Object.entries(handlers).map(([name, handle]) => [
      name,
      (cell: never) => {
        console.warn(`TEMPORARY ${name.replace(/\d$/, '')}; Please replace if necessary`);
        handle(cell);
      },
    ]),
  ) as T;
