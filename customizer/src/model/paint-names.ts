import type { CarPart } from '@talvino/renderer/car-types';
import { CarData } from './CarData';

/** The parameters of a paint, with what it is called. */
export interface NamedPaint {
  paintName?: string;
  /** False once the user has mixed a colour of their own. */
  standardColor?: boolean;
}

/** What the part of a paint is called: a mixed colour has no name of its own. */
export const describePaint = ({ paintName, standardColor }: NamedPaint): Omit<CarPart, 'category'> =>
  standardColor === false
    ? { name: 'Custom Color', slug: 'custom-color', type: 'concept' }
    : { name: CarData.getColorNameBySlug(paintName ?? ''), slug: paintName, type: 'vosk' };
