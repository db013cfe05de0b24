/*
 * Counts animation frames and writes the rate into a small overlay about once a second.
 */
import { time } from '@talvino/time';

const SECOND = 1000;

/** Shows in a corner how many frames the last second had. */
export function showFrameCounter(): void {
  const counter = document.createElement('div');
  counter.style.cssText =
    'position: fixed; left: 4px; top: 4px; z-index: 1; font: 11px monospace; color: #0f0; pointer-events: none';
  document.body.append(counter);
  let frames = 0;
  let since = time.now();
  const tick = () => {
    frames++;
    const elapsed = time.now() - since;
    if (elapsed >= SECOND) {
      // Scaled by the time that really passed: 61 frames in 1016 ms give 60 fps.
      counter.textContent = `${Math.round((frames * SECOND) / elapsed)} fps`;
      frames = 0;
      since = time.now();
    }
    time.requestFrame(tick);
  };
  tick();
}
