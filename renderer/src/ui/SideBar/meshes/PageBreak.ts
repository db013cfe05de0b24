/*
 * Draws a horizontal rule whose length comes from `width`; setWidth stores the new value before
 * calling animationUpdate, because fullLength reads that field.
 */
import { Rule, type RuleOptions } from './Rule';

export interface PageBreakMeshOptions extends RuleOptions {
  scaleWidthFactor?: number;
}

/** A line from left to right. */
export class PageBreak extends Rule {
  width = 100;

  constructor({ scaleWidthFactor = 1, ...options }: PageBreakMeshOptions = {}) {
    super(options, 'x', scaleWidthFactor);
  }

  setWidth(width: number): void {
    this.width = width;
    this.animationUpdate();
  }

  protected override get fullLength(): number {
    return this.width;
  }
}
