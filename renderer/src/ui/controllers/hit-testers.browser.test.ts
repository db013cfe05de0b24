/*
 * Sends made-up touches through real pointers and a 100 × 100 region into the button testers and
 * the knob dragger, and checks which hooks a button hears and in what order. The hooks of a button
 * write short words into a shared log, and `heard` reads and empties it. Clock, pointers, region
 * and log are new for each test, while the mode and the blocker flag are static on the tester
 * classes and outlive one. Touch mode must therefore be set before a test builds its tester.
 */
import { createPixelCamera } from '@talvino/engine';
import { UnifiedPointers } from '@talvino/input';
import { ManualTime, useTimeSource } from '@talvino/time';
import { DoubleSide, Mesh, MeshBasicMaterial, Object3D, PerspectiveCamera, PlaneGeometry } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { ButtonOwner, HitArea } from './button-protocol';
import { setHitTesterMode, supressHitTesters } from './hit-testers';
import { type DraggableButton, InteractiveRegionButtonDragger } from './InteractiveRegionButtonDragger';
import { InteractiveRegionButtonHitTester2 } from './InteractiveRegionButtonHitTester2';
import { InteractiveRegionButtonHitTester3 } from './InteractiveRegionButtonHitTester3';
import { InteractiveRegionButtonHitTesterClosest } from './InteractiveRegionButtonHitTesterClosest';

const SIZE = 100;
let start = 0;
let clock: ManualTime;
let pointers: UnifiedPointers;
let region: InteractiveRenderRegion;
let log: string[];
const camera = createPixelCamera(SIZE, SIZE);

beforeEach(() => {
  // Taps of earlier tests at the same place must not pass for echoes of this one's.
  start += 10_000;
  clock = new ManualTime(start);
  useTimeSource(clock);
  setHitTesterMode('TOUCH');
  pointers = new UnifiedPointers(document.createElement('div'));
  region = new InteractiveRenderRegion(SIZE, SIZE);
  region.addPointers(pointers, 10);
  log = [];
});
afterEach(() => useTimeSource());

/** A button of 20 × 20 whose middle lies at x. */
function button(name: string, x: number, more: ButtonOwner = {}) {
  const hitArea: HitArea = new Mesh(new PlaneGeometry(20, 20), new MeshBasicMaterial({ side: DoubleSide }));
  hitArea.position.set(x, 50, 5);
  hitArea.visible = false;
  // Nothing is drawn here, so no render refreshes the world matrix that three's ray casting reads;
  // without this the mesh would still be found at the origin.
  hitArea.updateMatrixWorld();
  const says = (hook: string) => () => void log.push(`${hook}${name}`);
  // `more` is spread last, so a test can replace a hook, or silence one by passing undefined.
  const owner: ButtonOwner = {
    hitArea,
    onOver: says('over'),
    onOut: says('out'),
    onDown: says('down'),
    onUp: says('up'),
    onPress: says('press'),
    onSelect: says('select'),
    ...more,
  };
  // The link goes both ways: a tester finds the mesh and asks it for its button, while `enable`
  // and `disable` need the button's own `hitArea`.
  hitArea.button = owner;
  return owner as ButtonOwner & { hitArea: HitArea };
}

/**
 * Touches stay at y = 50, the middle line of the buttons, so x alone decides what is hit.
 */
const finger = {
  down: (x: number, id = 1) => pointers.touch.testStart(x, 50, id),
  move: (x: number, id = 1) => pointers.touch.testMove(x, 50, id),
  up: (x: number, id = 1) => pointers.touch.testEnd(x, 50, id),
  tap(x: number) {
    // Two taps in a row are only 100 ms apart, well inside the 500 ms in which a button refuses a
    // second choice.
    clock.advance(100);
    finger.down(x);
    finger.up(x);
  },
};
/**
 * Emptying the log means that each check sees only what was said since the one before.
 */
const heard = () => log.splice(0).join(' ');

