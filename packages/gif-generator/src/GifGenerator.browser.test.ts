import { Color, WebGLRenderer } from 'three';
import { expect, test } from 'vitest';
import { GifGenerator, type GifOptions } from './GifGenerator';

const SIZE = { width: 64, height: 48 };
const renderer = new WebGLRenderer();

/** Every cell holds the colour that it stands for. */
function createIdentity(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 512, height: 512 });
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(512, 512);
  for (let y = 0; y < 512; y++) {
    for (let x = 0; x < 512; x++) {
      const levels = [x % 64, y % 64, (x >> 6) + 8 * (y >> 6)];
      image.data.set([...levels.map((level) => Math.round((255 * level) / 63)), 255], 4 * (512 * y + x));
    }
  }
  context.putImageData(image, 0, 0);
  return canvas.toDataURL();
}

const lutImagePath = createIdentity();

async function makeGif(options: Partial<GifOptions>, film: (generator: GifGenerator) => void) {
  const gif = await new Promise<string>((resolve, reject) => {
    const generator: GifGenerator = new GifGenerator(
      renderer,
      { size: SIZE, lutImagePath, ...options },
      (error) => {
        if (error) return reject(error);
        film(generator);
        generator.finish();
      },
      (result, error) => (result ? resolve(result) : reject(error)),
    );
  });
  const { body } = await fetch(gif);
  const decoder = new ImageDecoder({ data: body!, type: 'image/gif' });
  await decoder.completed;
  const { frameCount, repetitionCount } = decoder.tracks.selectedTrack!;
  const context = new OffscreenCanvas(SIZE.width, SIZE.height).getContext('2d')!;
  const frames = [];
  for (let frameIndex = 0; frameIndex < frameCount; frameIndex++) {
    const { image } = await decoder.decode({ frameIndex });
    context.drawImage(image, 0, 0);
    frames.push({
      hundredths: image.duration! / 10_000,
      pixels: context.getImageData(0, 0, SIZE.width, SIZE.height).data,
    });
    image.close();
  }
  return { gif, frames, repetitionCount };
}

/** Fills rectangles, which are given as shares of the picture, x and y from its lower left corner. */
function draw({ renderTarget }: GifGenerator, ...areas: [color: number, x?: number, y?: number][]): void {
  const { width, height } = renderTarget;
  renderer.setRenderTarget(renderTarget);
  renderTarget.scissorTest = true;
  for (const [color, x = 0, y = 0] of areas) {
    renderTarget.scissor.set(x * width, y * height, width, height);
    renderer.setRenderTarget(renderTarget);
    renderer.setClearColor(new Color().setHex(color, ''));
    renderer.clear();
  }
  renderTarget.scissorTest = false;
  renderer.setRenderTarget(null);
}

const colorAt = (pixels: Uint8ClampedArray, x: number, y: number) => [
  ...pixels.subarray(4 * (SIZE.width * y + x), 4 * (SIZE.width * y + x) + 3),
];

test('frames stand upright, in the colours of their own palette', async () => {
  const { gif, frames, repetitionCount } = await makeGif({}, (generator) => {
    // Red, a white right half, and in its upper part dark blue.
    draw(generator, [0xc01020], [0xffffff, 0.5], [0x102060, 0.5, 0.75]);
    generator.buildPalette();
    generator.addFrame();
    draw(generator, [0x20a040], [0x000000, 0.5, 0.5]);
    generator.buildPalette();
    generator.addFrame();
  });
  expect(gif).toMatch(/^data:image\/gif;base64,R0lGODlh/);
  expect(repetitionCount).toBe(Number.POSITIVE_INFINITY);
  const expected = [
    [0, 5, 40, 0xc0, 0x10, 0x20],
    [0, 60, 40, 0xff, 0xff, 0xff],
    [0, 60, 13, 0xff, 0xff, 0xff],
    [0, 60, 5, 0x10, 0x20, 0x60],
    [1, 5, 5, 0x20, 0xa0, 0x40],
    [1, 60, 5, 0, 0, 0],
    [1, 60, 40, 0x20, 0xa0, 0x40],
  ] as const;
  for (const [frame, x, y, ...color] of expected) {
    const found = colorAt(frames[frame]!.pixels, x, y);
    const off = Math.max(...found.map((value, i) => Math.abs(value - color[i]!)));
    expect(off, `frame ${frame}, ${x} ${y}: ${found}`).toBeLessThan(6);
  }
});
