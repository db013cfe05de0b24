import { createRequire } from 'node:module';
import { createCanvas, GlobalFonts, type SKRSContext2D } from '@napi-rs/canvas';
import type { AssetKind } from '../../AssetKind';
import { encodeJpeg } from '../../shared/jpeg';
import { createRandom } from '../../shared/random';

const FILE = 'environments/textures/garage/door.2.jpg';
const FONT = '@fontsource/barlow-condensed/files/barlow-condensed-latin-700-normal.woff2';
const SIZE = 1024;
const SLATS = 10;

// One picture holds all that a roller door is painted with. The door reads fixed parts of it.

/** How light falls on the door, in the upper quarter: red when its bay is lit, green when it is not. */
function drawShading(context: SKRSContext2D): void {
  const image = context.createImageData(SIZE, SIZE / 4);
  for (let i = 0; i < SIZE * (SIZE / 4); i++) {
    const x = ((i % SIZE) / SIZE) * 2 - 1;
    const down = Math.floor(i / SIZE) / (SIZE / 4);
    const lamp = Math.exp(-((x / 0.75) ** 2) - ((down - 0.1) / 0.8) ** 2);
    const lintel = 1 - 0.45 * Math.exp(-down / 0.05);
    image.data.set([(120 + 125 * lamp) * lintel, (78 - 16 * down) * lintel, 0, 255], i * 4);
  }
  context.putImageData(image, 0, 0);
}

/** Each slat bulges: light on its upper half, dark in the groove below. Only horizontal lines look right here. */
function drawSlats(context: SKRSContext2D): void {
  const height = SIZE / 4 / SLATS;
  for (let row = 0; row < SIZE / 4; row++) {
    const place = (row % height) / height;
    const shade = place > 0.88 ? 0.45 : 0.98 - 0.26 * place + 0.08 * Math.exp(-place / 0.08);
    const [r, g, b] = [226, 229, 233].map((value) => Math.round(value * Math.min(1.08, shade)));
    context.fillStyle = `rgb(${r}, ${g}, ${b})`;
    context.fillRect(0, SIZE / 4 + row, SIZE, 1);
  }
}

/** White is where the door gets painted. The digits stand in five columns of two, drawn wide as they are squeezed later. */
function drawDigits(context: SKRSContext2D): void {
  GlobalFonts.registerFromPath(createRequire(import.meta.url).resolve(FONT), 'Door');
  context.font = '126px Door';
  context.textAlign = 'center';
  context.fillStyle = 'white';
  for (let digit = 0; digit < 10; digit++) {
    const middle = 0.12 + 0.195 * Math.floor(digit / 2);
    const baseline = digit % 2 ? 0.223 : 0.393;
    context.setTransform(2.6, 0, 0, 1, middle * SIZE, (1 - baseline) * SIZE);
    context.fillText(String(digit), 0, 0);
  }
  context.resetTransform();
}

function drawOutline(context: SKRSContext2D): void {
  const [left, width, height] = [SIZE * 0.667, SIZE * 0.333, SIZE * 0.19];
  context.strokeStyle = 'white';
  context.lineWidth = 11;
  context.beginPath();
  context.roundRect(left + width * 0.07, SIZE - height * 0.93, width * 0.86, height * 0.86, 26);
  context.stroke();
}

/** Where paint has come off, in the lower left. */
function drawWear(context: SKRSContext2D): void {
  const random = createRandom(12);
  context.fillStyle = '#f2f2f2';
  context.fillRect(0, SIZE * 0.8, SIZE * 0.665, SIZE * 0.2);
  for (let i = 0; i < 900; i++) {
    context.fillStyle = `rgba(60, 60, 60, ${0.1 + 0.3 * random()})`;
    context.fillRect(
      SIZE * 0.66 * random(),
      SIZE * (0.8 + 0.2 * random()),
      1 + 5 * random() ** 3,
      1 + 3 * random() ** 3,
    );
  }
}

export const garageDoor: AssetKind = {
  name: 'surroundings-garage-door',
  stage: 'later',
  module: import.meta.url,
  files: () => [FILE],
  make(write) {
    const canvas = createCanvas(SIZE, SIZE);
    const context = canvas.getContext('2d');
    context.fillStyle = 'black';
    context.fillRect(0, 0, SIZE, SIZE);
    drawShading(context);
    drawSlats(context);
    drawDigits(context);
    drawWear(context);
    drawOutline(context);
    write(FILE, encodeJpeg(canvas, 94));
  },
};
