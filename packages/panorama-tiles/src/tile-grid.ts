interface Size {
  width: number;
  height: number;
}

/** What a panorama's lookup tells of its tiles. */
export interface TileInformation {
  /** The panorama at the finest zoom. */
  worldSize?: Size;
  tileSize?: Size;
}

/** The grid of one zoom level, in tiles and in pixels. */
export interface TileData {
  rows: number;
  columns: number;
  tileWidth: number;
  tileHeight: number;
  width: number;
  height: number;
}

const TILE: Size = { width: 512, height: 512 };
const ZOOMS: readonly Size[] = [
  { width: 416, height: 416 },
  { width: 832, height: 416 },
  { width: 1664, height: 832 },
  { width: 3328, height: 1664 },
  { width: 6656, height: 3328 },
  { width: 13312, height: 6656 },
];
export const MAX_ZOOM = ZOOMS.length - 1;
const WORLD = ZOOMS[MAX_ZOOM]!;

/** The last tiles of a row and of a column reach beyond the panorama. */
export function getTileData(zoom: number, tiles?: TileInformation): TileData {
  const usual = ZOOMS[zoom]!;
  const world = tiles?.worldSize ?? WORLD;
  const tile = tiles?.tileSize ?? TILE;
  const width = Math.round((usual.width * world.width) / WORLD.width);
  const height = Math.round((usual.height * world.height) / WORLD.height);
  return {
    rows: Math.ceil(height / tile.height),
    columns: Math.ceil(width / tile.width),
    tileWidth: tile.width,
    tileHeight: tile.height,
    width,
    height,
  };
}

/** The finest zoom whose picture is at most so wide, or -1 when none is. */
export function getZoomLevel(maxSize: number): number {
  if (typeof maxSize !== 'number') throw new TypeError('must specify maxSize number');
  return ZOOMS.findLastIndex(({ width }) => width <= maxSize);
}
