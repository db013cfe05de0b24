/*
 * The opponent's bar: a ProgressIndicator in its own colour that Stage can size.
 */
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { colors } from '../../ui/colors';
import { LENGTH, ProgressIndicator, THICKNESS } from './ProgressIndicator';

export class ProgressIndicatorOpponent extends ProgressIndicator {
  constructor({ renderRegion }: { renderRegion: InteractiveRenderRegion }) {
    super(renderRegion, colors.blueWin);
  }

  /**
   * Length and thickness are the scale itself, so a scale of 0.5 gives 162.5 by 1.5.
   */
  setHomeScale(scale: number): void {
    this.scale.set(LENGTH * scale, THICKNESS * scale, 1);
  }
}
