import { Blank, type Links } from '../placeholders/PlaceholderScreen';
import { screen } from '../placeholders/screen';

const overCar = (title: string, links: Links) => screen(title, links, true);

/** Says for each screen over the car what it will lead to. */
export const guiClasses = {
  blank: Blank,
  customizer: overCar('Customizer', {
    garage: 'garage',
    merch: 'rezezi',
    parts: 'customizerGrid',
    paint: 'colors',
    decals: 'decals',
    wheels: 'wheels',
    plate: 'licensePlates',
    save: 'saveCar',
    capture: 'capture',
    'street view': 'streetView',
    gif: 'gifMaker',
    race: 'race',
    summary: 'carSummary',
    dealers: 'dealerships',
    dashboard: 'dashboard',
  }),
  garage: overCar('Garage', { customizer: 'customizer', menu: 'garageUi', dashboard: 'dashboard' }),
  capture: overCar('Capture', { shoot: 'captureFlash', customizer: 'customizer' }),
  captured: overCar('Captured', {
    share: (controller) => controller.alert('Sharing comes later.'),
    again: 'capture',
    customizer: 'customizer',
  }),
  summary: overCar('Summary', { back: 'back' }),
  streetView: overCar('Street view', {
    menu: 'streetView',
    turn: 'streetViewRotationSlider',
    places: 'streetViewResults',
    car: 'streetViewCarSelect',
    customizer: 'customizer',
  }),
  moviePreview: overCar('Film', { caption: 'massiveTextEditor', back: 'gifMaker' }),
  massiveTextEditor: overCar('Caption', { back: 'moviePreview' }),
  splash: screen('Talvino', {
    start: 'carSelect',
    customizer: 'customizer',
    race: 'gameSplash',
    community: 'community',
    dashboard: 'dashboard',
  }),
  gameSplash: screen('Race', { menu: 'gameDashboard', race: 'game', back: 'dashboard' }),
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
