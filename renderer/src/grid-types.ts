import type { CarPart } from './car-types';

/** One entry of a grid screen. The chosen one comes back to the select handler with its index. */
export interface CellData {
  /** Name of what draws the cell. */
  cellDecorator: 'category' | 'JitGeometry' | 'decal' | 'jpeg';
  labels?: string[];
  url?: string;
  name?: string;
  focusName?: string;
  selected?: boolean;
  selectable?: boolean;
  part?: CarPart;
  meshId?: string | null;
  decal?: CarPart;
  data?: { slug?: string; locked?: boolean };
  index?: number;
}

/** A dealer: four lines of text, then whether body, colour and wheels match. */
export interface DealerCell {
  labels: (string | boolean)[];
  url: string;
  phone?: string;
  data?: { latitude: number; longitude: number; phone: string; url?: string };
}
