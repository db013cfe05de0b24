/*
 * Turns the raw catalogue into lookup tables that are read through one shared instance. The
 * categories come first because parts are sorted under them; the parts' parameters are parsed
 * before the vehicles and the order of the decals are made from those parts. The loaded flag and
 * the signal come last, so a listener finds the tables filled.
 */
import { Signal } from '@talvino/signal';
import { emptyMap } from '../util/copyData';
import { readText } from '../util/readText';
import { Part, type PartRecord } from './Part';
import { PartCategory, type PartCategoryRecord } from './PartCategory';
import { Vehicle, type VehicleRecord } from './Vehicle';

export interface EnvironmentRecord {
  _id: string;
  name: string;
  slug: string;
  thumbnail: string;
  dataPath?: string;
  hidden?: boolean;
}

/** The catalogue file. */
export interface AllData {
  categories: PartCategoryRecord[];
  parts: PartRecord[];
  vehicles: VehicleRecord[];
  environments: EnvironmentRecord[];
  notificationIntervalDuration?: number;
}

const CUSTOM_COLOR = 'Custom Color';
const FIRST_BODY_KIT = 'no-body-kit-in-particular';

/**
 * Of two items with one key the later stays; an item whose key is null, undefined or empty is left
 * out.
 */
const byKey = <T>(items: T[], key: (item: T) => string | null | undefined): Record<string, T> => {
  const map = emptyMap<T>();
  for (const item of items) {
    const name = key(item);
    if (name) map[name] = item;
  }
  return map;
};

const projectorOf = ({ customData }: Part) => (customData as { projector?: number }).projector ?? 0;

/** Everything that a car can be made of. */
class Catalogue {
  loaded = false;
  readonly loadSignal = new Signal();
  categories = emptyMap<PartCategory>();
  /** By category, in the order in which they are listed. */
  parts = emptyMap<Part[]>();
  vehicles = emptyMap<Vehicle>();
  environments: EnvironmentRecord[] = [];
  decals: Part[] = [];
  partsByID = emptyMap<Part>();
  partsByMesh = emptyMap<Part>();

  init({ categories, parts, vehicles, environments }: AllData): void {
    this.categories = byKey(
      categories.map((record) => new PartCategory(record)),
      ({ slug }) => slug,
    );
    this.parts = emptyMap();
    for (const category of Object.values(this.categories)) {
      // A record names its category by id, the part made from it by slug. A record whose id fits
      // no category ends up in none of the tables.
      this.parts[category.slug] = parts
        .filter((record) => record.category === category.id)
        .map((record) => new Part({ ...record, category: category.slug }));
    }
    // The sort is stable: with 1 for the named kit and 0 for the others, only that kit moves, to
    // the front.
    const isFirst = ({ slug }: Part) => Number(slug === FIRST_BODY_KIT);
    this.parts['body-kits']?.sort((a, b) => isFirst(b) - isFirst(a));

    const all = Object.values(this.parts).flat();
    for (const part of all) part.customData = readText(part.customData) ?? {};
    this.vehicles = byKey(
      vehicles.map((record) => new Vehicle(record, all)),
      ({ slug }) => slug,
    );
    this.environments = environments.map((record) => ({
      ...record,
      thumbnail: record.thumbnail.replace('thumbnail-', ''),
    }));
    // Sorts in place, so parts.decals takes this order too; a decal without a projector counts as
    // 0. The flat list was made earlier and keeps its order.
    this.decals = (this.parts.decals ?? []).sort((a, b) => projectorOf(a) - projectorOf(b));
    this.partsByID = byKey(all, ({ _id }) => _id);
    this.partsByMesh = byKey(all, ({ meshId }) => meshId);
    this.loaded = true;
    this.loadSignal.dispatch();
  }

  getColorNameBySlug(slug: string): string {
    if (slug === CUSTOM_COLOR) return slug;
    return this.parts.colors?.findLast((color) => color.slug === slug)?.name ?? '';
  }

  getPartByMeshId(meshId: string): Part | undefined {
    const part = this.partsByMesh[meshId];
    if (!part) console.warn('ERROR', meshId, 'NOT FOUND');
    return part;
  }

  getDefaultPartIdByCategory(category: string, edition: string): string | null {
    return this.vehicles[edition]?.defaults[category]?._id ?? null;
  }
}

export const CarData = new Catalogue();
