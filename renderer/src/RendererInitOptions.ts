import type { ViewsAndUI } from './controllers/ViewsAndUI';

/** What the host's entry decides about the renderer; everything may be left out. */
export interface RendererInitOptions {
  /** Runs when start-up is complete. */
  callback?: () => void;
  /** Runs when the start-up curtain covers the screen. */
  onCover?: () => void;
  /** Set by the facade: runs when the controller is complete. */
  onCompleteCallback?: (controller: ViewsAndUI) => void;
  /** Anything but false: the start-up assets load behind the curtain. */
  showPreloader?: boolean;
  /** Starts the frame loop, which the view's construction has usually done already. */
  autoStart?: boolean;
  /** 1 and 2 log how parts load. */
  debugLevel?: number;
  isStreetviewShare?: boolean;
  mobile?: boolean;
  ignorePartWidget?: boolean;
  postProcess?: boolean;
  supressUI?: boolean;
  forceHotSpots?: boolean;
  createSideBarBaseControls?: boolean;
  useHTMLStreetViewInput?: boolean;
  domMode?: 'fullscreen' | 'container';
  canvasContainer?: HTMLElement;
  antialias?: boolean;
  vignetteEnabled?: boolean;
  useNoise?: boolean;
  /** Root of all asset paths; ends in "/". */
  assetUrlBase?: string;
}
