import { Blank } from '../2d/Blank';
import { PlaceholderScreen, type ScreenOptions } from '../placeholders/PlaceholderScreen';

/** A first visit's explanation: one tap ends it. */
const tutorial = (title: string) =>
  class extends PlaceholderScreen {
    onComplete = () => {};

    constructor(options: ScreenOptions) {
      super(options, title);
      this.setLinks({ 'got it': () => this.onComplete() });
    }
  };

export const tutorialClasses = {
  blank: Blank,
  customizer: tutorial('Touch and turn the car. Choose what you want to change.'),
  streetView: tutorial('Put your car wherever you like.'),
  streetViewLocationsOverlay: tutorial('Places'),
  gifMaker: tutorial('Make a film of your car.'),
  game: tutorial('Shift when the needle is in the red.'),
};
