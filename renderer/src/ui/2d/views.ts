import type { Links } from '../placeholders/PlaceholderScreen';
import { screen } from '../placeholders/screen';
import { Blank } from './Blank';
import { Customizer } from './Customizer';
import { GameSplash } from './GameSplash';
import { Garage } from './Garage';
import { Splash } from './Splash';
import { Summary } from './Summary';

const overCar = (title: string, links: Links) => screen(title, links, true);

/** Says for each screen over the car what it will lead to. */
export const guiClasses = {
  blank: Blank,
  customizer: Customizer,
  garage: Garage,
  capture: overCar('Capture', { shoot: 'captureFlash', customizer: 'customizer' }),
  captured: overCar('Captured', {
    share: (controller) => controller.alert('Sharing comes later.'),
    again: 'capture',
    customizer: 'customizer',
  }),
  summary: Summary,
  streetView: overCar('Street view', {
    menu: 'streetView',
    turn: 'streetViewRotationSlider',
    places: 'streetViewResults',
    car: 'streetViewCarSelect',
    customizer: 'customizer',
  }),
  moviePreview: overCar('Film', { caption: 'massiveTextEditor', back: 'gifMaker' }),
  massiveTextEditor: overCar('Caption', { back: 'moviePreview' }),
  splash: Splash,
  gameSplash: GameSplash,
  carSelect: overCar('Choose a car', { customizer: 'customizer' }),
  streetViewRotationSlider: overCar('Turn', { back: 'streetView' }),
  testRoundButtons: screen('Round buttons', { back: 'back' }),
  rezeziPreview: overCar('Preview', { text: 'rezeziTextEditor', back: 'rezeziUI' }),
  rezeziTextEditor: overCar('Text', { back: 'rezeziPreview' }),
  partCompatibility: screen('Part compatibility', { back: 'back' }),
};

export const guiTopClasses = {
  blank: Blank,
  carSelect: overCar('Choose a car', { customizer: 'customizer' }),
};

export const guiTop2Classes = {
  blank: Blank,
  beginBrakeTest: screen('Brake'),
  pauseOverlay: screen('Pause'),
};

export const fullOverlayClasses = {
  blank: Blank,
  customizer: screen('Customizer'),
  streetView: screen('Street view'),
  gifMaker: screen('Gif maker'),
  busy: screen('Busy'),
};
