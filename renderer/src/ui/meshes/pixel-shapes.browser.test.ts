/*
 * Draws rings, dots, frames and arcs and checks that their sizes come out in screen pixels.
 * Helpers build each shape with linear easing, show sets its animation value and draws it, and the
 * tests then read edges along a row or column or probe single points. The shapes take their region
 * from the shared screen, so they can be made only once that exists.
 */
import { linear } from '@talvino/eases';
import { InterfaceObject3D } from '@talvino/engine';
import { type Object3D, Vector3 } from 'three';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { rolloverAudio } from '../../audio/rolloverAudio';
import { ArcSolver } from '../../contraptions/ArcSolver';
import { TestScreen } from '../../testing/screen';
import type { Widget } from '../controllers/visibility';
import { DecalIcon } from '../icons/DecalIcon';
import { Dot2, type Dot2Options } from './Dot2';
import { LineArc } from './LineArc';
import { Ring, type RingOptions } from './Ring';
import { RoundedRectangleLine, type RoundedRectangleLineOptions } from './RoundedRectangleLine';
import { TouchyDot } from './TouchyDot';

let screen: TestScreen;
beforeAll(() => {
  screen = new TestScreen();
});
afterAll(() => screen.dispose());

type Shape = Object3D & Pick<Widget, 'setAnimationValue'>;

const show = <S extends Shape>(shape: S, value = 1) => {
  shape.setAnimationValue(value);
  screen.draw(shape);
  return shape;
};
/**
 * A function, because the tables of cases are built before beforeAll has made the screen. The
 * linear ease lets a value of 0.5 mean half in the expected numbers.
 */
const common = () => ({ renderRegion: screen.region, timeRemapEase: linear });
/**
 * At 0.6 the ring grows from its middle line at 25: half its width is 5 * 0.6 = 3, so it reaches
 * from 22 to 28 and is full from 23 to 27.
 */
const ring = (options: RingOptions) => new Ring({ ...common(), radius: 30, radius2: 20, ...options });
/**
 * With radius2 at 16 and a value of 0.5, the disc is 10 and the hole, half open and scaled with
 * it, is 16 * 0.5 * 0.5 = 4, seen as 5. When the dot only fades, the disc stays 20 and the hole is
 * 8, seen as 9.
 */
const dot = (options: Dot2Options) => new Dot2({ ...common(), radius: 20, ...options });
/**
 * The line lies evenly about the frame's edge: 30 plus and minus half the thickness of 4 gives 28
 * and 32. Options come last, so a case can turn scaleIn on.
 */
const frame = (options: RoundedRectangleLineOptions) =>
  new RoundedRectangleLine({
    ...common(),
    width: 60,
    height: 40,
    radius: 10,
    thickness: 4,
    scaleIn: false,
    ...options,
  });

/** A band is full one pixel inside its edges; a disc is full up to its edge. */
test.each<[string, () => Shape, value: number, edges: number[]]>([
  ['a ring', () => ring({}), 1, [-29, -21, 21, 29]],
  ['a ring that grows out of its middle', () => ring({}), 0.6, [-27, -23, 23, 27]],
  ['a disc', () => dot({}), 1, [-20, 20]],
  ['a disc that grows', () => dot({}), 0.5, [-10, 10]],
  ['a dot round a dot', () => dot({ radius2: 15, radius3: 8 }), 1, [-20, -16, -8, 8, 16, 20]],
  ['a hole that opens behind its disc', () => dot({ radius2: 16 }), 0.5, [-10, -5, 5, 10]],
  ['a dot that only fades', () => dot({ radius2: 16, fadeOnly: true }), 0.5, [-20, -9, 9, 20]],
  [
    'a dot on a low screen',
    () => dot({ idealScreenHeight: 160, maxPrescalingScreenHeight: 100 }),
    1,
    [-10, 10],
  ],
  ['a frame', () => frame({}), 1, [-32, -28, 28, 32]],
  ['a frame half drawn, from the left below round to the right', () => frame({}), 0.5, [28, 32]],
  ['a frame that grows between its corners', () => frame({ scaleIn: true }), 0.5, [-21, -19, 19, 21]],
  [
    'an icon of bars',
    () =>
      new DecalIcon({
        materialParams: common(),
        geometryParams: { width: 110, height: 20, shape: 'bars' },
      }),
    1,
    [-25, -5, 5, 25],
  ],
])('%s has its size in pixels', (_what, make, value, edges) => {
  show(make(), value);
  expect(screen.edgesOfRow()).toEqual(edges);
});

