import { RafTweener } from '@talvino/tweener';

/** The user interface: runs with the time that passes and is never paused. */
export const tweenerRaf = new RafTweener();
/** The race's own interface; paused with the race. */
export const tweenerGameRaf = new RafTweener();
/** The race's physics and all that must come out the same on every run; paused with the race. */
export const tweenerPhysics = new RafTweener(5);

/** Call before the view exists, so that in every frame the clocks advance before anything is drawn. */
export function startTweenClocks(): void {
  const clocks = {
    'tweener-raf': tweenerRaf,
    'tweener-game-raf': tweenerGameRaf,
    'tweener-physics': tweenerPhysics,
  };
  for (const [name, clock] of Object.entries(clocks)) {
    console.log(`initializing ${name}`);
    clock.start();
  }
}
