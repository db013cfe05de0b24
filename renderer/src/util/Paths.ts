import type { PanoramaHosts } from '@talvino/panorama-tiles';

const DEFAULT_ASSETS = '/assets/';

/** Where every asset lies below the asset root. */
export class Paths {
  readonly assets: string;
  readonly sprites: string;
  readonly splash: string;
  readonly preloaderBackground: string;
  readonly gameSplash: string;
  readonly defaultUserImage: string;
  readonly defaultCarImage: string;
  readonly defaultCarImageHiRes: string;
  readonly car: string;
  readonly carGeometry: string;
  readonly carLowPoly: string;
  readonly carGeometryLowPoly: string;
  readonly environment: string;
  readonly environmentGeometry: string;
  /** The page that the desktop layout opens to race. */
  readonly mobilePage = 'mobile.html';
  readonly termsPage = 'terms.html';
  /** Root of the picture store; the model fills it in. */
  cloudUrl = '';
  /** Where pictures of real places come from; the host's entry fills it in. */
  panoramaHosts: PanoramaHosts = { tiles: '', photos: '' };

  constructor({ assetUrlBase = DEFAULT_ASSETS }: { assetUrlBase?: string } = {}) {
    const car = `${assetUrlBase}cars/talvino2015/`;
    const carLowPoly = `${assetUrlBase}cars/talvino2015-low-poly/`;
    this.assets = assetUrlBase;
    this.sprites = `${assetUrlBase}ui/sprites/`;
    this.splash = `${assetUrlBase}mobile/background.jpg`;
    this.preloaderBackground = `${assetUrlBase}mobile/preloader-background.jpg`;
    this.gameSplash = `${assetUrlBase}mobile/game-splash.jpg`;
    this.defaultUserImage = `${assetUrlBase}mobile/avatar-default.png`;
    this.defaultCarImage = `${assetUrlBase}images/notFound.jpg`;
    this.defaultCarImageHiRes = `${assetUrlBase}mobile/car-select-pelso.jpg`;
    this.car = `${car}parts`;
    this.carGeometry = `${car}geometry`;
    this.carLowPoly = `${carLowPoly}parts`;
    this.carGeometryLowPoly = `${carLowPoly}geometry`;
    this.environment = `${assetUrlBase}environments/`;
    this.environmentGeometry = `${this.environment}geometry`;
  }
}
