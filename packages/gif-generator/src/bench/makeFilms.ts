/*
 * Prepares one series of frames in two sizes, then offers two ways to encode it and a judge for
 * the results. The large textures feed our generator through a small copying pass; the small pixel
 * arrays feed gifenc and are also what every decoded frame is compared with. All the pictures are
 * made before either encoder starts, so loading and scaling don't count towards their time.
 */
import { applyPalette, GIFEncoder, quantize } from 'gifenc';
import { CanvasTexture, NearestFilter, type Texture, WebGLRenderer } from 'three';
import { GifGenerator } from '../GifGenerator';
import { TexelPass } from '../TexelPass';

const SIZE = 300;
/** As many as the app's films have, in clips of this length. */
const FRAMES = 68;
const CLIP = 23;
/**
 * Counted from the start of a clip, this frame provides the palette for the whole clip: frames 9,
 * 32 and 55 for clips that start at 0, 23 and 46. The last of them must stay below FRAMES.
 */
const TYPICAL_FRAME = 9;
/**
 * Hundredths of a second, for 15 frames a second. gifenc takes milliseconds, hence the factor of
 * ten there.
 */
const DELAY = 100 / 15;

/** Its bytes, or a data address. */
export type Gif = Uint8Array<ArrayBuffer> | string;

export interface Bench {
  frames: number;
  makeOurs(): Promise<Gif>;
  makeTheirs(): Promise<Gif>;
  judge(gif: Gif): Promise<{ bytes: number; colorError: number }>;
}

/** A view that wanders over a photo, in twice the size of the GIF and in its own size. */
export async function makeFilms(photoPath: string, lutImagePath: string): Promise<Bench> {
  const photo = await createImageBitmap(await (await fetch(photoPath)).blob());
  const renderer = new WebGLRenderer();
  const large: Texture[] = [];
  const small: Uint8ClampedArray[] = [];
  for (let frame = 0; frame < FRAMES; frame++) {
    const source = new OffscreenCanvas(2 * SIZE, 2 * SIZE);
    // The square view slides from the left edge towards the right one: in a photo of 1500 by 1000,
    // frame 34 begins at x = 250. This needs a photo at least as wide as it is high.
    const x = ((photo.width - photo.height) * frame) / FRAMES;
    source.getContext('2d')!.drawImage(photo, x, 0, photo.height, photo.height, 0, 0, 2 * SIZE, 2 * SIZE);
    const texture = new CanvasTexture(source);
    // The default filter expects mipmaps; without them the texture would be incomplete, so both
    // settings belong together.
    texture.generateMipmaps = false;
    texture.minFilter = NearestFilter;
    // Uploads now, as the upload would otherwise happen at the first draw, while the film is being
    // made.
    renderer.initTexture(texture);
    large.push(texture);
    const context = new OffscreenCanvas(SIZE, SIZE).getContext('2d')!;
    context.drawImage(source, 0, 0, SIZE, SIZE);
    small.push(context.getImageData(0, 0, SIZE, SIZE).data);
  }

  const makeOurs = () =>
    new Promise<string>((resolve, reject) => {
      // The pass keeps this very object as its uniform, so a new value here is enough to change
      // the picture of the next draw.
      const picture = { value: large[0]! };
      const pass = new TexelPass(
        renderer,
        { picture },
        'uniform sampler2D picture; void main() { gl_FragColor = texelFetch(picture, ivec2(gl_FragCoord.xy), 0); }',
      );
      const draw = (frame: number) => {
        picture.value = large[frame]!;
        pass.draw(generator.renderTarget);
      };
      // The callback uses the generator, so it must not run before the constructor has returned.
      const generator: GifGenerator = new GifGenerator(
        renderer,
        { size: { width: SIZE, height: SIZE }, frames: FRAMES, delay: DELAY, lutImagePath },
        async (error) => {
          if (error) return reject(error);
          for (let frame = 0; frame < FRAMES; frame++) {
            if (frame % CLIP === 0) {
              generator.postProcessor.ditherStrength = 0;
              draw(frame + TYPICAL_FRAME);
              generator.buildPalette();
              generator.postProcessor.ditherStrength = 0.007;
            }
            // At the start of a clip the target still holds the typical frame, so the frame itself
            // has to be drawn after the palette is built.
            draw(frame);
            generator.addFrame();
            // The app draws the car meanwhile.
            await new Promise((next) => setTimeout(next, 50));
          }
          generator.finish();
        },
        (gif, error) => (gif ? resolve(gif) : reject(error)),
      );
    });

  const makeTheirs = async () => {
    const encoder = GIFEncoder();
    for (const pixels of small) {
      const palette = quantize(pixels, 256);
      encoder.writeFrame(applyPalette(pixels, palette), SIZE, SIZE, { palette, delay: 10 * DELAY });
    }
    encoder.finish();
    return encoder.bytes();
  };

  const judge = async (gif: Gif) => {
    const data = typeof gif === 'string' ? await (await fetch(gif)).arrayBuffer() : gif;
    const decoder = new ImageDecoder({ data, type: 'image/gif' });
    // The frames are asked for by number, so all bytes and the list of tracks must be there first.
    await Promise.all([decoder.completed, decoder.tracks.ready]);
    const context = new OffscreenCanvas(SIZE, SIZE).getContext('2d')!;
    let sum = 0;
    for (const [frameIndex, wanted] of small.entries()) {
      const { image } = await decoder.decode({ frameIndex });
      context.drawImage(image, 0, 0);
      // A decoded frame holds on to its memory until it is closed.
      image.close();
      sum += compare(context.getImageData(0, 0, SIZE, SIZE).data, wanted);
    }
    return { bytes: data.byteLength, colorError: sum / FRAMES };
  };

  return { frames: FRAMES, makeOurs, makeTheirs, judge };
}

/** The mean distance in CIELAB of two pictures, blurred a little, as the eye does with dots. */
function compare(a: Uint8ClampedArray, b: Uint8ClampedArray): number {
  let sum = 0;
  // The outermost pixels are left out because the blur reaches one pixel to each side; that leaves
  // 298 by 298 to divide by.
  for (let y = 1; y < SIZE - 1; y++) {
    for (let x = 1; x < SIZE - 1; x++) {
      const [labA, labB] = [toLab(blurAt(a, x, y)), toLab(blurAt(b, x, y))];
      sum += Math.hypot(...labA.map((value, i) => value - labB[i]!));
    }
  }
  return sum / (SIZE - 2) ** 2;
}

const blurAt = (pixels: Uint8ClampedArray, x: number, y: number) =>
  [0, 1, 2].map((channel) => {
    let sum = 0;
    for (let row = y - 1; row <= y + 1; row++)
      for (let column = x - 1; column <= x + 1; column++) sum += pixels[4 * (SIZE * row + column) + channel]!;
    return sum / 9 / 255;
  });

/**
 * Expects sRGB channels from 0 to 1. They are made linear, turned into XYZ relative to the D65
 * white, and then into L, a and b: white comes out near (100, 0, 0), black at (0, 0, 0).
 */
function toLab(color: number[]): number[] {
  const [r, g, b] = color.map((c) => (c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4)) as [
    number,
    number,
    number,
  ];
  const curve = (t: number) => (t > 0.008856 ? Math.cbrt(t) : 7.787 * t + 16 / 116);
  const x = curve((0.4124 * r + 0.3576 * g + 0.1805 * b) / 0.9505);
  const y = curve(0.2126 * r + 0.7152 * g + 0.0722 * b);
  const z = curve((0.0193 * r + 0.1192 * g + 0.9505 * b) / 1.089);
  return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
}