test('a tap chooses, a finger that slides off does not, and may take the next button', () => {
  const [a, b] = [button('A', 20), button('B', 70)];
  const tester = new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea, b.hitArea]);
  tester.setState(true);
  finger.tap(20);
  expect(heard()).toBe('overA pressA selectA');
  finger.down(20);
  finger.move(45);
  // A reaches from 10 to 30 and B from 60 to 80, so 45 lies on neither: A is let go there, before
  // B is taken.
  finger.move(70);
  finger.up(70);
  expect(heard()).toBe('overA outA overB pressB selectB');
});

test('a drag that began beside the buttons presses none, also after a finger has slid off one', () => {
  const a = button('A', 70);
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]).setState(true);
  finger.down(70);
  finger.move(40);
  finger.up(40);
  // Drops what the first finger caused; only the second one, which came down at 20 beside the
  // button, is judged.
  heard();
  finger.down(20);
  finger.move(70);
  finger.up(70);
  expect(heard()).toBe('');
});

test('a drag that reaches a button is kept from those behind', () => {
  const a = button('A', 70);
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]).setState(true);
  region.onPointerClipSpaceDragSignal.add(() => log.push('behind'));
  finger.down(70);
  finger.move(40);
  finger.move(30);
  // Until here the finger was off the button and the listener behind could hear it; from now on
  // the drag must stop at the tester.
  heard();
  finger.move(70);
  finger.move(71);
  expect(heard()).toBe('overA overA');
});

test('a button that goes while a finger is on it cannot be chosen, until it is back', () => {
  const a = button('A', 20);
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]).setState(true);
  finger.down(20);
  a.disable!();
  // `disable` has already said outA by itself, and that is thrown away here. The outA expected
  // below comes from the release, and the tap after it adds nothing.
  heard();
  finger.up(20);
  finger.tap(20);
  expect(heard()).toBe('outA');
  a.enable!();
  finger.tap(20);
  expect(heard()).toBe('overA pressA selectA');
});

test('a button may switch its own tester off when it is chosen', () => {
  // This replaces the logging hook, so selectA is missing from the expected words although the
  // choice is made.
  const a = button('A', 20, { onSelect: () => tester.setState(false) });
  const tester = new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]);
  tester.setState(true);
  finger.tap(20);
  expect(heard()).toBe('overA pressA');
  expect(tester.hitAreas).toEqual([a.hitArea]);
});

test.each([
  [false, 'select'],
  [true, 'select select'],
])('three quick presses, limited by rate: %s', (rateLimit, expected) => {
  // Each round takes 200 + 100 ms, so the presses come at 300, 600 and 900. Counted from the last
  // press the gap is 300 each time, and only the first chooses. With `rateLimit` it counts from
  // the last choice: 600 is too soon, but 900 is 600 ms after the first and passes.
  const a = button('', 20, { rateLimit, onOver: undefined, onPress: undefined });
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]).setState(true);
  for (const _ of [1, 2, 3]) {
    clock.advance(200);
    finger.tap(20);
  }
  expect(heard()).toBe(expected);
});

test('a button that disables itself while it is held stays disabled', () => {
  const a = button('A', 20, { onSelect: () => a.disable!() });
  const tester = new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]);
  tester.setState(true);
  finger.tap(20);
  heard();
  finger.tap(20);
  expect(heard()).toBe('');
  a.enable!();
  // The second call finds the hit area listed already and must not add it again, or one `disable`
  // would leave a copy behind.
  a.enable!();
  expect(tester.hitAreas).toEqual([a.hitArea]);
});

test('enabling a held button does not enter it twice', () => {
  const a = button('A', 20);
  const tester = new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]);
  tester.setState(true);
  finger.down(20);
  a.enable!();
  finger.up(20);
  expect(tester.hitAreas).toEqual([a.hitArea]);
});

test('of two testers on one region, the one of higher priority takes the tap', () => {
  const [a, b] = [button('A', 20), button('B', 20)];
  // A's tester comes first but has only priority 6; B's keeps the higher default, so priority
  // decides and not the order of adding.
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea], 6).setState(true);
  new InteractiveRegionButtonHitTester2(region, camera, [b.hitArea]).setState(true);
  finger.tap(20);
  expect(heard()).toBe('overB pressB selectB');
});

