import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { askAgainLater } from '../../util/askAgainLater';
import type { CellData, CellDecorator, CellRecord } from '../types';
import { Stagger } from './Stagger';
import { takeItem } from './takeItem';

/** How one kind of item gets its picture. */
export interface Painter<Loaded> {
  /** Looks at what it needs, and throws when something is missing. */
  setData(item: CellData): void;
  /** Brings what the picture is made of, while the cell is covered, or tells that it is lost for now. */
  load(done: (loaded: Loaded, isLost?: boolean) => void): void;
  /** Others may have thrown away meanwhile what was loaded: then it is loaded again. */
  isStillLoaded?(loaded: Loaded): boolean;
  draw(loaded: Loaded): void;
  /** Runs in every frame from then on. */
  onEnterFrame?(): void;
}

export function requireKeys(keys: object): void {
  if (Object.values(keys).includes(undefined)) throw new Error('This cell is missing something.');
}

let isTurnTaken = false;

/** One picture a frame, so that a list can be scrolled while it fills. */
function takeTurn({ onEnterFrameSignal }: ViewsAndUI): boolean {
  if (isTurnTaken) return false;
  isTurnTaken = true;
  onEnterFrameSignal.addOnce(() => {
    isTurnTaken = false;
  });
  return true;
}

/** From this much roll-over on, a cell shows that it is under the pointer. */
const HOVERED = 0.4;
export const isHovered = ({ object3D }: CellRecord): boolean => object3D.rollOverValue.value > HOVERED;

/**
 * Takes an item into a cell in steps: the cell covers itself, the picture is loaded, drawn, and uncovered. Only
 * `update` draws, so that a cell that is out of sight, or under something else, waits.
 */
export function withPicture<Loaded>(
  createPainter: (cell: CellRecord) => Painter<Loaded>,
  { isStaggered = true } = {},
): CellDecorator {
  const stagger = new Stagger();

  const decorate = (cell: CellRecord) => {
    const { object3D } = cell;
    const { states } = object3D;
    const painter = createPainter(cell);
    /** Grows with each new beginning: what comes back for an earlier one is too late. */
    let attempt = 0;
    /** What the next update does. */
    let next: (() => void) | undefined;
    /** For which the picture is drawn. */
    let size = '';

    const inTime = <Result extends unknown[]>(then: (...result: Result) => void) => {
      const own = attempt;
      return (...result: Result) => {
        if (own === attempt) then(...result);
      };
    };
    const begin = () => {
      attempt++;
      next = cover;
      size = `${cell.width} ${cell.height}`;
    };
    const cover = () => {
      next = undefined;
      if (cell.nextStateChangeInstant) {
        cell.nextStateChangeInstant = false;
        object3D.setState(states.COVERED);
        load();
      } else {
        stagger.start(inTime(() => object3D.setState(states.COVERED, inTime(load))));
      }
    };
    const load = () => {
      next = undefined;
      painter.load(
        inTime((loaded: Loaded, isLost?: boolean) => {
          next = () => draw(loaded);
          if (isLost) askAgainLater(inTime(load));
        }),
      );
    };
    const draw = (loaded: Loaded) => {
      if (painter.isStillLoaded?.(loaded) === false) {
        load();
      } else if (takeTurn(cell.controller)) {
        // In the middle of a frame: one broken item must not stop all that is drawn after it.
        try {
          painter.draw(loaded);
          next = showState;
        } catch (error) {
          console.error(error);
          next = undefined;
        }
        uncover();
      }
    };
    const uncover = () => {
      object3D.setState(
        states.VISIBLE,
        inTime(() => {
          const { onShowCallback } = cell;
          cell.onShowCallback = undefined;
          onShowCallback?.();
        }),
      );
    };
    const showState = () => {
      object3D.content?.setRadioCircleState?.(cell.selected || isHovered(cell));
      painter.onEnterFrame?.();
    };

    cell.setData = (item) => {
      takeItem(cell, item);
      painter.setData(item);
      object3D.setTriangleBlock?.(false);
      object3D.actuallyVisible = true;
      begin();
      cell.cleanUp = () => {
        attempt++;
        next = undefined;
      };
    };
    // A picture that only moves stays as it is.
    cell.reset = () => {
      if (size !== `${cell.width} ${cell.height}`) begin();
    };
    cell.update = () => next?.();
  };

  return isStaggered ? Object.assign(decorate, { resetStaggerIndex: stagger.reset }) : decorate;
}
