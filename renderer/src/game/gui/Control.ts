import { MultiB3d, type MultiB3dLayer } from '../../contraptions/MultiB3d';
import type { ButtonOwner, HitArea } from '../../ui/controllers/button-protocol';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { createHitArea } from '../../ui/meshes/createHitArea';
import { smoothly } from '../../util/smoothly';
import type { ControlHooks } from '../types';
import type { InstrumentOptions } from './layers';

interface ControlSettings {
  layers: Record<string, MultiB3dLayer>;
  /** Where it can be touched, in its own units; it is found there even when it does not show. */
  touchArea: { width: number; height: number; x?: number; y?: number };
  /** The share of its size that a press takes away. */
  depth: number;
  /** Its press stands still while the race is paused. */
  pausesWithRace?: boolean;
}

/** How much of their opacity its shapes lose under a finger. */
const DIMMING = 0.4;

/**
 * Something to touch on the dashboard. It shrinks and dims under the finger; the dashboard and the race tell it what
 * to do.
 */
export abstract class Control extends MultiB3d implements ControlHooks, ButtonOwner {
  readonly hitArea: HitArea;
  protected readonly press: GsapValue;
  private readonly depth: number;
  private homeScale = 1;

  constructor(options: InstrumentOptions, { layers, touchArea, depth, pausesWithRace }: ControlSettings) {
    super({ ...options, layers });
    this.depth = depth;
    this.press = new GsapValue({
      durationIn: 0.15,
      durationOut: 0.15,
      easeIn: 'easeOutExpo',
      easeOut: 'easeInOutQuint',
      deterministic: pausesWithRace,
      onUpdate: () => this.showPress(),
    });
    const { width, height, x = 0, y = 0 } = touchArea;
    this.hitArea = createHitArea(this, width, height);
    this.hitArea.position.set(x, y, 0);
    this.add(this.hitArea);
  }

  /** Its size while no finger is on it. */
  setHomeScale(scale: number): void {
    this.homeScale = scale;
    this.showPress();
  }

  onDown(): void {
    this.press.show(smoothly);
  }

  onUp(): void {
    this.press.hide(smoothly);
  }

  onSelect(): void {}

  onOver(): void {}

  onOut(): void {}

  /** How far it is pushed in, from 0 to 1. */
  protected getTravel(): number {
    return this.press.value;
  }

  protected showPress(): void {
    const scale = this.homeScale * (1 - this.depth * this.getTravel());
    this.scale.set(scale, scale, 1);
    this.fade(DIMMING * this.press.value);
  }
}
