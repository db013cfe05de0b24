import type { CarPart } from '@talvino/renderer/car-types';
import { copyData } from '../util/copyData';

/** A part as the catalogue file has it. */
export interface PartRecord {
  _id?: string;
  __v?: number;
  slug?: string;
  name?: string;
  /** The category's id, or its slug or record in records that the app builds. */
  category?: string | { slug: string };
  /** Path of its piece in the car's scene tree; a part without one carries only parameters. */
  meshId?: string | null;
  customData?: object | string;
  type?: string;
  compatibleVehicles?: string[];
  defaultVehicles?: string[];
  associatedParts?: string[];
  content?: { title?: string };
}

export class Part implements CarPart {
  _id?: string;
  slug?: string;
  name = '';
  category = '';
  color = '';
  customData: object | string = '';
  type = 'stock';
  meshId?: string | null;
  /** Ids of the editions that it fits, and of those that come with it. */
  compatibleVehicles: string[] = [];
  defaultVehicles: string[] = [];
  /** Ids of parts that must come with it. */
  associatedParts?: string[];
  content?: { title?: string };
  url = '';
  dateAdded = '';

  constructor({ __v, category = '', ...record }: PartRecord) {
    copyData(this, record);
    this.category = typeof category === 'string' ? category : category.slug;
  }
}
