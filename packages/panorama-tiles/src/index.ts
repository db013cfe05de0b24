export { getPanoramaTiles, type PanoramaTiles, type PanoramaTilesOptions } from './getPanoramaTiles';
export { getTileUrl, getUrl, isPhotoSphere, type PanoramaHosts } from './getUrl';
export {
  type Piece,
  StreetViewTileStitcher,
  type StreetViewTileStitcherOptions,
} from './StreetViewTileStitcher';
export { getTileData, getZoomLevel, MAX_ZOOM, type TileData, type TileInformation } from './tile-grid';
