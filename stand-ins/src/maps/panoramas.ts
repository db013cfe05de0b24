/*
 * Cuts JPEG pictures out of the places' source pictures, either one tile of a panorama at a given
 * zoom or the whole picture at a wanted size. Both ways check their numbers first and then meet in
 * one drawing step, which finds the place, opens its picture and scales it onto a canvas. Opened
 * pictures are kept as promises by name, so requests that come together share one load.
 */
import { readFile } from 'node:fs/promises';
import { createCanvas, type Image, loadImage } from '@napi-rs/canvas';
import { getTileData, MAX_ZOOM } from '@talvino/panorama-tiles';
import type { Assets } from '../assets';
import { HttpError } from '../http/HttpError';
import type { Picture } from '../http/Router';
import { hasPicture, places } from './places';

const KEPT = 3;
const MAX_WIDTH = 4096;
const QUALITY = 88;

/** Cuts the places' pictures into what is asked for. */
export class Panoramas {
  /** Opened last; eight tiles of one place are asked for at once. */
  private readonly opened = new Map<string, Promise<Image>>();

  constructor(private readonly assets: Assets) {}

  async tile(id: string, zoom: number, column: number, row: number): Promise<Picture> {
    // Checked before the grid is looked up, so that `getTileData` is asked only for whole zooms
    // from 0 to `MAX_ZOOM`.
    const isKnown = Number.isInteger(zoom) && zoom >= 0 && zoom <= MAX_ZOOM;
    const grid = isKnown ? getTileData(zoom) : undefined;
    // The ranges are negated as a whole so that NaN, which fails each comparison, is refused too.
    if (!grid || !(column >= 0 && column < grid.columns && row >= 0 && row < grid.rows))
      throw new HttpError(404, 'There is no such tile.');
    const { tileWidth, tileHeight, width, height } = grid;
    // The whole panorama is drawn shifted, and the canvas cuts off the rest: with tiles of 512 by
    // 512, column 2 and row 1 start it at -1024, -512.
    return this.draw(id, tileWidth, tileHeight, [-column * tileWidth, -row * tileHeight, width, height]);
  }

  photo(id: string, width: number, height: number): Promise<Picture> {
    if (!(width > 0 && width <= MAX_WIDTH && height > 0 && height <= MAX_WIDTH))
      throw new HttpError(400, 'There is no picture of this size.');
    return this.draw(id, width, height, [0, 0, width, height]);
  }

  private async draw(
    id: string,
    width: number,
    height: number,
    rectangle: [x: number, y: number, width: number, height: number],
  ): Promise<Picture> {
    const place = places.find((candidate) => candidate.id === id && hasPicture(candidate));
    if (!place) throw new HttpError(404, 'There is no such panorama.');
    // Only an undefined `picture` falls back to the id here, as places with null were turned away
    // above.
    const image = await this.open(place.picture ?? place.id);
    const canvas = createCanvas(width, height);
    const context = canvas.getContext('2d');
    context.imageSmoothingQuality = 'high';
    context.drawImage(image, ...rectangle);
    return { type: 'image/jpeg', bytes: await canvas.encode('jpeg', QUALITY) };
  }

  private open(name: string): Promise<Image> {
    const known = this.opened.get(name);
    if (known) return known;
    const path = `assets/streetView/${name}.jpg`;
    const image = this.assets
      .whenReady(path)
      .then(() => readFile(`${this.assets.folder}/${path}`))
      .catch(() => {
        // Stands before `loadImage`, so a file that is missing or unreadable becomes a 404, while
        // one that fails to decode keeps its own error.
        throw new HttpError(404, 'This panorama has not been drawn.');
      })
      .then(loadImage);
    this.opened.set(name, image);
    // A failed load is forgotten, so the next request tries again. The caller still gets the
    // rejection from `image` itself.
    image.catch(() => this.opened.delete(name));
    // A Map keeps the order of insertion, so a fourth name drops the one put in first. Whoever
    // awaits that one still holds its promise.
    if (this.opened.size > KEPT) this.opened.delete(this.opened.keys().next().value!);
    return image;
  }
}
