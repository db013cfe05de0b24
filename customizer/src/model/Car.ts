import type { CarImages, CarPart, CarRecord } from '@talvino/renderer/car-types';
import { FIRST_ENVIRONMENT } from '@talvino/renderer/environments/names';
import { copyData, emptyMap } from '../util/copyData';
import { readText } from '../util/readText';
import { builtInParts } from './builtInParts';
import { CarData } from './CarData';
import {
  getDefaultCarImage,
  getImageURLFromNotificationCarData,
  getImageURLsFromCarData,
} from './car-pictures';
import { Environment } from './Environment';
import { copyParts, Parts } from './Parts';
import { describePaint, type NamedPaint } from './paint-names';
import type { PartRef, SavedCar, UserRecord } from './records';

export const carDefaults = {
  id: '' as const,
  uri: '',
  user: '',
  name: '',
  model: '',
  licensePlate: '',
  public: true,
  copyable: true,
  shares: 0,
  state: '',
  background: '',
  tireMarks: '',
  customCount: 0,
  wins: 0,
  losses: 0,
  imageID: '',
  captureImageID: '',
  url: '',
  environment: { slug: FIRST_ENVIRONMENT },
};
const NO_IMAGES: CarImages = { small: null, medium: null, large: null };

/** Parts that are nothing but a colour. */
const PAINTED = ['colors', 'decal-colors'];

/** A server writes null for what a record lacks. */
const withoutNulls = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));

/** The map of parts by category inside a record, whose parts may be text, a map or a car's own set of parts. */
function readParts(parts: SavedCar['parts']): Record<string, CarPart> {
  const record = (parts instanceof Parts ? parts.current : readText(parts)) ?? {};
  const map = 'current' in record && record.current ? record.current : record;
  const copy = emptyMap<CarPart>();
  for (const [key, part] of Object.entries(map)) {
    if (typeof part !== 'object' || !part) continue;
    // A list names each part's category in the part, a map in its key.
    const category = Array.isArray(map) ? part.category : key;
    if (category) copy[category] = { ...part, category };
  }
  return copy;
}

/** Fills in from the catalogue what a saved part leaves out. */
export function rehydrateParts(parts: Record<string, CarPart>, edition: string): void {
  for (const [category, part] of Object.entries(parts)) {
    const ref = part as PartRef;
    ref._id ??= CarData.getDefaultPartIdByCategory(category, edition);
    const known = ref._id ? CarData.partsByID[ref._id] : undefined;
    if (!known) continue;
    const customData = part.customData || structuredClone(known.customData);
    Object.assign(part, known, { customData });
  }
}

/** The saved form of a car's parts: ids and parameters. */
export function dehydrateParts(parts: Record<string, CarPart>): Record<string, PartRef> {
  const saved: Record<string, PartRef> = {};
  for (const [category, { _id, customData }] of Object.entries(parts)) {
    const data = typeof customData === 'string' ? withoutOriginal(customData) : customData;
    saved[category] = { ...(_id && { _id }), ...(data && { customData: data }) };
  }
  return saved;
}

/** Older parameters carry the text that they came from. */
function withoutOriginal(text: string): string {
  const record = readText(text);
  if (!record || !('originalString' in record)) return text;
  const { originalString, ...rest } = record;
  return JSON.stringify(rest);
}

const isRetired = ({ customData }: CarPart) =>
  typeof customData === 'string' && (readText(customData) as { retired?: boolean } | undefined)?.retired;

/** One car: whose it is, what it is made of and where it stands. */
export class Car implements CarRecord {
  id: number | '' = '';
  uri = '';
  user: UserRecord | string = '';
  name = '';
  model = '';
  public = true;
  copyable = true;
  shares = 0;
  imageID?: number | string;
  captureImageID?: number | string;
  /** When it was saved last, as the server writes it. */
  dateAdded?: string;
  url?: string;
  parts: Parts = new Parts(undefined, undefined, false);
  environment = new Environment({ slug: FIRST_ENVIRONMENT });
  images: CarImages = NO_IMAGES;
  captureImages: CarImages = NO_IMAGES;
  defaultCarImage = '';

  constructor(record: SavedCar = {}) {
    this.init(record);
  }

  get decals(): CarPart | undefined {
    return this.parts.current.decals;
  }

  /** Makes this the car of the record. */
  init({ licensePlate, parts, environment, images, captureImages, ...record }: SavedCar): void {
    copyData(this, carDefaults);
    copyData(this, withoutNulls(record));
    this.environment = new Environment({ ...carDefaults.environment, ...environment });
    // Cars that share their set of parts change together.
    if (parts instanceof Parts && parts.isComplete) this.parts = parts;
    else this.build(readParts(parts));
    this.defaultCarImage = getDefaultCarImage(this.model);
    // Pictures may be newer than the versions that the server has told of.
    this.images = images ?? getImageURLsFromCarData(this, 'car');
    this.captureImages = captureImages ?? getImageURLsFromCarData(this, 'capture');
  }

  /** Where the picture of a car lies of which only news tells. */
  getImageURLFromNotificationCarData(car: SavedCar): string {
    return getImageURLFromNotificationCarData(car);
  }

  protected build(parts: Record<string, CarPart>): void {
    if (!this.model || !CarData.loaded) {
      this.parts = new Parts(parts, undefined, false);
      return;
    }
    for (const part of builtInParts) parts[part.category] ??= structuredClone(part);
    rehydrateParts(parts, this.model);
    for (const category of PAINTED) {
      const part = parts[category];
      const paint: NamedPaint = readText(part?.customData) ?? {};
      const named = describePaint(paint);
      // The user's paint is stored without a part of the catalogue: the default one lends it no name.
      if (part && named.name) Object.assign(part, named);
    }
    for (const [category, part] of Object.entries(parts)) {
      if (isRetired(part)) {
        console.log('retiring', category);
        delete parts[category];
      } else {
        part.customData = readText(part.customData) ?? {};
      }
    }
    const defaults = CarData.vehicles[this.model]?.defaults ?? {};
    this.parts = new Parts(parts, copyParts(defaults));
  }
}
