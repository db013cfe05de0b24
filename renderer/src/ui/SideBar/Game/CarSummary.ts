/*
 * Shows the current car's name and statistics above three buttons: upgrade, switch and start. The
 * constructor builds them and then listens to user data, so the title follows the car's name and
 * the upgrade button's colour follows the car and user ids. No title goes to the base class, since
 * showName supplies it.
 */
import { smoothly } from '../../../util/smoothly';
import { capitalizeAllFirstLetters } from '../../../util/text-case';
import { colors } from '../../colors';
import { CAR_NAME_SIZE, fitCarName } from '../common/CarNameLabel';
import { CarStatsWidgets } from '../common/CarStatsWidgets';
import { PageBreak } from '../common/PageBreak';
import type { SlotButton } from '../common/SlotButton';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';
import { sideBarSlotButtons } from '../util/sideBarSlotButtons';

const UNAVAILABLE = 0x999999;

/** The car that races, and what can be done with it. */
export class CarSummary extends MenuBaseTitled {
  private readonly upgradeButton: SlotButton;
  private readonly startButton: SlotButton;

  constructor(params: MenuParams) {
    super({ ...params, initY: 35, pageBreak: false, fontSize: CAR_NAME_SIZE, weight: 'vellisscript' });
    const { controller, renderRegion, camera, margin } = params;
    const { userData, navigation, sideBar } = controller;
    const goTo = (section: string) => () => navigation.go(section, smoothly);
    this.add(new PageBreak({ scaleWidthFactor: 0.5, thickness: 0.6, heightPriority: 3 }));
    this.add(new CarStatsWidgets({ controller, renderRegion, camera, marginBottom: 5 }));
    this.add(new PageBreak({ thickness: 0, heightPriority: 1 }));
    // The buttons come back under names formed from their labels, 'UPGRADE CAR' as
    // buttonUpgradeCar, so a reworded label needs the matching name changed here too.
    const { buttonUpgradeCar, buttonStartGame } = sideBarSlotButtons(
      { controller, margin, target: this, spacing: 10 },
      [
        ['UPGRADE CAR', goTo('gameCarUpgrades')],
        ['SWITCH CAR', goTo('gameGarage')],
        [
          'START GAME',
          () => sideBar.hide(goTo('game')),
          {
            colorText: colors.white,
            colorBg: colors.red,
            opacityBg: 1,
            colorOutline: colors.red,
            colorText2: colors.red,
            colorBg2: 0xffffff,
          },
        ],
      ],
    );
    this.upgradeButton = buttonUpgradeCar!;
    this.startButton = buttonStartGame!;
    userData.listenToCarName((name) => this.showName(name));
    userData.listenToCarId(() => this.tintUpgradeButton());
    userData.listenToUserId(() => this.tintUpgradeButton());
  }

  changeStartButtonLabel(text: string): void {
    this.startButton.setTextInstant(text);
  }

  private showName(name: string): void {
    // An empty name counts as missing: the current car's model comes next, then a fixed word.
    const shown = name || this.controller.Renderer.currentCar?.model || 'Duxel';
    // Lower case comes first so that 'RED CAR' can become 'Red Car'. The fitting is handed over as
    // a callback, to work on the changed text and not on the previous one.
    this.title.changeText(capitalizeAllFirstLetters(shown.toLowerCase()), false, () =>
      fitCarName(this.title),
    );
  }

  /** Upgrades belong to saved cars; the button still leads to where one hears so. */
  private tintUpgradeButton(): void {
    // Either id may change first, so both listeners come here and both ids are read afresh; one
    // missing is enough for grey.
    const { carId, userId } = this.controller.userData.data;
    if (carId && userId) this.upgradeButton.resetColor();
    else this.upgradeButton.setColor(UNAVAILABLE);
  }
}
