/*
 * Maps string keys to the classes of the 2D interface, in four separate tables. The tables hold
 * the classes themselves, so nothing is built here. Each has a `blank` entry that leads to the
 * same class, and `partCompatibility` leads there too. A key has a meaning only together with its
 * table, since the same key can stand for another class in the next one.
 */
import { CloseSlider } from '../meshes/StreetViewExtras/CloseSlider';
import { BeginBrakeTest } from '../rightPageOverlays/raceMessages';
import { Customizer as CustomizerTutorial } from '../tutorials/Customizer/Customizer';
import { GifMaker as GifMakerTutorial } from '../tutorials/GifMaker';
import { StreetView as StreetViewTutorial } from '../tutorials/StreetView';
import { Blank } from './Blank';
import { Busy } from './Busy';
import { Capture } from './Capture';
import { Captured } from './Captured';
import { CarSelect } from './CarSelect';
import { Customizer } from './Customizer';
import { GameSplash } from './GameSplash';
import { Garage } from './Garage';
import { MassiveTextEditor } from './MassiveTextEditor';
import { MoviePreview } from './MoviePreview';
import { PauseOverlay } from './PauseOverlay';
import { RezeziPreview } from './RezeziPreview';
import { RezeziTextEditor } from './RezeziTextEditor';
import { Splash } from './Splash';
import { StreetView } from './StreetView';
import { Summary } from './Summary';
import { TestRoundButtons } from './TestRoundButtons';

/** What lies over the car. */
export const guiClasses = {
  blank: Blank,
  customizer: Customizer,
  garage: Garage,
  capture: Capture,
  captured: Captured,
  summary: Summary,
  streetView: StreetView,
  moviePreview: MoviePreview,
  massiveTextEditor: MassiveTextEditor,
  splash: Splash,
  gameSplash: GameSplash,
  carSelect: CarSelect,
  streetViewRotationSlider: CloseSlider,
  testRoundButtons: TestRoundButtons,
  rezeziPreview: RezeziPreview,
  rezeziTextEditor: RezeziTextEditor,
  partCompatibility: Blank,
};

/** What lies over the lists as well. */
export const guiTopClasses = {
  blank: Blank,
  carSelect: CarSelect,
};

/**
 * Shares only `blank` with `guiTopClasses`; its other keys are unknown to that table.
 */
export const guiTop2Classes = {
  blank: Blank,
  beginBrakeTest: BeginBrakeTest,
  pauseOverlay: PauseOverlay,
};

/**
 * `customizer` and `streetView` occur in `guiClasses` as well, but here they lead to the tutorials
 * of those names instead of the views.
 */
export const fullOverlayClasses = {
  blank: Blank,
  customizer: CustomizerTutorial,
  streetView: StreetViewTutorial,
  gifMaker: GifMakerTutorial,
  busy: Busy,
};
