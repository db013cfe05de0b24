/**
 * What a frame costs in the app's main places, and whether tours through them leave memory behind:
 *
 *     npm run bench
 */
import { openBenchPage } from '../scripts/bench-page';
import { countDrawCalls, skipTutorials, standsOpen } from './inPage';
import { serveApp } from './serve-app';
import { STOP_TIME } from './stopTime';

const FRAMES = 200;
const FRAME = 16;
/**
 * These are printed beside the results; going over them does not end the run.
 */
const LIMIT = { milliseconds: 4, drawCalls: 150 };
const TOURS = 3;
/** Where most memory is taken, each with the section that it leads to. */
const PLACES = [
  ['garage', 'garageUiFull'],
  ['gifMaker', 'gifMaker'],
  ['streetView', 'streetView'],
  ['game', 'gameplay'],
  ['customizer', 'customizerUI'],
] as const;
/** Milliseconds of the app's time after which a section counts as stuck. */
const PATIENCE = 30_000;

const app = await serveApp();
const { page, devTools, readMetric, millisecondsOfScript, close } = await openBenchPage();
// The three scripts must be added before the page is opened below, because they take effect when a
// page loads.
await page.addInitScript(STOP_TIME);
await page.addInitScript(skipTutorials);
await page.addInitScript(countDrawCalls);

/** Lets time pass until the app stands in a section; false when it never does. */
async function arrive(section?: string): Promise<boolean> {
  // Gives up after 120 looks of 250 milliseconds. Time passes before the first look, so a section
  // that has just been left is less easily taken for the next one.
  for (let passed = 0; passed < PATIENCE; passed += 250) {
    await page.evaluate(() => pageTime.frame(1, 250));
    if (await page.evaluate(standsOpen, section)) return true;
    // Real time, in which the server and the workers can answer: moving the app's time does not
    // hurry them.
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  return false;
}

async function go(section: string, target: string): Promise<void> {
  // The empty callback asks for an animated change, as in the tests.
  await page.evaluate((name) => Renderer.controller.navigation.go(name, () => {}), section);
  if (!(await arrive(target))) console.log(`${section} never opens.`);
}

/** Says what frames cost while something moves. */
async function measure(place: string, move: () => void): Promise<void> {
  const run = () =>
    page.evaluate(
      ([action, frames, duration]) => {
        // The action comes as text, since a function cannot be handed to the page as an argument.
        // Built anew there, it sees the page's globals but nothing of this module.
        const step = new Function(`return (${action})`)() as () => void;
        globalThis.drawCalls = 0;
        for (let i = 0; i < frames; i++) {
          step();
          pageTime.frame(1, duration);
        }
        return globalThis.drawCalls / frames;
      },
      [String(move), FRAMES, FRAME] as const,
    );
  // The first run is thrown away, so that work done once, such as compiling, does not count.
  await run();
  const before = await millisecondsOfScript();
  const calls = await run();
  // Script time of the second run alone, shared among its frames: 700 milliseconds over 200 frames
  // are 3.5 each.
  const milliseconds = ((await millisecondsOfScript()) - before) / FRAMES;
  console.log(
    `${place}: ${milliseconds.toFixed(2)} ms of script (the limit is ${LIMIT.milliseconds}), ${calls.toFixed(0)} draw calls (${LIMIT.drawCalls}) a frame`,
  );
}

const turn = () => {
  const { controller } = Renderer;
  controller.workingViewData.u += 0.001;
  controller.bumpCamera();
};

await page.goto(`${app.address}?initial=customizer`, { waitUntil: 'commit' });
await arrive('customizerUI');
await measure('Turning the car', turn);

await page.evaluate(
  (data) =>
    new Promise((done) =>
      Renderer.controller.loginEmail.submitLogin({ data, callback: () => done(undefined) }),
    ),
  { emailAddress: app.account.email, password: app.account.password },
);
// The garage can be read once the login has called back, and the account must have at least one
// car in it.
await page.evaluate(() => {
  const [car] = Renderer.controller.dataProvider.getCarsInGarage()!;
  Renderer.changeCar(car!, true, () => {});
});
await arrive();
await go('garage', 'garageUiFull');
await measure('Looking round the garage', turn);
await go('streetView', 'streetView');
await measure('Looking round a street', turn);
await go('game', 'gameplay');
// Lets 600 frames, or 9.6 seconds of the app's time, pass before the gas is pressed.
await page.evaluate(() => pageTime.frame(600, 16));
await page.evaluate(() => Renderer.controller.game.gameplayModel?.carRaceController.gui.gasButton.onDown());
// Four more seconds with the gas down, so that the measurement starts in a race that is under way.
await page.evaluate(() => pageTime.frame(250, 16));
// Runs before each measured frame and shifts up when the engine turns fast enough. Outside a gear
// it does nothing.
await measure('Racing', () => {
  const race = Renderer.controller.game.gameplayModel?.carRaceController;
  if (race?.player.gear && race.player.engine.rpm > 6000) race.gui.shifterPlus.onSelect();
});

for (let tour = 1; tour <= TOURS; tour++) {
  for (const [section, target] of PLACES) await go(section, target);
  // Garbage is collected first, so the heap shows what is still held. Figures that keep rising
  // from tour to tour point to memory left behind.
  await devTools.send('HeapProfiler.collectGarbage');
  const { geometries, textures } = await page.evaluate(() => Renderer.getView().renderer.info.memory);
  const heap = (await readMetric('JSHeapUsedSize')) / 1e6;
  console.log(
    `After ${tour} tours: ${heap.toFixed(0)} MB of script, ${geometries} geometries, ${textures} textures`,
  );
}
await close();
await app.stop();
