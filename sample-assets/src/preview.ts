// Writes contact sheets of what the generator makes, drawn by the app itself, into .cache/preview.
import { spawn } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { chromium, type Page } from 'playwright';
import { CHROMIUM_ARGS, requireChromium } from '../../scripts/chromium.mjs';
import { treesFolder } from './frame/folders';

const root = fileURLToPath(new URL('../../', import.meta.url));
const folder = join(root, '.cache/preview');
const SCREEN = { width: 667, height: 375 };
const COLUMNS = 4;
/**
 * The views are taken at u = 0, 0.125 and so on up to 0.875.
 */
const SIDES = 8;
/** Milliseconds until the camera or a page has come to rest. */
const REST = 2500;
const KIT_PAGES = ['text', 'icons', 'sprites', 'more sprites'];

/** The development server, on any free port. It says its address when the first screens can be seen. */
async function startServer(): Promise<{ address: string; stop(): void }> {
  // Port 0 lets the system choose. Being detached, the server leads a process group of its own,
  // which stop needs; its output is piped so that the address can be read from it.
  const server = spawn('npx', ['tsx', 'stand-ins/src/start.ts'], {
    cwd: root,
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
    detached: true,
  });
  const address = await new Promise<string>((found, fail) => {
    server.stdout.on('data', (output) => {
      const [said] = /http:\S+/.exec(String(output)) ?? [];
      // A promise settles once, so later addresses in the output change nothing, and neither does
      // the exit that stop brings about.
      if (said) found(said);
    });
    server.on('exit', () => fail(new Error('The server ended before it could be reached.')));
  });
  // The negative number ends the whole group: npx and the processes it started, not npx alone.
  return { address, stop: () => process.kill(-server.pid!) };
}

async function writeSheet(name: string, pictures: Record<string, Buffer>): Promise<void> {
  const entries = Object.entries(pictures);
  // Eight pictures in four columns make two rows, a sheet of 2668 by 750.
  const sheet = createCanvas(COLUMNS * SCREEN.width, Math.ceil(entries.length / COLUMNS) * SCREEN.height);
  const context = sheet.getContext('2d');
  context.font = '20px sans-serif';
  context.fillStyle = '#fff';
  for (const [i, [label, picture]] of entries.entries()) {
    const x = (i % COLUMNS) * SCREEN.width;
    const y = Math.floor(i / COLUMNS) * SCREEN.height;
    // The label is drawn after its picture, which would otherwise cover it.
    context.drawImage(await loadImage(picture), x, y, SCREEN.width, SCREEN.height);
    context.fillText(label, x + 10, y + 25);
  }
  const file = join(folder, `${name}.png`);
  writeFileSync(file, sheet.toBuffer('image/png'));
  console.log(file);
}

async function openEmptyScene(page: Page, address: string): Promise<void> {
  // Runs in the page before the app's own scripts, so the app finds the flag on its first look.
  await page.addInitScript(() => localStorage.setItem('visitedTutorial-customizer', 'true'));
  await page.goto(`${address}?initial=customizer`);
  // Polled until it holds. The controller may not exist yet, which counts as not ready; after that
  // an environment must be named, the preloader gone and the navigation still.
  await page.waitForFunction(() => {
    const controller = globalThis.Renderer?.controller;
    return (
      controller?.currentEnvironmentName &&
      !controller.preloaderVisible() &&
      !controller.navigation.isAnimating
    );
  });
  await page.waitForTimeout(REST);
  await page.evaluate(() => Renderer.controller.navigation.go('emptyInteractive'));
}

async function showCar(page: Page): Promise<void> {
  const pictures: Record<string, Buffer> = {};
  for (let side = 0; side < SIDES; side++) {
    // The function runs in the browser and cannot see side, so the value is passed as an argument.
    await page.evaluate((u) => Renderer.controller.useCameraData({ u }), side / SIDES);
    await page.waitForTimeout(REST);
    pictures[`u = ${side / SIDES}`] = await page.screenshot();
  }
  await writeSheet('car', pictures);
}

async function showSurroundings(page: Page): Promise<void> {
  const environments = join(treesFolder, 'assets/environments');
  const names = readdirSync(environments)
    .filter((file) => file.endsWith('.json'))
    // Merchandise and street view lay their own pictures behind the car.
    .filter((file) => JSON.parse(readFileSync(join(environments, file), 'utf8')).mesh !== 'empty')
    .map((file) => file.slice(0, -'.json'.length));
  const pictures: Record<string, Buffer> = {};
  for (const name of names) {
    // The callback is wrapped in a promise, which evaluate waits for; the rest below begins only
    // once the environment is loaded.
    await page.evaluate(
      (wanted) => new Promise<void>((done) => Renderer.loadEnvironment(wanted, undefined, () => done())),
      name,
    );
    await page.waitForTimeout(REST);
    pictures[name] = await page.screenshot();
  }
  await writeSheet('surroundings', pictures);
}

async function showWidgets(page: Page, address: string): Promise<void> {
  const pictures: Record<string, Buffer> = {};
  for (const name of KIT_PAGES) {
    // The file name is appended directly, so the address must end in a slash. URLSearchParams
    // encodes the space in "more sprites".
    await page.goto(`${address}kit.html?${new URLSearchParams({ page: name })}`);
    // Each kit page is loaded afresh and gets twice the rest of a camera move.
    await page.waitForTimeout(2 * REST);
    pictures[name] = await page.screenshot();
  }
  await writeSheet('fonts-and-sprites', pictures);
}

mkdirSync(folder, { recursive: true });
const server = await startServer();
const browser = await chromium.launch({ executablePath: requireChromium(), args: CHROMIUM_ARGS });
try {
  const page = await browser.newPage({ viewport: SCREEN });
  // The order matters: the car and the surroundings need the scene opened here, and showWidgets
  // leaves it for other pages, so it comes last.
  await openEmptyScene(page, server.address);
  await showCar(page);
  await showSurroundings(page);
  await showWidgets(page, server.address);
} finally {
  // Runs after a failure as well; the detached server could otherwise outlive this program.
  await browser.close();
  server.stop();
}