test('nothing can be pressed while a blocker is up, and a held button is let go', () => {
  const a = button('A', 20);
  new InteractiveRegionButtonHitTester2(region, camera, [a.hitArea]).setState(true);
  finger.down(20);
  supressHitTesters(true);
  finger.up(20);
  finger.tap(20);
  expect(heard()).toBe('overA outA');
  // The flag is static and `beforeEach` leaves it alone, so the test takes it down itself.
  supressHitTesters(false);
});

test.each([InteractiveRegionButtonHitTester2, InteractiveRegionButtonHitTester3])(
  'a tester says what it misses',
  (Tester) => {
    const missing = undefined as never;
    expect(() => new Tester(region, missing)).toThrow('You need to provide a camera');
    expect(() => new Tester(missing, camera)).toThrow('You need to provide an interactiveRegion');
  },
);

test('a button walks through its states, also under the mouse and two fingers', () => {
  const a = button('A', 20);
  new InteractiveRegionButtonHitTester3(region, camera, [a]).setState(true);
  // In clip space -0.6 is x = 20, on the button, and 0.6 is x = 80, beside it; 10 is the mouse's
  // pointer id.
  region.onPointerClipSpaceHoverSignal.dispatch(-0.6, 0, 10);
  region.onPointerClipSpaceHoverSignal.dispatch(0.6, 0, 10);
  expect(heard()).toBe('overA outA');
  finger.tap(20);
  expect(heard()).toBe('overA downA selectA upA outA');
  finger.down(20, 1);
  finger.down(22, 2);
  // The second finger is still on the button, so the first may leave without a word; only when the
  // last one goes does the button come up, and it is not chosen.
  finger.move(60, 1);
  expect(heard()).toBe('overA downA');
  finger.move(60, 2);
  expect(heard()).toBe('upA outA');
});

test('the nearest button that can be used is taken, also by a finger that slides on', () => {
  const [a, b, c] = [button('A', 40), button('B', 50), button('C', 60, { isEnabled: () => false })];
  const tester = new InteractiveRegionButtonHitTesterClosest(
    region,
    camera,
    [a, b, c].map(({ hitArea }) => hitArea),
  );
  tester.setState(true);
  // At 41 both A (30 to 50) and B (40 to 60) are hit, and A's middle is 1 away against 9. At 58
  // the middle of C is nearest, but C is disabled, so B is taken. 90 hits nothing, and the finger
  // may still come back to B.
  finger.down(41);
  finger.move(58);
  finger.move(90);
  finger.move(50);
  finger.up(50);
  expect(heard()).toBe('overA outA overB outB overB pressB selectB');
});

test.each([
  ['holds a button', InteractiveRegionButtonHitTester2],
  ['takes the nearest', InteractiveRegionButtonHitTesterClosest],
])('a tester that %s keeps the whole touch from those behind', (_how, Tester) => {
  new Tester(region, camera, [button('', 20).hitArea]).setState(true);
  // These listen on the pointers themselves, outside the region, so a halt inside the region has
  // to reach them too. The select signal needs its own halt, because a tap is told apart from the
  // touch going down.
  pointers.onPointerDownSignal.add(() => log.push('behind'));
  pointers.onPointerSelectSignal.add(() => log.push('behind'));
  finger.tap(20);
  expect(heard()).toBe('over press select');
});

test.each([InteractiveRegionButtonHitTester2, InteractiveRegionButtonHitTesterClosest])(
  'a button whose screen has left under the finger is let go',
  (Tester) => {
    const tester = new Tester(region, camera, [button('', 20).hitArea]);
    tester.setState(true);
    finger.down(20);
    // Switching off stops new presses, but a tester with a finger down goes on listening for its
    // end. The release then finds `state` false and calls `onOut` instead of `onPress`.
    tester.setState(false);
    finger.up(20);
    expect(heard()).toBe('over out');
  },
);

test('a finger that came down beside the buttons presses none, and is heard to go up', () => {
  const [a, b] = [button('A', 20), button('B', 50)];
  new InteractiveRegionButtonHitTesterClosest(region, camera, [a.hitArea, b.hitArea]).setState(true);
  new InteractiveRegionButtonHitTester3(region, camera, [button('C', 80)], 9).setState(true);
  pointers.onPointerUpSignal.add((_x, _y, id) => log.push(`end${id}`));
  finger.down(20, 1);
  finger.down(35, 2);
  // Finger 1 keeps the drag listener on, so this move does reach the tester; it is ignored because
  // finger 2 has no entry among the presses.
  finger.move(50, 2);
  finger.move(80, 2);
  finger.up(80, 2);
  // Pointer ids count from 0, so end1 is the finger with touch id 2.
  expect(heard()).toBe('overA overC downC upC outC end1');
});

