import { GsapValue } from '../../ui/controllers/GsapValue';
import { smoothly } from '../../util/smoothly';
import { Control } from './Control';

/** A control that acts when it is tapped: it pops in and back, farther than a finger that rests on it pushes. */
export class PushButton extends Control {
  private readonly pop = new GsapValue({
    durationIn: 0.05,
    durationOut: 0.15,
    easeIn: 'easeOutExpo',
    easeOut: 'easeOutBack',
    onUpdate: () => this.showPress(),
  });

  override onSelect(): void {
    this.pop.show(() => this.pop.hide(smoothly));
  }

  protected override getTravel(): number {
    return 0.3 * this.press.value + 0.7 * this.pop.value;
  }
}
