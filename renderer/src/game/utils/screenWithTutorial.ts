import { time } from '@talvino/time';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';

/** Milliseconds in which one touch of several controls counts once. */
const HOLD = 500;

/** Lets a control drive only when the race may be driven; while its instructions show, it leads on to the next one. */
export function screenWithTutorial({ tutorials }: ViewsAndUI, mayDrive: () => boolean) {
  let lastStep = Number.NEGATIVE_INFINITY;
  return (behaviour: () => void, isRelease: boolean) => (): void => {
    const step =
      tutorials.isVisible() && tutorials.isShowing('game') ? tutorials.getGame().getCurrent() : null;
    if (!step) {
      // The car must know that a finger has left its pedal, also when that happens during a pause.
      if (isRelease || mayDrive()) behaviour();
      return;
    }
    if (time.now() - lastStep < HOLD) return;
    lastStep = time.now();
    step.fullScreenButton.onSelect?.();
  };
}
