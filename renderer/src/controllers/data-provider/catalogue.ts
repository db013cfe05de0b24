/*
 * Lists what the app offers to choose from: part categories, places, film clips, decals and car
 * models. It is all built once, when the module loads, so a URL parameter such as
 * `showAllCategories` counts only if it is there by then.
 */
import { hasUrlParameter } from '../../util/url-parameters';
import type { DecalCustomData } from '../car/DecalDecorator';

/**
 * Counts from 1: `numbered('rezezi', 3)` gives `rezezi1`, `rezezi2` and `rezezi3`.
 */
const numbered = (name: string, count: number) => Array.from({ length: count }, (_, i) => `${name}${i + 1}`);

/** Part categories in the order in which the app shows them. */
export const categoryNames = [
  'decals',
  'badges-back',
  'body',
  'body-kits',
  'colors',
  'exhausts',
  'foglights-lower',
  'front-splitters',
  'grilles-lower',
  'grilles-upper',
  'hood',
  'mirrors',
  'rocker-panels',
  'side-splitters',
  'side-scoops',
  'rocker-winglets',
  'spoilers',
  'wheels',
  'license-plates',
  'tail-lamps-upper',
  ...(hasUrlParameter('showAllCategories') ? ['bumper-rear', 'rear-valance', 'foglights-upper'] : []),
];

export const environmentNames = ['tarmac', 'mountain', 'desert', 'basic', ...numbered('rezezi', 14)];
export const environmentNamesGif = ['storm', 'sea', 'eighties', 'space', 'flame', 'cats', 'food'];
export const rezeziEnvironments = numbered('rezezi', 10);
export const movieClipNames = ['hood', 'headlamps', 'text'];
export const extraNames = ['environments'];

const DECAL_FILES = [
  ...['comboA2', 'comboA3', 'comboA5', 'comboA7', 'comboA9', 'comboA10', 'comboA11', 'comboA12', 'comboA13'],
  ...['comboA14', 'comboA15', 'comboA16', 'comboB1', 'comboB2', 'comboB3', 'comboB4', 'comboB5', 'comboB6'],
  ...[
    'comboB8',
    'comboB12',
    'comboC1',
    'comboA19-6320000',
    'comboA20-6320000',
    'comboB14-6320000',
    'comboC2',
  ],
  'comboA21',
];

/** The file's letter says from where its decal is projected onto the car. */
const projectorOf = (file: string) => (file.includes('A') ? 2 : file.includes('B') ? 0 : 1);

/**
 * The first entry, with no texture and projector -1, shifts the files by one: `comboA2` is at
 * index 1 with projector 2. `comboB1` gets 0 and `comboC1` gets 1.
 */
export const decals: { customData: DecalCustomData }[] = [
  { customData: { texture: '', projector: -1 } },
  ...DECAL_FILES.map((file) => ({
    customData: { texture: `decals/${file}.png`, projector: projectorOf(file) },
  })),
];

/**
 * The picture's path is relative; `getCarModels` puts the address of the assets before it.
 */
export const carModels = ['vimbra', 'duxel', 'pelso'].map((slug) => ({
  name: slug.toUpperCase(),
  picture: `mobile/car-select-${slug}.jpg`,
}));
