/*
 * Covers the race with a dark layer, a title and three buttons, for going on, reading the
 * instructions or leaving. The close button and the resume button share one method, which
 * withdraws the wish to pause; quitting calls it too, before it navigates away. On a resize the
 * buttons' widest size is set before the base layout, and the cover and close button are placed
 * after it.
 */
import { PageBreak } from '../SideBar/common/PageBreak';
import type { SlotButton } from '../SideBar/common/SlotButton';
import { TitleSlideUp } from '../SideBar/common/TitleSlideUp';
import { type SlotButtonRow, sideBarSlotButtons } from '../SideBar/util/sideBarSlotButtons';
import { createCloseButton } from './createCloseButton';
import { DarkCover } from './DarkCover';
import { PageBase, type PageOptions } from './PageBase';

const WHITE = 0xffffff;
const CORNER = 40;
/** Of the page's column. */
const BUTTON_SHARE = 0.4;

/** Stands over the race while its clocks are stopped. */
export class GamePauseMenu extends PageBase {
  private readonly cover = new DarkCover();
  /**
   * Starts empty and exists before the constructor's body runs, so the rows can be registered in
   * it by name when they are made with this page as their target.
   */
  readonly buttons: Record<string, SlotButton> = {};
  private readonly closeButton = createCloseButton(24, () => this.resume());

  constructor(options: PageOptions) {
    super({ ...options, slideAnimation: false, initY: 0 });
    const { controller, margin } = options;
    /** Filled, since the dashboard's lit dial is behind them. */
    const row = (text: string, delay: number, onSelect: () => void): SlotButtonRow => [
      text,
      onSelect,
      { colorBg: 0x000000, opacityBg: 0.75, timeRemapDelay: delay, timeRemapDuration: 0.5 },
    ];
    this.add(this.cover);
    this.add(new PageBreak({ thickness: 0, heightPriority: 1 }));
    this.add(
      new TitleSlideUp({
        text: 'GAME PAUSED',
        color: WHITE,
        fontSize: 34,
        weight: 'bold',
        italic: true,
        pivot: { x: 0.5, y: 0.62 },
        timeRemapDelay: 0.15,
        timeRemapDuration: 0.5,
      }),
    );
    this.add(
      new PageBreak({
        thickness: 1,
        color: WHITE,
        opacity: 1,
        scaleWidthFactor: 0.2,
        heightPriority: 1,
        timeRemapDelay: 0.75,
        timeRemapDuration: 0.25,
      }),
    );
    // The rising delays bring the buttons in one after another. Opening the instructions does not
    // touch the pause, while the other two end it through resume().
    sideBarSlotButtons({ controller, margin, target: this, spacing: 10, marginTop: 0, marginBottom: 0 }, [
      row('RESUME GAME', 0.2, () => this.resume()),
      row('GAME INSTRUCTIONS', 0.3, () => controller.howToPlayController.showInGameTutorial()),
      row('QUIT GAME', 0.4, () => this.quit()),
    ]);
    this.add(new PageBreak({ thickness: 0, heightPriority: 1 }));
    this.add(this.closeButton);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // Must come before super.onResize, so that the layout finds the new limit. With a width of 800
    // and a margin of 50 each button may be 0.4 * 700 = 280 wide.
    for (const button of Object.values(this.buttons))
      button.maxWidth = BUTTON_SHARE * (width - 2 * this.margin.x);
    super.onResize(x, y, width, height);
    this.cover.fill(width, height);
    this.closeButton.position.x = width - CORNER;
    this.closeButton.position.y = CORNER;
  }

  private resume(): void {
    // Does nothing while there is no pause controller.
    this.controller.pauseController?.toggleDesire(false);
  }

  private quit(): void {
    const { navigation, game } = this.controller;
    // The wish to pause is withdrawn first, as it would otherwise outlast this menu.
    this.resume();
    // The reset is handed to the navigation as a callback and not done at the tap. The gameplay
    // model is looked up when the callback runs, and without one nothing is reset.
    navigation.go('gameCarSummary', () => game.gameplayModel?.carRaceController.raceCoordinator.reset());
  }
}
