/*
 * Adds a hero text, a counter and a sound test button to the standard view, with a sweep along the
 * edges that runs while the test does. The slot button leads to the choice of cars, while the tab
 * keeps the target of the base class.
 */
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewOptions } from '../controllers/GuiManager';
import { EdgeSweep } from '../meshes/splash/EdgeSweep';
import { SoundTestButton2 } from '../meshes/splash/SoundTestButton2';
import { SplashHeroText } from '../meshes/splash/SplashHeroText';
import { SplashTalvinoCounter } from '../meshes/splash/SplashTalvinoCounter';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/**
 * From the right and the lower edge: in a region of 1000 by 600 the counter stands at 978, 583.
 */
const COUNTER_MARGIN = { x: 22, y: 17 };
/**
 * From the right and the upper edge alike.
 */
const TEST_BUTTON_MARGIN = 40;

/** The first screen. */
export class Splash extends StandardFullScreenUi {
  readonly heroText: SplashHeroText;
  readonly talvinoCounter: SplashTalvinoCounter;
  readonly secretTestButton: SoundTestButton2;

  constructor(options: ViewOptions) {
    super({
      ...options,
      animationDurationIn: 4,
      slotButtonText: 'START CUSTOMIZING',
      bottomRightButtons: [],
    });
    const { controller } = options;
    const { userData, paths } = controller;
    this.heroText = new SplashHeroText({
      controller,
      userData,
      timeRemapDelay: 0.25,
      timeRemapDuration: 0.5,
    });
    this.talvinoCounter = new SplashTalvinoCounter({
      userData,
      timeRemapDelay: 0.7,
      timeRemapDuration: 0.3,
    });
    // With no delay and so short a duration the button is there almost as soon as the view starts
    // to come in.
    this.secretTestButton = new SoundTestButton2({
      assetsPath: paths.assets,
      timeRemapDelay: 0,
      timeRemapDuration: 0.01,
    });
    // No action is given, so the button keeps its own; the view only hears of the start and the
    // end through the two callbacks below.
    this.addButton('secretTestButton', this.secretTestButton);
    const sweep = new EdgeSweep();
    this.secretTestButton.onStart = () => sweep.start();
    this.secretTestButton.onEnd = () => sweep.stop();
    this.add(this.heroText, this.talvinoCounter, sweep);
    // With this parameter in the address the sweep runs from the beginning, without a press of the
    // button.
    if (hasUrlParameter('testPreserve')) sweep.start();
  }

  override onSelectSlotButton(): void {
    this.go('carSelect');
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.placeAboveSlotButton(this.heroText);
    this.talvinoCounter.position.set(width - COUNTER_MARGIN.x, height - COUNTER_MARGIN.y, 0);
    this.secretTestButton.position.set(width - TEST_BUTTON_MARGIN, TEST_BUTTON_MARGIN, 0);
  }
}
