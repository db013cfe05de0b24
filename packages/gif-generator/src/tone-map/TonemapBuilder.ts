import { DataTexture, type Texture, type WebGLRenderer, type WebGLRenderTarget } from 'three';
import { mark } from '../mark';
import type { PaletteEntry } from '../palettes/PaletteEntry';
import { PassThrough } from './PassThrough';
import { TonemapGenerator } from './TonemapGenerator';

const TILE = 64;
const TILES = 8;
/** Pure green: no index looks like it. */
const VACANT = new Uint32Array(Uint8Array.of(0, 255, 0, 255).buffer)[0]!;

/** 64 levels of blue are tiles of red and green. The last level of all, pure blue, lies outside. */
function cellOf(red: number, green: number, blue: number): { x: number; y: number } {
  const level = Math.floor((TILE * blue) / 255);
  return {
    x: TILE * (level % TILES) + Math.floor(((TILE - 1) * red) / 255),
    y: TILE * Math.floor(level / TILES) + Math.floor(((TILE - 1) * green) / 255),
  };
}

function stampPalette(palette: readonly PaletteEntry[], size: number): DataTexture {
  const texels = new Uint8Array(size * size * 4);
  new Uint32Array(texels.buffer).fill(VACANT);
  palette.forEach(([, , red, green, blue], index) => {
    const { x, y } = cellOf(red, green, blue);
    if (y < size) texels.fill(index, 4 * (size * y + x), 4 * (size * y + x) + 3);
  });
  const image = new DataTexture(texels, size, size);
  image.needsUpdate = true;
  return image;
}

/** Makes the table that says for every colour which entry of a palette comes near it. */
export class TonemapBuilder {
  /** The table with its first row at the top, as pictures stand on the GPU. */
  readonly finalRenderTarget: WebGLRenderTarget;
  /** The table with its first row at the bottom, from where shaders count texels. */
  readonly finalRenderTargetFlipped: WebGLRenderTarget;
  private readonly passThrough: PassThrough;
  private readonly tonemapGenerator: TonemapGenerator;
  private readonly finalPassThrough: PassThrough;

  /** The identity image holds in every cell the colour that the cell stands for. It belongs to the caller. */
  constructor(renderer: WebGLRenderer, identity: Texture, palette: readonly PaletteEntry[]) {
    mark('get tonemap default data.');
    const { height } = identity.image as { height: number };
    const stamped = stampPalette(palette, height);
    mark('start building tonemap');
    this.passThrough = new PassThrough(renderer, stamped);
    this.passThrough.update();
    stamped.dispose();
    this.finalRenderTarget = this.passThrough.renderTarget;
    this.tonemapGenerator = new TonemapGenerator(renderer, identity, this.finalRenderTarget);
    this.tonemapGenerator.update();
    this.finalPassThrough = new PassThrough(renderer, this.finalRenderTarget, { flip: true });
    this.finalPassThrough.update();
    this.finalRenderTargetFlipped = this.finalPassThrough.renderTarget;
  }

  dispose(): void {
    this.passThrough.dispose();
    this.tonemapGenerator.dispose();
    this.finalPassThrough.dispose();
  }
}
