import { withPatience } from '@talvino/time';
import {
  NearestFilter,
  type Texture,
  TextureLoader,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from 'three';
import { IndexReader } from './IndexReader';
import { mark } from './mark';
import { PostProcessor } from './PostProcessor';
import { createEntry, PALETTE_SIZE, type PaletteEntry } from './palettes/PaletteEntry';
import {
  buildPaletteKMeans,
  buildPaletteNeuQuant,
  buildPaletteVotes,
  takeSamples,
} from './palettes/palettes';
import { createTexelTarget } from './TexelPass';
import { TonemapBuilder } from './tone-map/TonemapBuilder';
import { GifWriter } from './writer/GifWriter';

const paletteMethods = { KMEANS: 0, VOTES: 1, NEUQUANT: 2 } as const;

const paletteBuilders = new Map<number, (samples: Uint8Array, denominator: number) => PaletteEntry[]>([
  [paletteMethods.KMEANS, buildPaletteKMeans],
  [paletteMethods.VOTES, buildPaletteVotes],
  [paletteMethods.NEUQUANT, buildPaletteNeuQuant],
]);

const defaults = {
  /** How many are expected. */
  frames: 50,
  size: { width: 300, height: 300 },
  paletteMethod: paletteMethods.NEUQUANT as number,
  superSample: true,
  dither: true,
  /** The step between channel values of the methods that count colours. */
  denominator: 8,
  /** Of a frame that has none of its own, in hundredths of a second. */
  delay: 5,
  /** A picture that holds in every cell of a colour table the colour of the cell. */
  lutImagePath: 'assets/tonemaps/original.png',
};

export type GifOptions = typeof defaults;

/** The highest blue has no cell in the table of colours, and white captions need one. */
const MOST_BLUE = 254;

/**
 * Makes one GIF of what is drawn into its `renderTarget`. For each frame: draw, then `addFrame`; before the first,
 * and whenever the colours change much, draw a typical picture and `buildPalette`.
 */
export class GifGenerator {
  static readonly paletteMethods = paletteMethods;

  readonly options: GifOptions;
  /** Twice the size of the GIF. */
  readonly renderTarget: WebGLRenderTarget;
  readonly postProcessor: PostProcessor;
  palette: PaletteEntry[] = [];
  /** The packed colours; 0 where the palette has fewer. */
  palette32 = new Uint32Array(PALETTE_SIZE);

  private readonly learn;
  private readonly writer: GifWriter;
  private readonly indexReader: IndexReader;
  private identity?: Texture;
  private tonemapBuilder?: TonemapBuilder;
  /** Frames are written in their order, each when the GPU has delivered it. */
  private written: Promise<void> = Promise.resolve();

  /** Nothing else may be called before `onReady`, and nothing after an error. */
  constructor(
    private readonly renderer: WebGLRenderer,
    options: Partial<GifOptions>,
    onReady: (error?: Error) => void,
    private readonly onComplete: (gif?: string, error?: Error) => void,
  ) {
    this.options = { ...defaults, ...options };
    const { size, frames, paletteMethod, lutImagePath } = this.options;
    const learn = paletteBuilders.get(paletteMethod);
    if (!learn) throw new Error('Unknown Palette method.');
    this.learn = learn;
    // Whole scenes may be drawn into it.
    this.renderTarget = createTexelTarget(2 * size.width, 2 * size.height, true);
    this.writer = new GifWriter(size.width, size.height, Math.ceil(size.width * size.height * frames));
    this.postProcessor = new PostProcessor(renderer, this.renderTarget, size, null, this.options);
    this.indexReader = new IndexReader(renderer, this.postProcessor.renderTarget);
    const arrive = withPatience<Texture>(lutImagePath, (_error, identity) => {
      if (!identity) {
        this.dispose();
        onReady(new Error(`The table of colours could not be loaded from ${lutImagePath}.`));
        return;
      }
      identity.minFilter = identity.magFilter = NearestFilter;
      identity.generateMipmaps = false;
      this.identity = identity;
      onReady();
    });
    new TextureLoader().load(
      lutImagePath,
      (identity) => arrive(undefined, identity),
      undefined,
      () => arrive(),
    );
  }

  /** Learns from the picture in `renderTarget`, or from RGBA pixels in the size of the GIF. */
  buildPalette(pixels = this.readPicture()): void {
    mark('build pallete via clustering');
    this.palette = this.learn(takeSamples(pixels), this.options.denominator);
    this.buildGlobalPaletteToneMap(this.palette);
    // Frames that are still to be written keep theirs.
    this.palette32 = new Uint32Array(PALETTE_SIZE);
    this.palette32.set(this.palette.map(([packed]) => packed));
  }

  buildGlobalPaletteToneMap(palette: readonly PaletteEntry[]): void {
    mark('build tonemap image');
    this.tonemapBuilder?.dispose();
    this.tonemapBuilder = new TonemapBuilder(
      this.renderer,
      this.identity!,
      palette.map(([, weight, red, green, blue]) =>
        createEntry(weight, red, green, Math.min(blue, MOST_BLUE)),
      ),
    );
    mark('tonemap image complete');
    this.postProcessor.setTonemap(this.tonemapBuilder.finalRenderTargetFlipped.texture);
    mark('use tonemap');
  }

  /** Returns at once: while the GPU draws this frame, the one before it is written. */
  addFrame(delay = this.options.delay): void {
    const { palette32 } = this;
    this.postProcessor.update(false);
    const reading = this.indexReader.read();
    this.written = Promise.all([reading, this.written]).then(([indexes]) => {
      this.writer.addFrame(indexes, palette32, delay);
      this.indexReader.release(indexes);
    });
  }

  /** Frees everything, and hands over the GIF as a data address. */
  finish(): void {
    this.written
      .then(() => toDataUrl(this.writer.finish()))
      .finally(() => this.dispose())
      .then(
        (gif) => this.onComplete(gif),
        (error) => this.onComplete(undefined, new Error('The GIF could not be written.', { cause: error })),
      );
  }

  /** Also ends a film that is still being made. */
  dispose(): void {
    this.renderTarget.dispose();
    this.postProcessor.dispose();
    this.indexReader.dispose();
    this.identity?.dispose();
    this.tonemapBuilder?.dispose();
  }

  private readPicture(): Uint8Array {
    const { width, height } = this.options.size;
    const pixels = new Uint8Array(4 * width * height);
    this.postProcessor.update(true);
    this.renderer.readRenderTargetPixels(this.postProcessor.renderTarget, 0, 0, width, height, pixels);
    return pixels;
  }
}

const toDataUrl = (bytes: Uint8Array<ArrayBuffer>): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(new Blob([bytes], { type: 'image/gif' }));
  });