test.each<[string, string, ...[keyof typeof finger, x: number, id: number][]]>([
  ['a tap', 'over press select', ['down', 20, 1], ['up', 20, 1]],
  ['a slide', 'over out', ['down', 20, 1], ['move', 40, 1], ['move', 20, 1], ['up', 20, 1]],
  ['two fingers', 'over out', ['down', 20, 1], ['down', 60, 2], ['up', 20, 1], ['up', 60, 2]],
])('a marker takes taps only, and leaves the car to the fingers: %s', (_what, expected, ...steps) => {
  const tester = new InteractiveRegionButtonHitTesterClosest(region, camera, [button('', 20).hitArea]);
  tester.tapsOnly = true;
  tester.setState(true);
  const behind = vi.fn();
  region.onPointerClipSpaceDownSignal.add(behind);
  for (const [step, x, id] of steps) finger[step](x, id);
  expect(heard()).toBe(expected);
  expect(behind).toHaveBeenCalled();
});

test('in space, of two buttons behind each other the finger means the one whose middle is nearer', () => {
  // The eye is 10 away from the back button and sees 10 units up and down there, so that button's
  // middle, at y = 5, projects to 0.5; the front one's projects to 0. Both meshes fill enough of
  // the view to be hit by either pointer. At -0.4, which is 0.4 upwards, the distances are 0.1 to
  // the back and 0.4 to the front; at 0.1 they are 0.6 and 0.1.
  const eye = new PerspectiveCamera(90, 1, 0.1, 100);
  eye.position.set(0, 0, 10);
  eye.updateMatrixWorld();
  const [front, back] = [button('Front', 0), button('Back', 0)];
  front.hitArea.position.set(0, 0, 2);
  back.hitArea.position.set(0, 5, 0);
  for (const { hitArea } of [front, back]) hitArea.updateMatrixWorld();
  const tester = new InteractiveRegionButtonHitTester2(region, eye, [front.hitArea, back.hitArea]);
  // Above the middle: the pointer counts downwards.
  expect([tester.hitTest(0, -0.4), tester.hitTest(0, 0.1)]).toEqual([back.hitArea, front.hitArea]);
});

test('a finger drags one knob in the space of its parent, and others do not disturb it', () => {
  const track = new Object3D();
  track.position.set(10, 50, 0);
  track.scale.set(2, 2, 1);
  const knob = (name: string, x: number) => {
    const { hitArea } = button(name, x);
    const owner: DraggableButton = Object.assign(new Object3D(), {
      onMoveStart: () => log.push(`start${name}`),
      onMove: (dx: number, dy: number) => log.push(`${name}${dx},${dy}`),
      onMoveEnd: () => log.push(`end${name}`),
    });
    // The track starts at x = 10 and doubles its content, so 20 becomes 5 in its space. The knob
    // then lies over its hit area, which is not a child of the track.
    owner.position.set((x - 10) / 2, 0, 7);
    hitArea.button = owner;
    track.add(owner);
    return { owner, hitArea };
  };
  const [a, b] = [knob('A', 20), knob('B', 70)];
  const dragger = new InteractiveRegionButtonDragger({
    renderRegion: region,
    camera,
    hitAreas: [a.hitArea, b.hitArea],
  });
  dragger.setState(true);
  finger.down(20, 1);
  finger.down(70, 2);
  finger.move(80, 2);
  finger.move(40, 1);
  finger.up(80, 2);
  finger.up(40, 1);
  // The finger moves 20 pixels, which is 10 in the doubled track: the knob goes from 5 to 15 and
  // keeps its z of 7. B stays silent, since A is held already.
  expect(heard()).toBe('startA A0,0 A10,0 endA');
  expect(a.owner.position.toArray()).toEqual([15, 0, 7]);
});
