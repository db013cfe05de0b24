/*
 * Joins the tables of parts, decals, editions and environments into the one record that the app
 * loads. Each edition becomes a vehicle, and every part fits all of them but is the default only
 * where an edition comes with it. Records refer to one another by ids made from slugs, so both
 * ends of a reference have to be built by the same functions.
 */
import { builtInParts } from '@talvino/customizer/model/builtInParts';
import type { AllData } from '@talvino/customizer/model/CarData';
import type { PartRecord } from '@talvino/customizer/model/Part';
import { decals, projectorOf } from './decals';
import {
  bodyKits,
  colors,
  type Edition,
  editions,
  environments,
  type PartCategoryRow,
  partTable,
} from './part-table';

const categoryId = (slug: string) => `category-${slug}`;
const vehicleId = (slug: string) => `vehicle-${slug}`;
const partId = (category: string, design: string) => `part-${category}-${design}`;
const everyEdition = editions.map(({ slug }) => vehicleId(slug));

/** The group of the car's scene tree that holds a category's pieces. */
export const meshGroupOf = (category: string): string =>
  category === 'license-plates' ? 'licensePlates' : category;
export const meshIdOf = (category: string, design: string): string => `${meshGroupOf(category)}/${design}`;

/**
 * An edition that names no part for a category gets the first choice, so the order of choices
 * matters and none may be empty.
 */
const comesWith = ({ parts }: Edition, { slug, choices }: PartCategoryRow) => parts[slug] ?? choices[0]![0];

/**
 * `more` is spread last and so overrides any of the values set here.
 */
function part(category: string, design: string, title: string, more: Partial<PartRecord>): PartRecord {
  return {
    _id: partId(category, design),
    __v: 0,
    slug: design,
    name: title,
    category: categoryId(category),
    customData: '',
    compatibleVehicles: everyEdition,
    defaultVehicles: [],
    associatedParts: [],
    content: { title },
    ...more,
  };
}

/**
 * A body kit also lists the parts of other categories that belong to it; a kit without an entry in
 * `bodyKits` lists none.
 */
const piecesOf = (row: PartCategoryRow): PartRecord[] =>
  row.choices.map(([design, title, type]) =>
    part(row.slug, design, title, {
      meshId: meshIdOf(row.slug, design),
      type,
      defaultVehicles: editions
        .filter((edition) => comesWith(edition, row) === design)
        .map(({ slug }) => vehicleId(slug)),
      associatedParts:
        row.slug === 'body-kits'
          ? Object.entries(bodyKits[design] ?? {}).map(([category, other]) => partId(category, other))
          : [],
    }),
  );

/** The paint of an edition's decals, until the user chooses one. */
function decalColor({ slug, decalColor: diffuse }: Edition): PartRecord[] {
  // Compared with undefined, so that a colour of 0 still gets its part.
  if (diffuse === undefined) return [];
  const usual = builtInParts.find(({ category }) => category === 'decal-colors')!;
  // Keeps the built-in paint's other settings and replaces just its two colours. The built-in
  // holds an object here, while the catalogue stores it as JSON text.
  const paint = { ...(usual.customData as object), diffuse, metalBaseColor: diffuse };
  return [
    part('decal-colors', slug, 'Decal Color', {
      customData: JSON.stringify(paint),
      defaultVehicles: [vehicleId(slug)],
    }),
  ];
}

/** Everything that a car can be made of, as the app reads it. */
export function createCatalogue(): AllData {
  // Categories that have no row in `partTable`. Their parts are added one group at a time below
  // and carry no `meshId`.
  const withoutPieces = [
    { slug: 'colors', name: 'Colors' },
    // The app lists decals by itself.
    { slug: 'decals', name: 'Decals', hidden: true as const },
    { slug: 'decal-colors', name: 'decal-colors', hidden: true as const },
  ];
  const noDecal = { texture: '', projector: -1 };
  return {
    categories: [...partTable, ...withoutPieces].map(({ slug, name, ...row }) => ({
      _id: categoryId(slug),
      slug,
      name,
      description: '',
      ...('hidden' in row && { hidden: true }),
    })),
    parts: [
      ...partTable.flatMap(piecesOf),
      ...colors.map(([slug, title]) =>
        part('colors', slug, title, {
          type: 'vosk',
          defaultVehicles: editions.filter(({ color }) => color === slug).map(({ slug }) => vehicleId(slug)),
        }),
      ),
      ...editions.flatMap(decalColor),
      part('decals', 'none', 'No Decal', {
        type: 'vosk',
        customData: JSON.stringify(noDecal),
        defaultVehicles: everyEdition,
      }),
      ...Object.entries(decals).map(([file, name]) =>
        part('decals', file, name, {
          type: 'concept',
          customData: JSON.stringify({ texture: `decals/${file}.png`, projector: projectorOf(file) }),
        }),
      ),
    ],
    vehicles: editions.map(({ slug, name, description }) => ({
      _id: vehicleId(slug),
      slug,
      name,
      content: { description },
      enviroment: 'tarmac',
    })),
    environments: environments.map(([slug, name]) => ({
      _id: `environment-${slug}`,
      slug,
      name,
      thumbnail: `thumbnail-${slug}.jpg`,
      dataPath: `environments/${slug}.json`,
    })),
  };
}
