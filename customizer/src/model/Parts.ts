import type { CarPart, CarParts } from '@talvino/renderer/car-types';
import { emptyMap } from '../util/copyData';
import { Events } from './Events';
import { Part } from './Part';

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
    const to = part instanceof Part ? ownCopy(part, from) : part;
    this.current[part.category] = to;
    this.trigger('change', { from, to, count: this.customPartsCount() });
  }

  /** The same parts for another car. */
  copy(): Parts {
    return new Parts(copyParts(this.current), this.defaults, this.isComplete);
  }

  customPartsCount(): number {
    return Object.values(this.current).filter(
      ({ slug, category }) => slug && this.defaults[category]?.slug !== slug,
    ).length;
  }
}

/** Paints and finishes are written into a car's parts: the catalogue's own records must not get them. */
function ownCopy(part: Part, present?: CarPart): CarPart {
  return present && part._id && part._id === present._id ? present : copyPart(part);
}

const copyPart = (part: CarPart): CarPart => structuredClone({ ...part });

/** Parts as a car's own, which may change. */
export function copyParts(parts: Record<string, CarPart>): Record<string, CarPart> {
  const copy = emptyMap<CarPart>();
  for (const [category, part] of Object.entries(parts)) copy[category] = copyPart(part);
  return copy;
}
