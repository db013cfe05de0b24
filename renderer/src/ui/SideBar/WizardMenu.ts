/*
 * Gives a wizard its rows: a label, a progress bar, back and next, and two buttons that lead away.
 * A press calls the subclass's `move`, which changes the step in the store; the subclass listens
 * there and answers with `showStep`, which opens the list and brings label, bar and buttons up to
 * date. `reset` works out which of the controls can be had from the current section, the step and
 * the user's garage.
 */
import type { ListName } from '../../controllers/navigation/NavDescriptor';
import { smoothly } from '../../util/smoothly';
import type { SlotButtonOptions } from '../meshes/SlotButton';
import { HorizontalSlotButtonBar } from './common/HorizontalSlotButtonBar';
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { PageBreak, type PageBreakOptions } from './common/PageBreak';
import { ProgressBar } from './common/ProgressBar';
import { SlotButton } from './common/SlotButton';
import { MenuBaseTitled } from './MenuBaseTitled';
import { SlotButton as SlotButtonMesh } from './meshes/SlotButton';
import { SlotButtonCallOut } from './meshes/SlotButtonCallOut';
import type { MenuParams } from './types';

interface WizardOptions extends MenuParams {
  title: string;
  steps: readonly WizardStep[];
  /** Where the steps are, and where another car is chosen for them. */
  section: string;
  carSection: string;
  /** Between the lower buttons, unless the screen is a phone's. */
  gap: number;
  buttonWeight: string;
  /** Of the small texts. */
  label: { color: number; fontSize: number };
  rule: PageBreakOptions;
}

export interface WizardStep {
  label: string;
  /** The list to choose from. */
  grid: ListName;
}

const PHONE_GAP = 2;
const BUTTON_HEIGHT = 39;

/** Leads through several lists, one choice after the other. The store keeps the step. */
export abstract class WizardMenu extends MenuBaseTitled {
  readonly subLabel: InstructionLabelSmall;
  readonly progressBar: ProgressBar;
  readonly horizontalButtons: HorizontalSlotButtonBar;
  readonly buttonBack: SlotButtonMesh;
  readonly buttonNext: SlotButtonMesh | SlotButtonCallOut;
  readonly buttonChangeCar: SlotButton;
  readonly buttonsArray: (SlotButtonMesh | SlotButtonCallOut)[];
  protected readonly stepCount: number;
  private readonly steps: readonly WizardStep[];
  private readonly section: string;
  private readonly carSection: string;

  constructor({
    steps,
    section,
    carSection,
    gap: wideGap,
    buttonWeight,
    label,
    rule,
    ...params
  }: WizardOptions) {
    // Stands after the spread, so 10 wins over a height that comes in with the params.
    super({ ...params, pageBreakHeight: 10 });
    const { controller, margin } = params;
    const { mobile, navigation } = controller;
    this.steps = steps;
    this.stepCount = steps.length;
    this.section = section;
    this.carSection = carSection;
    const gap = mobile ? PHONE_GAP : wideGap;
    const look = (text: string): SlotButtonOptions => ({
      controller,
      text,
      size: mobile ? 8 : 11,
      offsetIconY: 4,
      paddingX: 30,
      paddingY: mobile ? 12 : 15,
    });
    const arrow = { weight: 'semibold', iconScale: 0.5 };
    // The height includes both margins and the gap. With a gap of 10 and a lower margin of 18,
    // CHANGE CAR is 39 + 10 + 10 + 0 = 59 high and CUSTOMIZER 39 + 10 + 0 + 18 = 67; with the
    // phone's gap of 2, CHANGE CAR is 43.
    const row = (text: string, marginTop: number, marginBottom: number) =>
      new SlotButton({
        ...look(text),
        weight: buttonWeight,
        height: BUTTON_HEIGHT + gap + marginTop + marginBottom,
        marginTop,
        marginBottom,
      });

    // Blank until `reset` or `showStep` supplies the words.
    this.subLabel = new InstructionLabelSmall({ ...label, text: ' ', defaultText: ' ' });
    this.progressBar = new ProgressBar({ numBars: steps.length, thickness: 5, height: 30 });
    this.buttonBack = new SlotButtonMesh({
      ...look('BACK'),
      ...arrow,
      iconSpriteName: 'icon-arrow-left.png',
    });
    this.buttonNext = new SlotButtonCallOut({
      ...look('NEXT'),
      ...arrow,
      iconSpriteName: 'icon-arrow-right.png',
      iconRightSide: true,
    });
    this.horizontalButtons = new HorizontalSlotButtonBar({
      height: 50,
      buttonsArray: [this.buttonBack, this.buttonNext],
    });
    this.buttonChangeCar = row('CHANGE CAR', gap, 0);
    const customizer = row('CUSTOMIZER', 0, margin.y);
    // The buttons that `reset` shows or hides one by one; back and next are in it although they
    // also belong to the bar.
    this.buttonsArray = [this.buttonBack, this.buttonNext, this.buttonChangeCar, customizer];

    // `rule` is spread last, so a subclass can replace any of these: `Rezezi` sets `heightMin` and
    // keeps the width and thickness given here.
    this.add(new PageBreak({ scaleWidthFactor: 0.25, thickness: 1, ...rule }));
    this.add(this.subLabel);
    this.add(this.progressBar);
    this.add(this.horizontalButtons);
    this.add(new PageBreak({ thickness: 0 }));
    // The step is read when the button is pressed, not when the menu is built. At step 0 the press
    // does nothing, so the number cannot fall below 0.
    this.buttonBack.onSelect = () => this.press(() => this.step > 0 && this.move(-1));
    // There is no upper limit here: from the last of three steps it moves to 3, and the subclass
    // decides what finishing means.
    this.buttonNext.onSelect = () => this.press(() => this.move(1));
    // These two stand inside the bar and do not pass through `addButton`, so their hit areas are
    // added here.
    for (const { hitArea } of [this.buttonBack, this.buttonNext]) this.interactiveHitTester.add(hitArea);
    this.addButton('buttonChangeCar', this.buttonChangeCar, () =>
      this.press(() => navigation.go(carSection, smoothly)),
    );
    this.addButton('buttonCustomizer', customizer, () =>
      this.press(() => controller.gifMaker.goBackToCustomizer()),
    );
  }

