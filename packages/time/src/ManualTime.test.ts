/*
 * Checks the firing order of timers and the pacing of frames on a clock that starts at 0.
 */
import { expect, test } from 'vitest';
import { ManualTime } from './index';

test('timers fire in the order of their moments, also those made on the way', () => {
  const time = new ManualTime(0);
  const log: string[] = [];
  time.setTimeout(() => log.push(`b${time.now()}`), 20);
  time.setTimeout(() => {
    log.push(`a${time.now()}`);
    time.setTimeout(() => log.push(`c${time.now()}`), 5);
  }, 10);
  const ticking = time.setInterval(() => log.push(`tick${time.now()}`), 12);
  time.advance(25);
  time.clearInterval(ticking);
  // Moves on to 75; an interval still alive would tick at 36, 48, 60 and 72.
  time.advance(50);
  expect(log).toEqual(['a10', 'tick12', 'c15', 'b20', 'tick24']);
});

test('a frame asked for during a frame comes with the next one', () => {
  const time = new ManualTime(0);
  let frames = 0;
  const loop = () => {
    frames++;
    time.requestFrame(loop);
  };
  time.requestFrame(loop);
  // Each call of the loop asks again, yet every frame runs it just once.
  time.frame(3);
  expect(frames).toBe(3);
});
