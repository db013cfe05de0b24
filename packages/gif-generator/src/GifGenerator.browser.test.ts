/*
 * Paints rectangles into a generator's target, lets it make a real GIF, and compares what the
 * browser's own decoder finds in it. `makeGif` runs the whole course: wait for the table of
 * colours, run the test's `film`, finish, decode. One test feeds `GifWriter` directly, to check
 * exact pixels without the loss of a learned palette. The renderer is shared, so its count of
 * textures also tells whether a generator has freed its own.
 */
import { Color, WebGLRenderer } from 'three';
import { expect, test, vi } from 'vitest';
import { GifGenerator, type GifOptions } from './GifGenerator';
import { GifWriter } from './writer/GifWriter';

const SIZE = { width: 120, height: 80 };
const renderer = new WebGLRenderer();

/** Every cell holds the colour that it stands for. */
function createIdentity(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 512, height: 512 });
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(512, 512);
  for (let y = 0; y < 512; y++) {
    for (let x = 0; x < 512; x++) {
      // The picture is 8 by 8 tiles of 64 by 64 cells: red runs along a tile, green down it, and
      // blue is the tile's number. Cell (130, 70) has levels 2, 6 and 2 + 8 * 1 = 10, which become
      // the colour (8, 24, 40).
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
        // No `finish` here: the generator has already disposed of itself.
        if (error) return reject(error);
        film(generator);
        generator.finish();
      },
      (result, error) => (result ? resolve(result) : reject(error)),
    );
  });
  return { gif, ...(await decode((await fetch(gif)).body!)) };
}

async function decode(data: ImageBufferSource) {
  const decoder = new ImageDecoder({ data, type: 'image/gif' });
  // The number of frames is final only when all data has been read, and a track can be selected
  // only when the tracks are ready.
  await Promise.all([decoder.completed, decoder.tracks.ready]);
  const { frameCount, repetitionCount } = decoder.tracks.selectedTrack!;
  const context = new OffscreenCanvas(SIZE.width, SIZE.height).getContext('2d')!;
  const frames = [];
  for (let frameIndex = 0; frameIndex < frameCount; frameIndex++) {
    const { image } = await decoder.decode({ frameIndex });
    context.drawImage(image, 0, 0);
    // Durations come in microseconds, and 10,000 of them are a hundredth of a second.
    frames.push({
      hundredths: image.duration! / 10_000,
      pixels: context.getImageData(0, 0, SIZE.width, SIZE.height).data,
    });
    image.close();
  }
  return { frames, repetitionCount };
}

/** Fills rectangles, which are given as shares of the picture, x and y from its lower left corner. */
function draw({ renderTarget }: GifGenerator, ...areas: [color: number, x?: number, y?: number][]): void {
  const { width, height } = renderTarget;
  renderer.setRenderTarget(renderTarget);
  renderTarget.scissorTest = true;
  for (const [color, x = 0, y = 0] of areas) {
    // The rectangle keeps the full size and so runs over the right and upper edges: an area covers
    // everything right of and above its corner, and later ones paint over earlier ones.
    renderTarget.scissor.set(x * width, y * height, width, height);
    // The renderer takes over a target's scissor when it is bound, so each change needs a new
    // binding.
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
    // The new palette has no need of red, and the first frame may still be unwritten: it has to
    // keep the palette it was added with.
    generator.buildPalette();
    generator.addFrame();
  });
  expect(gif).toMatch(/^data:image\/gif;base64,R0lGODlh/);
  expect(repetitionCount).toBe(Number.POSITIVE_INFINITY);
  // Frame, column, row from the top, then the colour. The points lie on both sides of each edge: a
  // share of 0.75 from below leaves the top 20 of 80 rows.
  const expected = [
    [0, 59, 70, 0xc0, 0x10, 0x20],
    [0, 60, 70, 0xff, 0xff, 0xff],
    [0, 60, 20, 0xff, 0xff, 0xff],
    [0, 60, 19, 0x10, 0x20, 0x60],
    [1, 59, 10, 0x20, 0xa0, 0x40],
    [1, 60, 39, 0, 0, 0],
    [1, 60, 40, 0x20, 0xa0, 0x40],
  ] as const;
  for (const [frame, x, y, ...color] of expected) {
    const found = colorAt(frames[frame]!.pixels, x, y);
    // The largest error of the three channels; levels in the table are about 4 apart, so exact
    // values cannot be expected.
    const off = Math.max(...found.map((value, i) => Math.abs(value - color[i]!)));
    expect(off, `frame ${frame}, ${x} ${y}: ${found}`).toBeLessThan(6);
  }
});

test('the writer keeps every pixel and the speed of a film that grows beyond what was expected', async () => {
  // Colours so far apart that none can stand for another, in an order that fills the dictionary again and again.
  const palette = Uint32Array.from({ length: 256 }, (_, i) =>
    [i & 3, (i >> 2) & 3, (i >> 4) & 3].reduce((color, level) => 256 * color + 85 * level, 0),
  );
  // A fixed seed gives the same noise in every run.
  let seed = 1;
  const noise = Uint8Array.from({ length: SIZE.width * SIZE.height }, () => {
    seed = (seed * 48271) % 2147483647;
    return (seed >> 8) & 63;
  });
  // An expected size of 0 makes the output grow from the start.
  const writer = new GifWriter(SIZE.width, SIZE.height, 0);
  for (let i = 0; i < 6; i++) writer.addFrame(noise, palette, 100 / 15);
  const { frames } = await decode(writer.finish());
  // 100 / 15 is no whole number of hundredths. The frames end at 6.67, 13.33, 20 and so on,
  // rounded to 7, 13, 20, 27, 33, 40, and the differences keep the sum right.
  expect(frames.map(({ hundredths }) => hundredths)).toEqual([7, 6, 7, 7, 6, 7]);
  const { buffer } = frames[5]!.pixels;
  // A `DataView` reads the highest byte first, so RGBA becomes 0xRRGGBBAA, and the shift drops
  // alpha to match the palette.
  const colors = Array.from({ length: noise.length }, (_, i) => new DataView(buffer).getUint32(4 * i) >>> 8);
  expect(colors).toEqual(Array.from(noise, (index) => palette[index]));
});

test('without its table of colours it says so, and keeps nothing on the GPU', async () => {
  const { textures } = renderer.info.memory;
  const film = vi.fn();
  await expect(makeGif({ lutImagePath: 'data:,' }, film)).rejects.toThrow('table of colours');
  expect(film).not.toHaveBeenCalled();
  await makeGif({}, (generator) => {
    draw(generator, [0x808080]);
    generator.buildPalette();
    // The second call has to free the tone map of the first.
    generator.buildPalette();
    generator.addFrame();
  });
  // `finish` disposes before it hands the GIF over, so nothing more need be awaited.
  expect(renderer.info.memory.textures).toBe(textures);
});
