/*
 * Drives a whole dashboard through its public methods and through pointer signals, with time and
 * loading under the tests' control. Each test gets a fresh dashboard whose shapes have already
 * arrived; it then changes modes, moves fingers and lets frames pass with `seconds`. Button
 * behaviours write to `pressed`, which shows what the touches set off and in which order.
 */
import { writeGeometry } from '@talvino/binary-geometry';
import { createPixelCamera } from '@talvino/engine';
import { JitGeometrySvgLoader } from '@talvino/flat-layer-loader';
import { ManualTime, useTimeSource } from '@talvino/time';
import { type Mesh, Vector3 } from 'three';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { startTweenClocks, tweenerGameRaf } from '../../util/tween-clocks';
import { CarDashboardInstruments } from './CarDashboardInstruments';
import type { DashboardMode } from './modes';

/**
 * One triangle with all corners at the origin, enough to stand in for each shape; `slice` copies
 * it into a buffer of its own.
 */
const shape = writeGeometry({ index: new Uint16Array(3), position: new Float32Array(9) }).slice().buffer;
/** The width at which a unit of the instruments is a pixel. */
const WIDTH = 1500;
const HEIGHT = 800;

const clock = new ManualTime();
let region: InteractiveRenderRegion;
let gui: CarDashboardInstruments;
let pressed: string[];
/**
 * The dashboard keeps this object and reads it at each `changeMode`, so a test can bring in an
 * opponent by altering it in place.
 */
const race = { opponentRaceData: null as string | null, player: { gasHasBeenPressed: true } };

const says = (what: string) => () => void pressed.push(what);

beforeAll(() => {
  // Comes before the tween clocks start, so that they run on the manual clock.
  useTimeSource(clock);
  startTweenClocks();
});
afterAll(() => useTimeSource());

beforeEach(() => {
  JitGeometrySvgLoader.setXhrModule(({ uri }, complete) => {
    // Answers late on purpose: `onReady` must still be silent right after construction, and come
    // once when 0.1 seconds, or 6 frames, have passed.
    clock.setTimeout(() => complete(null, { statusCode: 200 }, shape), 50);
    return { url: uri, readyState: 1, status: 0, onprogress: null, abort() {}, fail() {} };
  });
  race.opponentRaceData = null;
  pressed = [];
  region = new InteractiveRenderRegion(WIDTH, HEIGHT);
  const onReady = vi.fn();
  gui = new CarDashboardInstruments({
    carRaceController: race,
    controller: { paths: { assets: 'assets/' } } as ViewsAndUI,
    renderRegion: region,
    camera: createPixelCamera(WIDTH, HEIGHT),
    onReady,
    buttonBehaviours: {
      gasButton: { onDown: says('gas'), onUp: says('no gas') },
      shifterPlus: { onSelect: says('up') },
      nitroButton: { onSelect: says('nitro') },
      pause: { onSelect: says('pause') },
    },
  });
  gui.onResize(WIDTH, HEIGHT);
  expect(onReady).not.toHaveBeenCalled();
  seconds(0.1);
  expect(onReady).toHaveBeenCalledOnce();
});
afterEach(() => {
  gui.dispose();
  // The tweener is shared by the tests, so a pause left by a failed one would freeze those after
  // it.
  tweenerGameRaf.unpause();
});

/**
 * Runs 60 frames to the second, so 0.2 seconds are 12 frames.
 */
const seconds = (count: number) => clock.frame(Math.round(60 * count));

const finger = (kind: 'Down' | 'Drag' | 'Select' | 'Up', id: number, { x, y }: { x: number; y: number }) => {
  gui.updateMatrixWorld(true);
  // Turns pixels into the range from -1 to 1: x 600 of 1500 becomes -0.2, y 300 of 800 becomes
  // -0.25.
  region[`onPointerClipSpace${kind}Signal`].dispatch((2 * x) / WIDTH - 1, (2 * y) / HEIGHT - 1, id);
};
const placeOf = (control: 'gasButton' | 'shifterPlus' | 'nitroButton' | 'pause') => {
  // Without fresh matrices the position would be the one from before the last change of mode.
  gui.updateMatrixWorld(true);
  return gui[control].hitArea.getWorldPosition(new Vector3());
};

test('an opponent has a bar in each phase, but not in the instructions', () => {
  const show = (mode: DashboardMode) => {
    gui.changeMode(mode);
    return [gui.getMode(), gui.gasButton.visible, gui.progressIndicatorOpponent.visible];
  };
  expect(show('starting')).toEqual(['starting', true, false]);
  race.opponentRaceData = '{"events":[]}';
  expect(show('starting')).toEqual(['startingOpponent', true, true]);
  // Passing the mode that is already the opponent's variant must leave it as it is.
  expect(show(gui.getMode())).toEqual(['startingOpponent', true, true]);
  expect(show('startingTutorial')).toEqual(['startingTutorial', true, false]);
});

test('a change that another one cuts short leaves nothing behind', () => {
  const done = vi.fn();
  gui.changeMode('shifting', () => {});
  gui.changeMode('nothing', () => {});
  gui.changeMode('shifting', () => {});
  // So far the paddles have not begun to show.
  seconds(0.2);
  // Turns back after 0.2 seconds, while the change to `shifting` is still under way.
  gui.changeMode('nothing', () => {});
  seconds(2);
  expect([gui.isVisible(), gui.shifterPlus.visible]).toEqual([false, false]);
  // The first call may still report the last movement and uses it up; the second must find nothing
  // new.
  gui.changed();
  expect(gui.changed(), 'needs no drawing').toBe(false);
  gui.changeMode('shifting');
  gui.changeMode('nothing', () => {});
  // And the dial has not begun to leave.
  seconds(0.2);
  gui.changeMode('shifting', done);
  seconds(2);
  expect([gui.dials.position.y, gui.shifterPlus.visible]).toEqual([HEIGHT, true]);
  expect(done).toHaveBeenCalledOnce();
  // Everything is in place already, so the callback comes at once, without a frame passing.
  gui.changeMode('shifting', done);
  expect(done).toHaveBeenCalledTimes(2);
});

