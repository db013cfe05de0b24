/*
 * Leads through four choices for a short film, each with its own label and grid. The step number
 * lives in the user data: move changes it, and the listener set by enable answers by showing that
 * step. Past the last step, finish goes to the caption editor or the preview.
 */
import { CAPTION_SLOT, OWN_CAPTION } from '../../controllers/data-provider/captions';
import { smoothly } from '../../util/smoothly';
import type { MenuParams } from './types';
import { WizardMenu, type WizardStep } from './WizardMenu';

/**
 * The place in this list is the step number stored in the user data, so the order here is the
 * order of the wizard.
 */
const STEPS: (WizardStep & { alias: string })[] = [
  { label: 'Start with a background', alias: 'gif: 1: background', grid: 'movieClips0' },
  { label: 'Pick an opening angle', alias: 'gif: 2: opening angle', grid: 'movieClips1' },
  { label: 'Choose your close-up', alias: 'gif: 3: close up', grid: 'movieClips2' },
  { label: 'Add some words', alias: 'gif: 4: phrase', grid: 'movieClips3' },
];

/** Puts a short film of the car together. */
export class GifMaker extends WizardMenu {
  constructor(params: MenuParams) {
    super({
      ...params,
      title: 'GIF MACHINE',
      steps: STEPS,
      section: 'gifMaker',
      carSection: 'gifMakerCarSelect',
      gap: 8,
      buttonWeight: 'light',
      label: { color: 0x808080, fontSize: params.controller.mobile ? 8 : 14 },
      rule: { heightMin: 30, alignY: 0.66 },
    });
  }

  enable(): void {
    this.controller.userData.listenToGifMakerSectionId(this.onSectionIdChanged);
  }

  disable(): void {
    this.controller.userData.stopListeningToGifMakerSectionId(this.onSectionIdChanged);
  }

  /**
   * A field and not a method, so that enable and disable pass the same function and it keeps its
   * this.
   */
  readonly onSectionIdChanged = (step: number, instant?: boolean): void => {
    const { Renderer, movieMaker } = this.controller;
    // From here on the film is seen, which has its own surroundings.
    if (step === 1) Renderer.changeEnvironment(movieMaker.environment, true, () => this.apply(step, instant));
    else this.apply(step, instant);
  };

  protected get step(): number {
    return this.controller.userData.data.gifMakerSectionId;
  }

  /**
   * Changes the stored number and leaves the display to the listener.
   */
  protected move(by: 1 | -1): void {
    const next = this.step + by;
    if (next < this.stepCount) this.controller.userData.changeGifMakerSectionId(next);
    else this.finish();
  }

  private apply(step: number, instant?: boolean): void {
    // The user may have left while the surroundings were loading.
    if (step !== this.step) return;
    const { userData, grid, movieMaker, analytics } = this.controller;
    const entry = STEPS[step]!;
    this.showStep(step, entry, instant);
    analytics.report(entry.alias);
    if (step > 0) return;
    // Step 0 starts the caption afresh, and its slot takes the first clip of the caption grid if
    // there is one.
    userData.changeGifMakerCaption(OWN_CAPTION);
    const [own] = grid.getDataMovieClips3();
    if (own?.clip) movieMaker.setClipAt(CAPTION_SLOT, own.clip);
  }

  /** A caption of one's own is written before the film is seen. */
  private finish(): void {
    const { movieMaker, navigation } = this.controller;
    // An empty slot gives undefined here and so leads to the preview.
    const isOwn = movieMaker.clips[CAPTION_SLOT]?.editMassiveText;
    navigation.go(isOwn ? 'massiveTextEditor' : 'moviePreview', smoothly);
  }
}
