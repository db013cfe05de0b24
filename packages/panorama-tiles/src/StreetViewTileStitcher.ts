import { Signal } from '@talvino/signal';
import { PATIENCE, time } from '@talvino/time';
import {
  getPanoramaTiles,
  type PanoramaTiles,
  type PanoramaTilesOptions,
  type Tile,
} from './getPanoramaTiles';

export interface StreetViewTileStitcherOptions extends PanoramaTilesOptions {
  crossOrigin?: HTMLImageElement['crossOrigin'];
  /** Drawn upon; a new one is made when none is given. */
  canvas?: HTMLCanvasElement;
}

/** A part of the panorama, at most 512 pixels wide and high. */
export interface Piece {
  /** How many have come, this one included, and how many there will be. */
  count: number;
  total: number;
  /** Its upper left pixel in the panorama. */
  position: [x: number, y: number];
  /** Drawn over as soon as the listeners return. */
  image: HTMLImageElement | HTMLCanvasElement;
  /** The picture that it was cut from, unless that is missing. */
  originalImage?: HTMLImageElement;
}

const MAX_PIECE = 512;

/** Loads a panorama's pictures and hands them on piece by piece, as they come. */
export class StreetViewTileStitcher {
  readonly onStartSignal = new Signal<[tiles: PanoramaTiles]>();
  readonly onNotFoundSignal = new Signal<[url: string]>();
  readonly onProgressSignal = new Signal<[piece: Piece]>();
  readonly onCompleteSignal = new Signal<[canvas: HTMLCanvasElement]>();
  private readonly tiles: PanoramaTiles;
  private readonly canvas: HTMLCanvasElement;
  private readonly pieceWidth: number;
  private readonly pieceHeight: number;
  private count = 0;
  private readonly awaited: Set<Tile>;
  private patience = 0;
  private isStopped = false;

  constructor(id: string, { crossOrigin, canvas, ...options }: StreetViewTileStitcherOptions) {
    this.tiles = getPanoramaTiles(id, options);
    this.awaited = new Set(this.tiles.images);
    this.canvas = canvas ?? document.createElement('canvas');
    this.pieceWidth = Math.min(MAX_PIECE, this.tiles.tileWidth);
    this.pieceHeight = Math.min(MAX_PIECE, this.tiles.tileHeight);
    // The caller must be able to add its listeners first.
    time.setTimeout(() => this.start(crossOrigin), 0);
  }

  /** Dispatches nothing any more, whatever still arrives. */
  stop(): void {
    this.isStopped = true;
    time.clearTimeout(this.patience);
  }

  private start(crossOrigin?: HTMLImageElement['crossOrigin']): void {
    if (this.isStopped) return;
    this.onStartSignal.dispatch(this.tiles);
    for (const tile of this.tiles.images) {
      const image = new Image();
      if (crossOrigin !== undefined) image.crossOrigin = crossOrigin;
      image.onload = () => this.arrive(tile, image);
      image.onerror = () => this.arrive(tile);
      image.src = tile.url;
    }
    this.waitForNext();
  }

  /** Where a server falls silent, the tiles that have not come are missing. */
  private waitForNext(): void {
    time.clearTimeout(this.patience);
    if (!this.awaited.size) return;
    this.patience = time.setTimeout(() => {
      for (const tile of this.awaited) this.arrive(tile);
    }, PATIENCE);
  }

  private arrive(tile: Tile, image?: HTMLImageElement): void {
    if (this.isStopped || !this.awaited.delete(tile)) return;
    this.waitForNext();
    this.count++;
    if (!image) this.onNotFoundSignal.dispatch(tile.url);
    if (this.tiles.photosphere) this.cutPhoto(image);
    else this.passOn(tile, image);
    if (this.count === this.tiles.images.length && !this.isStopped)
      this.onCompleteSignal.dispatch(this.canvas);
  }

  private passOn({ position }: Tile, originalImage?: HTMLImageElement): void {
    const [x, y] = position;
    const width = Math.min(this.pieceWidth, this.tiles.width - x);
    const height = Math.min(this.pieceHeight, this.tiles.height - y);
    const fits = originalImage?.naturalWidth === width && originalImage.naturalHeight === height;
    const image = fits
      ? originalImage
      : this.draw(width, height, (context) => originalImage && context.drawImage(originalImage, 0, 0));
    const { count } = this;
    this.onProgressSignal.dispatch({
      count,
      total: this.tiles.images.length,
      position,
      image,
      originalImage,
    });
  }

  private cutPhoto(originalImage?: HTMLImageElement): void {
    const { pieceWidth, pieceHeight } = this;
    const { width, height } = this.tiles;
    const columns = Math.ceil(width / pieceWidth);
    const rows = Math.ceil(height / pieceHeight);
    for (let i = 0; i < columns * rows; i++) {
      const x = Math.floor(i / rows) * pieceWidth;
      const y = (i % rows) * pieceHeight;
      const image = this.draw(
        Math.min(pieceWidth, width - x),
        Math.min(pieceHeight, height - y),
        // Scaled, because a photo service may send another size than it was asked for.
        (context) => originalImage && context.drawImage(originalImage, -x, -y, width, height),
      );
      const total = columns * rows;
      this.onProgressSignal.dispatch({ count: i + 1, total, position: [x, y], image, originalImage });
    }
  }

  private draw(
    width: number,
    height: number,
    paint: (context: CanvasRenderingContext2D) => void,
  ): HTMLCanvasElement {
    // A new size also clears.
    this.canvas.width = width;
    this.canvas.height = height;
    const context = this.canvas.getContext('2d');
    if (context) paint(context);
    return this.canvas;
  }
}