test('one finger holds a control while another taps, and a tap may slide a little', () => {
  gui.changeMode('shifting');
  finger('Down', 0, placeOf('nitroButton'));
  const paddle = placeOf('shifterPlus');
  finger('Down', 1, paddle);
  finger('Select', 1, paddle);
  finger('Up', 1, paddle);
  // Longer than the 0.15 seconds of a release: the paddle is back to its size while the held nitro
  // button stays small.
  seconds(0.5);
  expect(pressed).toEqual(['up']);
  expect(gui.nitroButton.scale.x).toBeLessThan(1);
  expect(gui.shifterPlus.scale.x).toBeCloseTo(1);
  finger('Down', 1, paddle);
  // No `Select` is sent here. Lifting the finger 15 pixels away is within the tolerance of 20 and
  // counts as a tap; 30 pixels away does not.
  finger('Up', 1, { x: paddle.x + 15, y: paddle.y });
  finger('Down', 1, paddle);
  finger('Up', 1, { x: paddle.x + 30, y: paddle.y });
  expect(pressed).toEqual(['up', 'up']);
});

test('a finger that slides off the gas lets it go, and what is hidden cannot be touched', () => {
  gui.changeMode('shifting');
  // Noted while the paddle shows, to touch the same place after it has gone.
  const paddle = placeOf('shifterPlus');
  gui.changeMode('starting');
  finger('Down', 0, placeOf('gasButton'));
  // Far from the pedal, which must report the release though the finger is still down.
  finger('Drag', 0, { x: 600, y: 300 });
  finger('Select', 1, paddle);
  gui.changeMode('nothing');
  finger('Select', 1, { x: 65, y: 2 });
  expect(pressed).toEqual(['gas', 'no gas']);
});

test('spent nitro leaves by itself, and comes back for instructions only', () => {
  gui.changeMode('shifting');
  // The callback makes the timer run down over time instead of jumping to 0.
  gui.nitroButton.nitroTimerValue.hide(() => {});
  seconds(2.5);
  expect(gui.nitroButton.visible).toBe(true);
  seconds(2);
  expect([gui.nitroButton.visible, gui.dials.visible]).toEqual([false, true]);
  gui.changeMode('nitroTutorial');
  // The timer is still at 0; this mode alone shows the button regardless, and the next change
  // takes it away again.
  expect(gui.nitroButton.visible).toBe(true);
  gui.changeMode('shifting');
  expect(gui.nitroButton.visible).toBe(false);
});

test('a pause holds the lights and the next message, but not a change of the controls', () => {
  const light = (gui.dials as unknown as { tachWhite: Mesh }).tachWhite.material as unknown as {
    color: { r: number };
  };
  seconds(4);
  gui.changeMode('starting');
  // Its message is due after 1 second on the race's clock, which the next line stops.
  gui.onStartEvaluation('perfect');
  tweenerGameRaf.pause();
  // The callback asks for a movement, which has to finish within the 2 seconds below although the
  // race is paused.
  gui.changeMode('braking', () => {});
  gui.setRpm(6000);
  const before = light.color.r;
  gui.update();
  seconds(2);
  expect([light.color.r, gui.brakePedal.visible, gui.dials.visible]).toEqual([before, true, false]);
  expect(gui.performanceMessages.onlyVisibleChild).toBeUndefined();
  tweenerGameRaf.unpause();
  // Enough for the delay of 1 second to end, but short enough to catch the message while it still
  // shows.
  seconds(1.2);
  expect(gui.performanceMessages.onlyVisibleChild?.name).toBe('startPerfect');
});

// Fractions are cut off, so 7.9 reads 7, and 1000 stays at 999. Two digits stand 18 to either side
// of the middle.
test.each([
  [7.9, ['number7'], [0]],
  [42.2, ['number4', 'number2'], [-18, 18]],
  [137, ['number1', 'number3', 'number7'], [-36, 0, 36.5]],
  [1000, ['number9', 'number9', 'number9'], [-36, 0, 36.5]],
])('the speed %d stands in the middle', (speed, names, places) => {
  const { speedometerNumbers } = gui.dials;
  // Fills all three places first, so that a shorter number has to clear the digits it does not
  // use.
  speedometerNumbers.setValue(255);
  speedometerNumbers.setValue(speed);
  const { speedometerNumbers1, speedometerNumbers2, speedometerNumbers3 } = speedometerNumbers;
  const shown = [speedometerNumbers1, speedometerNumbers2, speedometerNumbers3].filter(
    (digit) => digit.onlyVisibleChild,
  );
  expect(shown.map((digit) => digit.onlyVisibleChild!.name)).toEqual(names);
  expect(shown.map((digit) => digit.position.x)).toEqual(places);
});

test('a dashboard that was thrown away is deaf', () => {
  gui.changeMode('starting');
  // Has to be found before `dispose`, which empties the dashboard. `afterEach` disposes of it
  // again, so a second call must do no harm.
  const gas = placeOf('gasButton');
  gui.dispose();
  finger('Down', 0, gas);
  expect(pressed).toEqual([]);
});
