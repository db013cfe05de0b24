import { Rule, type RuleOptions } from './Rule';

export interface SeperatorMeshOptions extends RuleOptions {
  scaleHeightFactor?: number;
}

/** A line from top to bottom, between neighbours in a row. */
export class HorizontalSeperator extends Rule {
  height = 100;

  constructor({ scaleHeightFactor = 1, ...options }: SeperatorMeshOptions = {}) {
    super(options, 'y', scaleHeightFactor);
  }

  setHeight(height: number): void {
    this.height = height;
    this.animationUpdate();
  }

  protected override get fullLength(): number {
    return this.height;
  }
}
