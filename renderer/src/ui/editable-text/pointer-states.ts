import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { EditableText } from '../meshes/EditableText';

type Handler = (x: number, y: number) => void;
type PointerEvent = 'Down' | 'Move' | 'Select' | 'Drag' | 'Up';

/** What a field does while the pointer is away from it, on it, or selecting in it. */
export interface PointerState {
  onStart: Handler;
  onEnd: Handler;
  listeners: Partial<Record<PointerEvent, Handler>>;
}

export type StateName = 'disabled' | 'out' | 'over' | 'select';

/** Fields hear of the pointer before buttons do. */
const PRIORITY = 200;

export function createPointerStates(
  field: EditableText,
  usesDialog: boolean,
): Record<StateName, PointerState> {
  const nothing = () => {};
  /** What lies below the field must not hear of a press on it, nor of the tap that ends it. */
  const keeping =
    (event: 'Down' | 'Select', handle: Handler): Handler =>
    (x, y) => {
      if (field.editability && field.hitTestMesh(x, y))
        field.renderRegion[`onPointerClipSpace${event}Signal`].halt();
      handle(x, y);
    };
  const onSelect = keeping(
    'Select',
    usesDialog ? (x, y) => field.openDialogAt(x, y) : field.duringOverOnSelect,
  );
  return {
    disabled: { onStart: field.onDisabledStart, onEnd: nothing, listeners: {} },
    out: {
      onStart: nothing,
      onEnd: nothing,
      listeners: { Down: keeping('Down', field.duringOutOnDown), Move: field.duringOutOnOver },
    },
    over: {
      onStart: nothing,
      onEnd: field.onOverEnd,
      listeners: {
        Down: keeping('Down', usesDialog ? nothing : field.duringOverOnDown),
        Move: field.duringOverOnOut,
        Select: onSelect,
      },
    },
    select: {
      onStart: field.onSelectStart,
      onEnd: nothing,
      listeners: {
        Drag: field.duringSelectOnDrag,
        Up: field.duringSelectOnUp,
        Select: onSelect,
      },
    },
  };
}

export function listen(region: InteractiveRenderRegion, { listeners }: PointerState, isOn: boolean): void {
  for (const [event, handler] of Object.entries(listeners) as [PointerEvent, Handler][]) {
    const signal = region[`onPointerClipSpace${event}Signal`];
    if (isOn) signal.add(handler, null, PRIORITY);
    else signal.remove(handler, null);
  }
}
