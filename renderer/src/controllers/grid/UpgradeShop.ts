import type { GamePart } from '../data-provider/game';
import type { GamePartCategory } from '../data-provider/game-tables';
import type { ViewsAndUI } from '../ViewsAndUI';
import { isForSale } from './screens/raceLists';

const nothing = () => {};
/** Who has spent more than this on upgrades earns a badge. */
const MUCH_SPENT = 10_000;

/** Sells upgrades for credits: the menu beside the lists says what a part costs, and has the button that buys it. */
export class UpgradeShop {
  /** What the user looks at and cannot pay yet. */
  private tooDear?: GamePart;

  constructor(private readonly controller: ViewsAndUI) {
    controller.userData.listenToUserCredits(() => {
      if (this.tooDear && this.canAfford(this.tooDear)) this.offerPart(this.tooDear);
    });
  }

  /** Beside a list, of kinds of upgrades or of one kind. */
  browse(category?: GamePartCategory): void {
    const { dataProvider, userData } = this.controller;
    const { CATEGORIES, CATEGORY } = this.menu.upgradeContexts;
    this.offer(category ? CATEGORY : CATEGORIES);
    this.menu.hideAttributes();
    this.menu.changeTitlePrefix(category ? dataProvider.getGamePartCategoryCopy(category) : '');
    userData.changeGamePartCost(undefined);
  }

  /** Beside a single upgrade. */
  present(part: GamePart): void {
    const { menu } = this;
    this.offerPart(part);
    menu.hideAttributes();
    menu.showAttributes(part.category, part.attributes);
    menu.changeTitlePrefix(part.label);
  }

  private offerPart(part: GamePart): void {
    const { PART_INSTALLED, PART_INSTALL, PART_BUY, PART_CANT_AFFORD } = this.menu.upgradeContexts;
    this.controller.userData.changeGamePartCost(isForSale(part) ? part.price : 0);
    if (!isForSale(part)) {
      if (part.installed) this.offer(PART_INSTALLED);
      else this.offer(PART_INSTALL, () => this.install(part));
    } else if (this.canAfford(part)) {
      this.offer(PART_BUY, () => this.buy(part));
    } else {
      this.offer(PART_CANT_AFFORD);
      this.tooDear = part;
    }
  }

  private get menu() {
    return this.controller.sideBar.getGameCarUpgrades();
  }

  private canAfford({ price }: GamePart): boolean {
    return this.controller.race.canPay(price);
  }

  /** Whatever the button did for another part, it does no more. */
  private offer(context: Parameters<typeof this.menu.changeUpgradeContext>[0], press = nothing): void {
    this.tooDear = undefined;
    this.menu.buySlotButton.onSelect = press;
    this.menu.changeUpgradeContext(context);
  }

  private install(part: GamePart): void {
    const { dataProvider, race } = this.controller;
    race.book({ game: { cars: [dataProvider.commitGamePart(part.category, part)] } });
    this.offer(this.menu.upgradeContexts.PART_INSTALLED);
  }

  private buy(part: GamePart): void {
    const { badgesController, dataProvider, race, userData } = this.controller;
    // Since the button was shown a challenge may have been lost, or the profile have come, in which the part is.
    if (!isForSale(part) || !this.canAfford(part)) {
      this.offerPart(part);
      return;
    }
    badgesController.unlockBadge('first-upgrade');
    const { category, price } = part;
    const tier = dataProvider.getGamePartCategory(category).indexOf(part);
    race.book({ userCredits: -price, game: { parts: { [category]: [tier] } } });
    userData.changeGamePartCost(0);
    if (dataProvider.getPartsCreditTotal() > MUCH_SPENT) badgesController.unlockBadge('mod-buff');
    this.install(part);
  }
}
