import { Blank } from '../2d/Blank';
import { Customizer } from './Customizer/Customizer';
import { Game } from './Game';
import { GifMaker } from './GifMaker';
import { StreetView } from './StreetView';
import { StreetViewLocationsOverlay } from './StreetViewLocationsOverlay';

/** Explanations for a first visit, and the places that a street view can begin with. */
export const tutorialClasses = {
  blank: Blank,
  customizer: Customizer,
  streetView: StreetView,
  streetViewLocationsOverlay: StreetViewLocationsOverlay,
  gifMaker: GifMaker,
  game: Game,
};
