import type { Ease } from '@talvino/eases';
import * as curves from '@talvino/eases';

const FAMILIES = [
  'Sine',
  'Quad',
  'Cubic',
  'Quart',
  'Quint',
  'Expo',
  'Circ',
  'Back',
  'Elastic',
  'Bounce',
] as const;
const DIRECTIONS = ['In', 'Out', 'InOut'] as const;
type Family = (typeof FAMILIES)[number];
type Direction = (typeof DIRECTIONS)[number];

/** `InOut` is spelt `IN_OUT` in the constants. */
type Constant<D extends Direction> = D extends 'InOut' ? 'IN_OUT' : Uppercase<D>;
export type EaseName = 'linear' | 'easeNone' | `ease${Direction}${Family}`;

const curveOf = (family: Family, direction: Direction) =>
  // biome-ignore lint/performance/noDynamicNamespaceImportAccess: widgets may ask for any curve
  curves[`${family.toLowerCase() as Lowercase<Family>}${direction}`];

const all = FAMILIES.flatMap((family) => DIRECTIONS.map((direction) => ({ family, direction })));

/** The curves under the names by which widgets ask for them, such as `QUART_OUT`. */
export const eases = {
  LINEAR: curves.linear,
  ...Object.fromEntries(
    all.map(({ family, direction }) => [
      `${family.toUpperCase()}_${direction === 'InOut' ? 'IN_OUT' : direction.toUpperCase()}`,
      curveOf(family, direction),
    ]),
  ),
} as { LINEAR: Ease } & { [D in Direction as `${Uppercase<Family>}_${Constant<D>}`]: Ease };

const byName = new Map<string, Ease>([
  ['linear', curves.linear],
  ['easeNone', curves.linear],
  ...all.map(({ family, direction }): [string, Ease] => [
    `ease${direction}${family}`,
    curveOf(family, direction),
  ]),
]);

/** A curve itself, or the one of that name; an unknown name gives none, and the move runs linearly. */
export const resolveEase = (ease: Ease | EaseName): Ease | undefined =>
  typeof ease === 'string' ? byName.get(ease) : ease;
