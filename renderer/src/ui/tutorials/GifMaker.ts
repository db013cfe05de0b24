/*
 * Shows two gesture steps, first the grid and then the NEXT button, under one line of text that
 * stays for both. The line is added beside the switched steps, so this class itself has to ask it
 * for changes and place it on resize.
 */
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { AnimatedTextFadeSlideUp } from '../meshes/AnimatedTextFade';
import { GuiSwitcher } from '../meshes/GuiSwitcher';
import { GifMakerTapNext } from './common/GifMakerTapNext';
import { Interactions } from './common/Interactions';
import { GifMakerTapGrid } from './common/steps';

class Gestures extends Interactions {
  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, guiClasses: { zoom: GifMakerTapGrid, rotate: GifMakerTapNext } });
  }
}

const guiClasses = { interactions: Gestures };

/** How to choose the shots of a GIF. */
export class GifMaker extends GuiSwitcher<typeof guiClasses> {
  onComplete = (): void => {};
  private readonly line = new AnimatedTextFadeSlideUp({
    text: 'Edit the shots to create your gif',
    size: 16,
    weight: 'ExtraLightItalic',
    timeRemapDelay: 0.5,
    timeRemapDuration: 0.5,
  });

  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, guiClasses, detachedAnimation: true });
    this.getInteractions().onComplete = () => this.onComplete();
    this.add(this.line);
  }

  /**
   * The parent is asked first and its answer kept: inside the `||` it would be skipped whenever
   * the line has changed.
   */
  override changed(): boolean {
    const hasStepChanged = super.changed();
    return this.line.changed() || hasStepChanged;
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.line.position.set(width / 2, 0.4 * height, 0);
  }
}
