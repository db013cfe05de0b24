/*
 * Fills a page with widgets in constant motion, driven by a clock that moves by hand. The manual
 * clock and the test font are installed before the tween clocks start and the widgets are made,
 * and that order must be kept.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { startTweenClocks } from '../../util/tween-clocks';
import type { GsapValue } from '../controllers/GsapValue';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../meshes/AnimatedTextFade';
import { SlotButton } from '../meshes/SlotButton';
import { createKitController } from './createKitController';

const COLUMNS = 10;
const ROWS = 20;

/** Swings for ever, and never lets its widget go. */
function swing(value: GsapValue, least: number): void {
  // Each leg starts in the callback of the one before. Callbacks that ran at once would recurse
  // without end.
  value.hide(() => value.show(() => swing(value, least)), least);
}

/** Shows 100 labels and 100 buttons, which move on by a frame whenever the function is called that this returns. */
export function animateMany(): () => void {
  const clock = new ManualTime();
  useTimeSource(clock);
  useTestFonts(makeTestFont('Test semibold light'));
  startTweenClocks();
  const controller = createKitController(true);
  const page = new AnimatedObject3D();
  const buttons: SlotButton[] = [];
  for (let i = 0; i < COLUMNS * ROWS; i++) {
    const text = `No ${i}`;
    const widget =
      i % 2 ? new AnimatedTextFade({ text, size: 6 }) : new SlotButton({ controller, text, paddingY: 4 });
    // Number 37 is in column 7 of row 3, so at (495, 63). COLUMNS is even, so labels and buttons
    // fill alternate columns.
    widget.position.set(((i % COLUMNS) + 0.5) * 66, (Math.floor(i / COLUMNS) + 0.5) * 18, 0);
    page.add(widget);
    if (widget instanceof SlotButton) buttons.push(widget);
  }
  page.setAnimationValue(1);
  controller.gui2d.scene.add(page);
  swing(page.animationValue, 0.6);
  for (const { rollValue } of buttons) {
    // A swing begins by hiding, so the value has to start at 1.
    rollValue.setValue(1);
    swing(rollValue, 0.2);
  }

  return () => clock.frame();
}
