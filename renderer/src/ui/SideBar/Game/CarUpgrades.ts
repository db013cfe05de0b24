/*
 * Shows what an upgrade costs and does, and takes one button through the stages of buying,
 * installing and racing. The state object is made into signals, and applyContext answers each
 * change of upgradeContext with the button's label, colour and visibility. Attribute meters are
 * made by showAttributes and taken away by hideAttributes, which also open and close the cost
 * counter. Some button changes finish later through callbacks, so these check the context again
 * before acting.
 */
import type { GamePartCategory, GameTier } from '../../../controllers/data-provider/game-tables';
import { createSignalApiFromObject, type SignalApi } from '../../../util/createSignalApiFromObject';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import { CreditsCounter } from '../common/CreditsCounter';
import { PageBreak } from '../common/PageBreak';
import { PartsProgressIndicator } from '../common/PartsProgressIndicator';
import { SlotButton } from '../common/SlotButton';
import { Title } from '../common/Title';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';

type Attributes = GameTier['attributes'];

/**
 * An attribute not named here gets undefined as its meter's colour.
 */
const METER_COLORS: Record<string, typeof colors.red> = {
  speed: colors.blueSpeed,
  brake: colors.redBrake,
};
const RACE_COLORS = {
  colorText: colors.whiter,
  colorText2: colors.red,
  colorBg: colors.red,
  colorOutline: colors.red,
};

const INSTALLED = 'INSTALLED';

/** Where the user is in the shop of upgrades. */
const upgradeContexts = {
  CATEGORIES: 0,
  CATEGORY: 1,
  PART_BUY: 2,
  PART_CANT_AFFORD: 3,
  PART_INSTALL: 4,
  PART_INSTALLED: 5,
} as const;

type UpgradeContext = (typeof upgradeContexts)[keyof typeof upgradeContexts];
/**
 * Each key also names its signal methods: upgradeContext gives listenToUpgradeContext, so renaming
 * a key renames the methods.
 */
interface State {
  upgradeContext: UpgradeContext;
  titlePrefix: string;
}

/** Beside the lists of upgrades, which drive it: what a part costs, what it is good for, and the way to get it. */
export class CarUpgrades extends MenuBaseTitled {
  readonly upgradeContexts = upgradeContexts;
  readonly attributeMeters: PartsProgressIndicator[] = [];
  readonly subtitle: Title;
  readonly costCounter: CreditsCounter;
  readonly creditsCounter: CreditsCounter;
  readonly buySlotButton: SlotButton;
  private readonly state: State = { upgradeContext: upgradeContexts.CATEGORIES, titlePrefix: '' };

  constructor(params: MenuParams) {
    super({ ...params, title: 'UPGRADES', fontSize: 12, pageBreakHeight: 5 });
    const { controller, margin } = params;
    const counter = { controller, fontSizeLabel: 8, fontSizeCounter: 15, heightPriority: 1 };
    this.subtitle = new Title({ text: 'UPGRADE', fontSize: 12, marginBottom: 10 });
    this.costCounter = new CreditsCounter({
      ...counter,
      name: 'partsCost',
      counterType: 'cost',
      title: 'COST',
      listenToMethod: controller.userData.listenToGamePartCost,
      startClosed: true,
    });
    this.creditsCounter = new CreditsCounter({ ...counter, name: 'creditsCounter' });
    this.buySlotButton = new SlotButton({
      controller,
      text: 'BUY NOW',
      height: 45,
      marginTop: 10,
      marginBottom: 0,
      startClosed: true,
    });
    this.add(this.subtitle);
    this.add(new PageBreak({ thickness: 0, heightPriority: 1 }));
    this.add(this.costCounter);
    this.add(this.creditsCounter);
    this.add(this.buySlotButton);
    this.add(new PageBreak({ thickness: 0, height: margin.y }));

    // It comes with a category.
    this.title.hide();
    // Adds the listen methods to this object at run time, so it has to precede the two
    // subscriptions that follow.
    createSignalApiFromObject(this.state, this);
    this.listenToUpgradeContext((context) => this.applyContext(context));
    this.listenToTitlePrefix((text) => {
      if (text) this.title.changeText(text.toUpperCase());
      this.title.animationValue.changeState(Boolean(text), smoothly);
    });
  }

