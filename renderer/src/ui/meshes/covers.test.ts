/*
 * Checks covers, a check box, icons and a viewfinder border by their state alone, without drawing.
 * Animation values are either set by hand, for the look at one moment, or left to run while the
 * test moves time on with pass. Several tests depend on the order of their steps, since the same
 * value or call can give a different result after another one.
 */
import { Signal } from '@talvino/signal';
import { Color } from 'three';
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { useTestTime } from '../../testing/time';
import { CheckMark } from '../icons/CheckMark';
import { GridIcon } from '../icons/GridIcon';
import { CaptureBorder } from './CaptureBorder';
import { CheckBoxButton } from './CheckBoxButton';
import { OpaqueCover } from './Cover';
import { CurtainSplitWipe, CurtainWipe } from './waiting/Curtain';

const { pass } = useTestTime();

test('a curtain covers and uncovers from its middle line', () => {
  const curtain = new CurtainWipe();
  curtain.setSize(100, 50);
  // The order matters: the first 0.5 is on the way to covered and grows from the middle, while the
  // second comes after 1 and shrinks towards the outer edges.
  const covered = [0.5, 1, 0.5].map((value) => {
    curtain.setAnimationValue(value);
    // Joined into text, 0 and -0 read the same, which toEqual would tell apart as numbers.
    return [curtain.quadRight, curtain.quadLeft].map(({ position, scale }) =>
      [position.x - scale.x / 2, position.x + scale.x / 2].join(' to '),
    );
  });
  expect(covered).toEqual([
    ['-25 to 0', '0 to 25'],
    ['-50 to 0', '0 to 50'],
    ['25 to 50', '-50 to -25'],
  ]);
  expect([curtain.quadLeft.scale.y, curtain.quadRight.scale.y]).toEqual([50, 50]);
});

test('a split opens into a curtain, which waits a frame before it goes, without the line', () => {
  const onEnterFrameSignal = new Signal();
  // The wipe gets a controller that has nothing but the frame signal, so the test decides when a
  // frame happens.
  const wipe = new CurtainSplitWipe({ controller: { onEnterFrameSignal } as unknown as ViewsAndUI });
  wipe.setSize(100, 50);
  const look = () => [
    wipe.line.visible ? 'line' : '',
    wipe.split.visible ? 'split' : '',
    Math.round(wipe.curtainWipe.quadLeft.scale.x),
  ];
  const log: string[] = [];
  wipe.play(
    () => log.push('covered'),
    () => log.push('done'),
  );
  pass(100);
  expect(look()).toEqual(['line', '', 0]);
  pass(60);
  expect(look()).toEqual(['line', 'split', 0]);
  pass(350);
  expect([...look(), ...log]).toEqual(['', 'split', 50, 'covered']);
  // However long it takes, the curtain stays closed at 50 a side until the signal is dispatched.
  pass(1000);
  expect(look()[2]).toBe(50);
  onEnterFrameSignal.dispatch();
  pass(30);
  // The width is left out here, because the curtain is already moving.
  expect(look().slice(0, 2)).toEqual(['', '']);
  pass(500);
  expect([wipe.visible, ...log]).toEqual([false, 'covered', 'done']);
});

test('a cover ends on the colour that was asked for last, and hides nothing while it can be seen through', () => {
  const white = new Color(1, 1, 1);
  const cover = new OpaqueCover({ color: white });
  cover.setAnimationValue(1);
  expect(cover.isOpaque()).toBe(true);
  cover.changeColor(new Color(1, 0, 0), 0.5);
  pass(100);
  expect(cover.isOpaque()).toBe(false);
  // This overtakes the change to red. Without arguments the cover returns to the colour it was
  // made with, and to being opaque.
  cover.changeColor();
  pass(600);
  expect([cover.material.color.getHex(), cover.isOpaque()]).toEqual([0xffffff, true]);
  cover.changeColor(new Color(0, 0, 1));
  pass(600);
  // Reading white again shows that the cover's changes were not written into the colour its maker
  // passed in.
  expect([cover.material.color.getHex(), white.getHex()]).toEqual([0x0000ff, 0xffffff]);
  // What is not seen changes at once, so that it does not come in its old colour.
  cover.setAnimationValue(0);
  cover.changeColor(new Color(0, 1, 0));
  expect(cover.material.color.getHex()).toBe(0x00ff00);
});

test('a check box tells of each change once, and draws its mark as long as it is shown', () => {
  const box = new CheckBoxButton({ size: 20 });
  const told: number[] = [];
  box.onValueChangedSignal.add((value) => told.push(value));
  box.onSelect();
  box.onSelect();
  // The second onSelect has already set the box to false, so this adds nothing to what was told.
  box.setValue(false);
  expect(told).toEqual([1, 0]);
  pass(300);
  box.setValue(true, () => {});
  pass(300);
  const mark = () => box.checkMark.animationValue.value;
  // The box has its checked colour, but its mark stays at 0 until the box itself is given an
  // animation value.
  expect([mark(), box.color.getHex()]).toEqual([0, box.colorTrue.getHex()]);
  box.setAnimationValue(0.5);
  expect(mark()).toBe(0.5);
});

test('a tick stands in the middle of its size', () => {
  for (const tailScale of [0.5, 2.5]) {
    const { geometry } = new CheckMark({ size: 10, tailScale }).line;
    // three leaves boundingBox null until it is computed.
    geometry.computeBoundingBox();
    const { min, max } = geometry.boundingBox!;
    // min.y + max.y is 0 when the tick is centred in height, whatever that height is; the width
    // has to be 10 for both tails.
    expect([min.x, max.x, min.y + max.y].map((x) => Math.round(x * 1e4) / 1e4)).toEqual([-5, 5, 0]);
  }
});

test('a grid comes column by column, without the squares that are not counted', () => {
  const grid = new GridIcon({ unitsX: 12, unitsY: 3 });
  const { quads } = grid;
  quads[1]!.active = false;
  grid.setAnimationValue(0.05);
  // The second square stays hidden because it is not active, the third because its turn has not
  // come, though it stands in the first column too.
  expect(quads.map(({ visible }) => visible).slice(0, 4)).toEqual([true, false, false, false]);
  grid.setAnimationValue(1);
  expect(quads.filter(({ visible }) => visible)).toHaveLength(35);
  expect(new Set(quads.slice(0, 3).map(({ position }) => position.x)).size).toBe(1);
  const edge = (axis: 'x' | 'y') =>
    Math.max(...quads.map(({ position, scale }) => position[axis] + scale[axis] / 2));
  // Twelve columns fill a width of 1, so a unit is 1/12, and three rows are 0.25 high, which puts
  // their edge at 0.125.
  expect([edge('x'), edge('y')].map((x) => x.toFixed(3))).toEqual(['0.500', '0.125']);
});

test('a viewfinder leaves out the lines that have no room', () => {
  const border = new CaptureBorder({ spacing: 10 });
  const seen = (...size: [number, number, number]) => {
    border.setSize(...size);
    const { left, right, top, bottomLeft, bottomRight } = border;
    return [left, right, top, bottomLeft, bottomRight].map(({ visible }) => Number(visible)).join('');
  };
  // Against the first size, a lower height takes away the two sides, and a larger third number the
  // two bottom lines; the top stays.
  expect([seen(200, 100, 50), seen(200, 40, 50), seen(200, 100, 160)]).toEqual(['11111', '00111', '11100']);
});
