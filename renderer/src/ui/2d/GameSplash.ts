/*
 * Sets up the standard view with a slot button, no row of icons and a hero text, and sends the tab
 * to the game's dashboard and the slot button to the car's summary.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { GameSplashHeroText } from '../meshes/splash/GameSplashHeroText';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/** The way into the race. */
export class GameSplash extends StandardFullScreenUi {
  readonly heroText = new GameSplashHeroText({ timeRemapDelay: 0.2, timeRemapDuration: 0.5 });

  constructor(options: ViewOptions) {
    super({
      ...options,
      animationDurationIn: 1.6,
      slotButtonText: 'CONTINUE',
      slotButtonMarginBottom: 30,
      slotButtonMarginLeft: 2,
      slotButtonDelay: 0.4,
      slotButtonDuration: 0.5,
      bottomRightButtons: [],
    });
    this.add(this.heroText);
  }

  override onSelectHamburger(): void {
    this.go('gameDashboard');
  }

  override onSelectSlotButton(): void {
    this.go('animateToGameCarSummary');
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // Has to come first, because the text is placed by the slot button's new position.
    super.onResize(x, y, width, height);
    this.placeAboveSlotButton(this.heroText);
  }
}
