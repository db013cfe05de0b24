/*
 * Drives the input classes with DOM events on an element whose corner is at 20, 10, and compares
 * what their signals report. Each test gets a new element and a manual clock, so echoes and
 * debouncing are stepped with `advance` instead of real waiting.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { MouseInput, MouseWheelInput, ResizeInput, TouchInput, UnifiedPointers } from './index';

let element: HTMLElement;
let clock: ManualTime;

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  element = document.createElement('div');
  element.style.cssText = 'position:absolute;left:20px;top:10px;width:300px;height:200px';
  document.body.append(element);
});

afterEach(() => {
  useTimeSource();
  element.remove();
});

const mouse = (type: string, clientX = 0, clientY = 0) =>
  element.dispatchEvent(new MouseEvent(type, { clientX, clientY, bubbles: true }));

/**
 * Fills only `changedTouches`, the one list that `TouchInput` reads.
 */
function touch(type: string, ...fingers: [identifier: number, clientX: number, clientY: number][]) {
  const changedTouches = fingers.map(
    ([identifier, clientX, clientY]) => new Touch({ identifier, clientX, clientY, target: element }),
  );
  element.dispatchEvent(new TouchEvent(type, { changedTouches, cancelable: true, bubbles: true }));
}

test.each([
  [4, 1],
  [6, 0],
])('a mouse that moves %i pixels while pressed clicks %i times', (distance, clicks) => {
  const input = new MouseInput(element);
  const heard: string[] = [];
  input.onClickSignal.add((x, y) => heard.push(`click ${x} ${y}`));
  input.onUpSignal.add(() => heard.push('up'));
  input.onMoveRelativeSignal.add((dx) => heard.push(`by ${dx}`));
  mouse('mousemove', 50, 50);
  mouse('mousedown');
  mouse('mousemove', 50 + distance, 50);
  mouse('mouseup');
  // The first move gives no step, so there is a single `by` entry. Client 54, 50 less the corner
  // gives the click at 34, 40, and the click comes before the up.
  expect(heard).toEqual([`by ${distance}`, ...(clicks ? [`click ${30 + distance} 40`] : []), 'up']);
});

test('fingers take the lowest free slot, and a cancelled one goes without a tap', () => {
  const input = new TouchInput(element);
  const heard: string[] = [];
  input.onTouchStartSignal.add((x, y, slot) => heard.push(`down${slot}`));
  input.onTouchTapSignal.add((x, y, slot) => heard.push(`tap${slot}`));
  input.onTouchEndSignal.add((x, y, slot) => heard.push(`up${slot}`));
  // Touches are taken from last to first: 8 gets slot 0 and 7 gets slot 1.
  touch('touchstart', [7, 40, 40], [8, 90, 40]);
  touch('touchend', [8, 90, 40]);
  // Finger 8 has left slot 0, so 9 takes it.
  touch('touchstart', [9, 60, 60]);
  // Again last to first: 7 gives `up1`, then 9 gives `up0`, both without a tap.
  touch('touchcancel', [9, 60, 60], [7, 40, 40]);
  touch('touchstart', [3, 40, 40]);
  touch('touchmove', [99, 1, 1]);
  expect(heard).toEqual(['down0', 'down1', 'tap0', 'up0', 'down0', 'up1', 'up0', 'down0']);
});

test('a tap and the click that echoes it select once', () => {
  const pointers = new UnifiedPointers(element);
  const heard: number[] = [];
  pointers.onPointerSelectSignal.add((x, y, id) => heard.push(id));
  const tapAndClick = () => {
    touch('touchstart', [1, 60, 60]);
    touch('touchend', [1, 60, 60]);
    // The press and release report the last moved position, so the mouse must first go where the
    // finger was.
    mouse('mousemove', 60, 60);
    mouse('mousedown');
    mouse('mouseup');
  };
  tapAndClick();
  // An echo must come less than 60 ms later, so at exactly 60 the second tap counts again, while
  // its own click does not.
  clock.advance(60);
  tapAndClick();
  expect(heard).toEqual([0, 0]);
  expect(pointers.positionsById[pointers.mouseID]).toEqual({ x: 40, y: 50 });
});

test.each([
  ['pixels', { deltaY: 12 }, -12],
  ['lines', { deltaY: 3, deltaMode: WheelEvent.DOM_DELTA_LINE }, -90],
])('a wheel in %s towards the user counts downwards', (_unit, init, expected) => {
  const wheel = new MouseWheelInput(element);
  const steps: number[] = [];
  wheel.onWheelSignal.add((dx, dy) => steps.push(dx, dy));
  element.dispatchEvent(new WheelEvent('wheel', init));
  // `toEqual` tells 0 from -0, so the first entry also checks that an unmoved axis gives plain 0.
  expect(steps).toEqual([0, expected]);
});

test('a burst of resizes is reported once, with the last size', () => {
  const input = new ResizeInput();
  const sizes: number[][] = [];
  input.onResize.add((width, height) => sizes.push([width, height]));
  input.start();
  const original = window.innerWidth;
  // The events come at 0, 20 and 40 ms. The first starts the wait of 50 ms and the others start
  // none, so the one report finds the last width, 3, raised to 16.
  for (const width of [500, 400, 3]) {
    Object.defineProperty(window, 'innerWidth', { value: width, configurable: true });
    window.dispatchEvent(new Event('resize'));
    clock.advance(20);
  }
  clock.advance(50);
  input.stop();
  // Put back before the check, so a failed expectation does not leave the narrow width behind.
  Object.defineProperty(window, 'innerWidth', { value: original, configurable: true });
  expect(sizes).toEqual([[16, window.innerHeight]]);
});
