/*
 * Leads through three lists, for an angle, a background and a caption. While enabled, it listens
 * to the step number in the store; `move` changes that number, and the listener opens the list
 * that belongs to it. A number without a list brings up the preview instead.
 */
import { OWN_CAPTION } from '../../controllers/data-provider/captions';
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import type { MenuParams } from './types';
import { WizardMenu, type WizardStep } from './WizardMenu';

/**
 * The index is the step number in the store, so the order here is the order of the wizard.
 */
const STEPS: WizardStep[] = [
  { label: 'Start with an angle', grid: 'rezeziAngles' },
  { label: 'Choose a background', grid: 'rezeziEnvironments' },
  { label: 'Add some words', grid: 'rezeziCaptions' },
];
/** Keeps the room of the introduction. */
const NO_INTRO = ' \n ';

/** Makes a picture of the car to be printed. */
export class Rezezi extends WizardMenu {
  readonly rezeziCopy = 'Bring your Talvino creation to life! Print it on a t-shirt and more on Rezezi.';
  readonly introText: InstructionLabelSmall;

  constructor(params: MenuParams) {
    const { mobile } = params.controller;
    const label = { color: mobile ? 0x808080 : 0x404040, fontSize: mobile ? 12 : 14 };
    super({
      ...params,
      title: 'MERCH',
      steps: STEPS,
      section: 'rezeziUI',
      carSection: 'rezeziCarSelect',
      gap: 10,
      buttonWeight: 'regular',
      label,
      rule: { heightMin: 7 },
    });
    this.introText = new InstructionLabelSmall({
      ...label,
      text: this.rezeziCopy,
      marginTop: 10,
      marginBottom: 10,
    });
    // The base constructor has already added its rows, so the place has to be given: directly
    // below the title.
    this.add(this.introText, this.title);
  }

  enable(): void {
    this.controller.userData.listenToRezeziSectionId(this.onSectionIdChanged);
  }

  disable(): void {
    this.controller.userData.stopListeningToRezeziSectionId(this.onSectionIdChanged);
  }

  /**
   * An arrow function held in a field, so that `enable` and `disable` pass the same function and
   * the listener can be taken off again.
   */
  readonly onSectionIdChanged = (step: number, instant?: boolean): void => {
    const { massiveText, rezezi, userData } = this.controller;
    const entry = STEPS[step];
    // Steps 0 to 2 have entries; 3, reached by going on from the last one, has none.
    if (!entry) {
      rezezi.preview();
      return;
    }
    // At the start the words of an earlier round are cleared and the caption goes back to the
    // user's own.
    if (step === 0) {
      massiveText.changeText();
      userData.changeRezeziCaption(OWN_CAPTION);
    }
    this.showStep(step, entry, instant);
    this.introText.changeText(step === 0 ? this.rezeziCopy : NO_INTRO);
  };

  protected get step(): number {
    return this.controller.userData.data.rezeziSectionId;
  }

  protected move(by: 1 | -1): void {
    const { userData, analytics, massiveText } = this.controller;
    const next = this.step + by;
    userData.changeRezeziSectionId(next);
    if (by < 0) return;
    if (next === 1) analytics.report('rezeziBackground');
    if (next === 2) analytics.report('rezeziPhrase');
    // From step 2, `next` is 3 and equals `stepCount`, so the code below runs when the wizard is
    // finished and puts the chosen caption on the picture.
    if (next < this.stepCount) return;
    const { rezeziCaption } = userData.data;
    massiveText.changeText(rezeziCaption);
    if (rezeziCaption === OWN_CAPTION) analytics.report('rezeziCustomPhrase');
  }
}