test('a shape keeps its size and stays in sight in a holder that is scaled and mirrored', () => {
  const holder = new InterfaceObject3D();
  // The two axes differ in size and sign, so a scale that leaked into the shape would make row and
  // column disagree. The hole of 10 is seen as 11 in both.
  holder.scale.set(3, -0.5, 1);
  const shape = dot({ radius2: 10 });
  shape.setAnimationValue(1);
  screen.draw(holder.add(shape));
  expect([screen.edgesOfRow(), screen.edgesOfColumn()]).toEqual([
    [-20, -11, 11, 20],
    [-20, -11, 11, 20],
  ]);
});

test('a dot that its owner had made visible keeps its size when the region changes', () => {
  const small = new TestScreen(60, 40);
  const shape = new Dot2({ ...common(), renderRegion: small.region, radius: 10 });
  shape.visible = true;
  shape.setAnimationValue(1);
  // The region changes after the shape has been shown. Offsets still measured against the old
  // height of 40 would come out 80 / 40 = 2 times too tall, at 20 instead of 10.
  small.region.setFullSizeAndRegion(100, 80, 0, 0, 100, 80);
  const large = new TestScreen(100, 80);
  expect(large.draw(shape).edgesOfColumn()).toEqual([-10, 10]);
  small.dispose();
  large.dispose();
});

/** Probes the band in eighths of a turn, clockwise from the right. */
const around = (radius: number) =>
  Array.from({ length: 8 }, (_, i) => {
    // The 0.4 keeps each probe inside its eighth, away from the borders where arcs begin and end.
    // Since y goes downwards, growing angles run clockwise.
    const angle = ((i + 0.4) / 8) * Math.PI * 2;
    return screen.isLit(Math.cos(angle) * radius, Math.sin(angle) * radius) ? '#' : '.';
  }).join('');

test.each<[string, RingOptions, value: number, seen: string]>([
  ['an arc goes counter-clockwise from the right', { maxOpen: 0.25 }, 1, '......##'],
  ['turning it is clockwise', { maxOpen: 0.25, angle: Math.PI / 2 }, 1, '##......'],
  ['a stroke comes in along its length', { strokeIn: true }, 0.5, '....####'],
  ['dashes leave gaps between them', { dashes: 4, dashAngle: 0.4 }, 1, '#.#.#.#.'],
])('%s', (_what, options, value, seen) => {
  show(ring({ segments: 12, ...options }), value);
  // A radius of 25 is the middle of the band from 20 to 30, well away from both edges.
  expect(around(25)).toBe(seen);
});

test('under the pointer a dot swells, its ring keeps its width, and it sounds once', () => {
  // The sound is replaced, so nothing is played and the calls can be counted.
  const play = vi.spyOn(rolloverAudio, 'play').mockImplementation(() => {});
  const shape = show(new TouchyDot({ ...common(), radius: 20, radius2: 15, radiusGrowth: 0.5 }));
  shape.onOver();
  // The pointer is already over the dot, so this second call must stay silent.
  shape.onOver();
  expect(play).toHaveBeenCalledOnce();
  shape.rollValue.setValue(0);
  shape.rollValue.setValue(1);
  screen.draw(shape);
  // The radius grows by half, from 20 to 30, and the ring keeps its width of 5, so its inner edge
  // is 25, seen as 26. Scaled as a whole it would be 22.5.
  expect(screen.edgesOfRow()).toEqual([-30, -26, 26, 30]);
});

test('an arc in space is drawn up to its progress', () => {
  // The three points lie on a half circle of radius 30 about the origin.
  const [left, top, right] = [new Vector3(-30, 0, 0), new Vector3(0, -30, 0), new Vector3(30, 0, 0)];
  const arc = new ArcSolver(left, top, right);
  const line = new LineArc({ arc });
  arc.update();
  const seen = [0.3, 1].map((progress) => {
    line.setProgress(progress);
    screen.draw(line);
    // An eighth of a turn up from either end, the arc is at 30 * cos 45°, about 21, both across
    // and up. The line is thin, so four rows from -23 to -20 are tried. Progress 0.3 has passed
    // the left place, at a quarter of the way, but not the right one, at three quarters.
    const isNear = (x: number) => [0, 1, 2, 3].some((d) => screen.isLit(x, -21 + d - 2));
    return [isNear(-21), isNear(21)];
  });
  expect(seen).toEqual([
    [true, false],
    [true, true],
  ]);
});
