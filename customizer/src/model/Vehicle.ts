import { emptyMap } from '../util/copyData';
import type { Part } from './Part';

export interface VehicleRecord {
  _id: string;
  slug?: string;
  name?: string;
  content?: { description?: string };
  enviroment?: string;
  hidden?: boolean;
}

/** The edition of a user who has not chosen one. */
export const FIRST_EDITION = 'duxel';

/** An edition of the car, with the parts that fit it and those that it comes with. */
export class Vehicle {
  readonly id: string;
  readonly slug: string;
  readonly name: string;
  readonly description: string;
  readonly enviroment?: string;
  readonly hidden?: boolean;
  readonly parts = emptyMap<Part[]>();
  readonly defaults = emptyMap<Part>();

  constructor(record: VehicleRecord, parts: Part[]) {
    this.id = record._id;
    this.slug = record.slug ?? '';
    this.name = record.name ?? '';
    this.description = record.content?.description ?? '';
    this.enviroment = record.enviroment;
    this.hidden = record.hidden;
    for (const part of parts) {
      if (part.compatibleVehicles.includes(this.id)) {
        this.parts[part.category] ??= [];
        this.parts[part.category]!.push(part);
      }
      if (part.defaultVehicles.includes(this.id)) this.defaults[part.category] = part;
    }
  }
}
