/*
 * Works out the grid of pictures for a panorama and gives each its address and position. The grid
 * comes from the zoom level, but a user's photo is a single picture whose size the caller may set.
 */
import { getUrl, isPhotoSphere, type PanoramaHosts } from './getUrl';
import { getTileData, MAX_ZOOM, type TileData, type TileInformation } from './tile-grid';

export interface PanoramaTilesOptions {
  hosts: PanoramaHosts;
  zoom?: number;
  tiles?: TileInformation;
  /** Of panoramas that users took. */
  width?: number;
  protocol?: string;
}

export interface Tile {
  url: string;
  /** Its upper left pixel in the panorama. */
  position: [x: number, y: number];
}

export interface PanoramaTiles extends TileData {
  photosphere: boolean;
  /** Row by row. */
  images: Tile[];
}

const DEFAULT_ZOOM = 1;

/** All pictures that make up a panorama at one zoom level. */
export function getPanoramaTiles(
  id: string,
  { hosts, zoom: wantedZoom, tiles, width, protocol }: PanoramaTilesOptions,
): PanoramaTiles {
  if (!id) throw new Error('must specify panorama ID');
  const zoom = typeof wantedZoom === 'number' ? Math.trunc(wantedZoom) : DEFAULT_ZOOM;
  // Written as a negation so that NaN, which fails every comparison, is refused too; 2.9 was
  // already cut to 2.
  if (!(zoom >= 0 && zoom <= MAX_ZOOM))
    throw new Error(`zoom is out of range, must be between 0 - ${MAX_ZOOM} (inclusive)`);

  const data = getTileData(zoom, tiles);
  const photosphere = isPhotoSphere(id);
  if (photosphere) {
    data.rows = 1;
    data.columns = 1;
    if (typeof width === 'number') {
      data.width = Math.trunc(width);
      // Such a photo is twice as wide as it is high: 2049 gives 1024. Without a width, the grid's
      // own size stays.
      data.height = Math.floor(data.width / 2);
    }
  }
  const size = { width: data.width, height: data.height };
  const images = Array.from({ length: data.rows * data.columns }, (_, i): Tile => {
    // With 4 columns, index 5 is column 1 of row 1.
    const x = i % data.columns;
    const y = Math.floor(i / data.columns);
    return {
      url: getUrl(id, { hosts, protocol, x, y, zoom, ...size }),
      position: [x * data.tileWidth, y * data.tileHeight],
    };
  });
  return { ...data, photosphere, images };
}
