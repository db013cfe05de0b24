/*
 * Extends the nitro step with a small 2, a text object of its own because it differs in size from
 * the line it belongs to.
 */
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import { type StepOptions, TemplateGame } from './Template';

/** The gap between the letters is for the small 2 of the gas. */
const TEXT = 'Tap the N  O button';

export class GameNitro extends TemplateGame {
  private readonly two = new AnimatedTextFade({ text: '2', size: 9, weight: 'light' });

  constructor(options: StepOptions) {
    super(options, 'nitroTutorial', { text1: TEXT, text2: 'TO GET A QUICK BOOST' });
    this.add(this.two);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    // Read after the parent's resize, so the 2 follows the line's new place.
    const { position } = this.text1;
    this.two.position.set(position.x + 2, position.y + 5, 0);
  }
}
