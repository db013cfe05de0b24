import { renderTo } from '@talvino/engine';
import {
  Camera,
  Color,
  type ColorRepresentation,
  Matrix4,
  NearestFilter,
  type Scene,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { createRaster } from './createRaster';
import { SuperSamplingIntermediateTexture } from './SuperSamplingIntermediateTexture';

export interface ImageParams {
  /** Of the picture, such as "jpeg" or "png". */
  format: string;
  /** Quality, from 0 to 1. */
  encoderOptions?: number;
}

export interface TilingCaptureOptions {
  renderer: WebGLRenderer;
  scene: Scene;
  /** Puts a camera where it sees the whole picture. Asked once, so that all tiles fit together. */
  aim(camera: Camera): void;
  size: { width: number; height: number };
  tileSize?: { width: number; height: number };
  /** Half a tile each way shows the camera's view exactly; with none, the picture begins half a tile before it. */
  tileOffset?: { x: number; y: number };
  /** Behind everything; else what the renderer clears with now. */
  clearColor?: ColorRepresentation;
  onComplete(): void;
}

const previousColor = new Color();

/** Takes a picture larger than the screen, one tile a frame, each drawn twice as fine as it will be. */
export class TilingCapture {
  readonly tileCols: number;
  readonly tileRows: number;
  readonly tileCount: number;
  readonly midTileX: number;
  readonly midTileY: number;
  /** The next tile, row by row from the upper left corner. */
  tileIndex = 0;
  private readonly tileSize: { width: number; height: number };
  private readonly tileOffset: { x: number; y: number };
  private readonly clearColor: Color;
  private readonly raster: CanvasRenderingContext2D;
  /** One tile's pixels, as the GPU writes them and as the raster takes them. */
  private readonly transport: Uint8Array;
  private readonly block: ImageData;
  private readonly inputTile: WebGLRenderTarget;
  private readonly superSampling: SuperSamplingIntermediateTexture;
  private readonly camera = new Camera();
  private wholeProjection?: Matrix4;
  private readonly toTile = new Matrix4();

  constructor(private readonly options: TilingCaptureOptions) {
    const { renderer, size, tileSize = { width: 200, height: 200 }, tileOffset = { x: 0, y: 0 } } = options;
    const { width, height } = tileSize;
    if (size.width % width || size.height % height) {
      throw new Error('capture size must be perfectly divisible by tile size.');
    }
    this.tileSize = tileSize;
    this.tileOffset = tileOffset;
    this.tileCols = size.width / width;
    this.tileRows = size.height / height;
    this.tileCount = this.tileCols * this.tileRows;
    this.midTileX = this.tileCols / 2;
    this.midTileY = this.tileRows / 2;
    this.clearColor =
      options.clearColor === undefined ? renderer.getClearColor(new Color()) : new Color(options.clearColor);

    this.raster = createRaster(size.width, size.height);
    const bytes = new ArrayBuffer(width * height * 4);
    this.transport = new Uint8Array(bytes);
    this.block = new ImageData(new Uint8ClampedArray(bytes), width, height);
    this.inputTile = new WebGLRenderTarget(2 * width, 2 * height, {
      minFilter: NearestFilter,
      magFilter: NearestFilter,
      generateMipmaps: false,
    });
    this.superSampling = new SuperSamplingIntermediateTexture({
      renderer,
      inputTexture: this.inputTile.texture,
      width,
      height,
    });
  }

  /** Draws one tile; the last one completes the picture. */
  onEnterFrame(): void {
    this.render();
    this.tileIndex++;
    console.log(`${((100 * this.tileIndex) / this.tileCount).toFixed(2)}%`);
    if (this.tileIndex === this.tileCount) this.options.onComplete();
  }

  /** Draws the tile whose turn it is. */
  render(): void {
    const { renderer, scene } = this.options;
    const { width, height } = this.tileSize;
    const col = this.tileIndex % this.tileCols;
    const row = Math.floor(this.tileIndex / this.tileCols);
    this.lookAtTile(col, row);

    renderer.getClearColor(previousColor);
    const alpha = renderer.getClearAlpha();
    renderer.setClearColor(this.clearColor, alpha);
    renderTo(renderer, scene, this.camera, this.inputTile, true);
    renderer.setClearColor(previousColor, alpha);

    this.superSampling.render();
    renderer.readRenderTargetPixels(this.superSampling.target, 0, 0, width, height, this.transport);
    this.raster.putImageData(this.block, col * width, row * height);
  }

  /** The picture as a data address. */
  getImageData({ format, encoderOptions }: ImageParams): string {
    return this.raster.canvas.toDataURL(`image/${format === 'jpg' ? 'jpeg' : format}`, encoderOptions);
  }

  /** Frees everything but the count of tiles. */
  dispose(): void {
    this.inputTile.dispose();
    this.superSampling.dispose();
    this.raster.canvas.width = 0;
  }

  /** Enlarges the whole view until a tile fills the target, and moves that tile into the middle. */
  private lookAtTile(col: number, row: number): void {
    const { camera, toTile, tileCols, tileRows, tileSize, tileOffset } = this;
    this.wholeProjection ??= this.aim();
    const x = 2 * (this.midTileX - col - tileOffset.x / tileSize.width);
    const y = 2 * (row - this.midTileY + tileOffset.y / tileSize.height);
    toTile.set(tileCols, 0, 0, x, 0, tileRows, 0, y, 0, 0, 1, 0, 0, 0, 0, 1);
    camera.projectionMatrix.multiplyMatrices(toTile, this.wholeProjection);
    camera.projectionMatrixInverse.copy(camera.projectionMatrix).invert();
  }

  private aim(): Matrix4 {
    const { camera } = this;
    this.options.aim(camera);
    // It stays there, whatever the user does with the view meanwhile.
    camera.matrixWorldAutoUpdate = false;
    return camera.projectionMatrix.clone();
  }
}
