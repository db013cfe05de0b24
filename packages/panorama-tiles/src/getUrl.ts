/** Where pictures of places come from: a host's name, and a path where there is one. */
export interface PanoramaHosts {
  tiles: string;
  /** Serves whole panoramas that users took. */
  photos: string;
}

export interface UrlOptions {
  hosts: PanoramaHosts;
  /** The page's own, when it is missing. */
  protocol?: string;
  x?: number;
  y?: number;
  zoom?: number;
  width?: number;
  height?: number;
}

const PHOTO_SPHERE = /^F:-/i;
const PHOTO_WIDTH = 2048;

/** Whether a panorama is one whole picture that a user took. */
export const isPhotoSphere = (id: string): boolean => PHOTO_SPHERE.test(id);

const begin = (protocol?: string) => (protocol ? `${protocol.replace(/:(\/\/)?$/, '')}://` : '//');

/** Ids come from outside: no part of one may lead to another folder. */
const encodePath = (path: string) =>
  path
    .split('/')
    .filter((part) => part !== '.' && part !== '..')
    .map(encodeURIComponent)
    .join('/');

/** The address of one tile, whatever the id looks like. */
export function getTileUrl(id: string, { hosts, protocol, x = 0, y = 0, zoom = 0 }: UrlOptions): string {
  const panorama = `panoid=${encodeURIComponent(id)}&output=tile&x=${x}&y=${y}&zoom=${zoom}`;
  return `${begin(protocol)}${hosts.tiles}/cbk?cb_client=maps_sv.tactile&authuser=0&hl=en&${panorama}&nbt&fover=2`;
}

/** The address of one tile, or of a user's whole panorama. */
export function getUrl(id: string, options: UrlOptions): string {
  if (!isPhotoSphere(id)) return getTileUrl(id, options);
  const { hosts, protocol, width = PHOTO_WIDTH, height = Math.floor(width / 2) } = options;
  return `${begin(protocol)}${hosts.photos}/${encodePath(id.slice(2))}/w${width}-h${height}-n-k-no/`;
}