  /** The lists come before the menu: what they have told of the part still holds. */
  override reset(): void {
    super.reset();
    if (this.state.upgradeContext === upgradeContexts.PART_CANT_AFFORD) {
      this.buySlotButton.overrideActivity(true);
    }
  }

  /** The first attribute's meter ends up lowest. */
  showAttributes(category: GamePartCategory, attributes: Attributes): void {
    const { controller, subtitle } = this;
    this.costCounter.show(smoothly);
    Object.entries(attributes).forEach(([name, value], i) => {
      const best = controller.dataProvider.getGamePartCategoryAttributeMax(
        category,
        name as keyof Attributes,
      );
      // The category's highest value stands for a full meter: 30 against a best of 40 fills 0.75
      // of it, and a best of 0 gives 0 instead of a division by zero. The delays fall with the
      // place: 0.9, 0.6 and 0.3 for the first three.
      const meter = new PartsProgressIndicator({
        renderRegion: controller.renderRegionLeft,
        text: name,
        color: METER_COLORS[name],
        fontSize: 8,
        height: 15,
        startClosed: true,
        animationDurationIn: 3,
        progress: best ? value / best : 0,
        progressTimeRemapDelay: 0.9 - 0.3 * i,
      });
      this.add(meter, subtitle);
      this.attributeMeters.push(meter);
      meter.show(smoothly);
    });
  }

  hideAttributes(): void {
    // splice(0) empties the list at once, so meters shown while the old ones are still closing are
    // not mixed up with them. Removal and disposal wait for the hide callback, since a meter must
    // stay in the menu until it has closed.
    for (const meter of this.attributeMeters.splice(0)) {
      meter.hide(() => {
        this.remove(meter);
        meter.dispose();
      });
    }
    this.costCounter.hide(smoothly);
  }

  private applyContext(context: UpgradeContext): void {
    const { buySlotButton: button } = this;
    const { PART_BUY, PART_CANT_AFFORD, PART_INSTALL, PART_INSTALLED } = upgradeContexts;
    switch (context) {
      case PART_BUY:
        button.show(smoothly);
        button.setText('BUY AND INSTALL');
        break;
      case PART_CANT_AFFORD:
        button.show(smoothly);
        button.setText('NOT ENOUGH CREDITS', true);
        button.overrideActivity(true);
        break;
      case PART_INSTALL:
        // Removes a tint such as the one for racing, which setColor leaves on the shared button.
        button.resetColor();
        button.show(smoothly);
        button.setText('INSTALL NOW');
        break;
      case PART_INSTALLED:
        this.offerRace();
        break;
      default:
        // A text that was about to change would bring the button back.
        button.hide(() => {
          // The context may have changed while the button was hiding. CATEGORIES and CATEGORY are
          // 0 and 1, below PART_BUY at 2, so this test relies on the numeric order of
          // upgradeContexts.
          if (this.state.upgradeContext < PART_BUY) button.hide();
        });
    }
  }

  /** Says that the part is installed, and then leads to where it can be tried. */
  private offerRace(): void {
    const { buySlotButton: button, controller } = this;
    // Wraps a step that runs later, so that it does nothing if the context is no longer
    // PART_INSTALLED by then.
    const ifStillInstalled = (next: () => void) => () => {
      if (this.state.upgradeContext === upgradeContexts.PART_INSTALLED) next();
    };
    const offer = ifStillInstalled(() => {
      // The click handler changes along with the offer; until then the button keeps its former
      // one. Within this class onSelect is assigned nowhere else.
      button.onSelect = () => {
        button.resetColor();
        controller.navigation.go('game');
        controller.analytics.report('challenge: upgrade: <category>: content: action');
      };
      button.setText(
        'RACE',
        false,
        ifStillInstalled(() => button.setColor(RACE_COLORS)),
      );
    });
    button.show();
    button.overrideActivity(true);
    // It says so already when the user has left before the offer came.
    if (button.currentText === INSTALLED) offer();
    else button.setText(INSTALLED, true, offer);
    button.releaseOverrideActivity();
  }
}

/**
 * Merges with the class of the same name, so that the type checker knows the signal methods which
 * the constructor adds at run time.
 */
export interface CarUpgrades extends SignalApi<State> {}