  /** While its section is open, the menu follows the store's step. */
  abstract enable(): void;
  abstract disable(): void;

  protected abstract get step(): number;
  protected abstract move(by: 1 | -1): void;

  override reset(): void {
    super.reset();
    const { navigation, dataProvider } = this.controller;
    // The same menu also stands beside the choice of cars; all the controls in the loop below are
    // then put away, and the label says what to do.
    const isChoosingCar = navigation.getCurrentSectionName() === this.carSection;
    const isWizard = !isChoosingCar;
    // A user without an id, or with a single car, has nothing to change to; two cars are enough.
    const hasOtherCars =
      Boolean(dataProvider.getCurrentUser().id) && dataProvider.getCarsInGarage().length > 1;
    for (const item of [this.progressBar, this.horizontalButtons, ...this.buttonsArray]) {
      // Back needs a step above 0 and CHANGE CAR needs another car; the remaining controls have no
      // condition of their own.
      const isPossible =
        item === this.buttonBack ? this.step > 0 : item !== this.buttonChangeCar || hasOtherCars;
      item.animationValue.changeState(isWizard && isPossible, smoothly);
    }
    if (isChoosingCar) this.subLabel.changeText('Choose a car');
    // The step's list may have to wait for its surroundings.
    else this.tellStep(this.step, true);
  }

  /** Opens a step's list, and shows how far the user has come. */
  protected showStep(step: number, { grid }: WizardStep, instant = false): void {
    const { navigation, grid: lists } = this.controller;
    const animated = instant ? undefined : smoothly;
    // Written before going there, so the section already names this step's list when it opens.
    navigation.getSection(this.section).grid = grid;
    // The list is brought in by the callback, not together with the call to `go`.
    navigation.go(this.section, () => lists.showByName(grid, smoothly));
    this.tellStep(step, instant);
    // There is nothing before step 0. `reset` applies the same rule when the menu is shown again.
    if (step === 0) this.buttonBack.hide(animated);
    else this.buttonBack.show(animated);
  }

  private tellStep(step: number, instant: boolean): void {
    const entry = this.steps[step];
    // A finished wizard can hold a step past the end, such as 3 of 3; label and bar then keep what
    // they showed.
    if (!entry) return;
    this.subLabel.changeText(entry.label, instant);
    this.progressBar.setStep(step, instant);
    // Of three steps, 0 and 1 say NEXT, and 2 says DONE.
    this.buttonNext.setText(step === this.stepCount - 1 ? 'DONE' : 'NEXT');
  }

  /** Surroundings that are on their way would replace those of the section that the user has gone to. */
  private press(action: () => void): void {
    // A press while something loads is dropped and not made up for later.
    if (!this.controller.preloading) action();
  }
}
