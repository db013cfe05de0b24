import type { CarPart, CarParts } from '@talvino/renderer/car-types';
import { emptyMap } from '../util/copyData';
import { Events } from './Events';

export interface PartChange {
  from?: CarPart;
  to: CarPart;
  /** How many parts are not the edition's own. */
  count: number;
}

/** What a car is made of, one part for each category. */
export class Parts extends Events<{ change: PartChange }> implements CarParts {
  constructor(
    public current: Record<string, CarPart> = emptyMap(),
    readonly defaults: Record<string, CarPart> = emptyMap(),
    /** False while the catalogue has not filled in what the parts are. */
    readonly isComplete = true,
  ) {
    super();
  }

  set(part: CarPart): void {
    const from = this.current[part.category];
    this.current[part.category] = part;
    this.trigger('change', { from, to: part, count: this.customPartsCount() });
  }

  customPartsCount(): number {
    return Object.values(this.current).filter(
      ({ slug, category }) => slug && this.defaults[category]?.slug !== slug,
    ).length;
  }
}
