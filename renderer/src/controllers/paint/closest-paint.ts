import { Color } from 'three';

/** Variants of a paint or finish by the surroundings that they are made for. */
export type PaintLibrary = Record<string, Record<string, object>>;

export interface ClosestPaint {
  paint: object;
  name: string;
  environment: string;
  /** How far it is off. */
  score: number;
}

type Weights = Readonly<Record<string, number>>;

const FINISH: Weights = {
  cubemapDiffuseReflectivity: 1,
  metalBaseReflectivity: 1,
  topCoatReflectivity: 1,
  fresnelPower: 1,
  fresnelMin: 1,
};
/** How much each field counts, when a paint is looked for by its colour, by its finish, or when it is a metal. */
export const weights = {
  color: { diffuse: 8, ...FINISH },
  finish: FINISH,
  metal: { diffuse: 8, topCoatFilterColor: 4, topCoatReflectivity: 1 },
} satisfies Record<string, Weights>;

export const STANDARD_SCORE = 0.8;

const COLOR_LENGTH = 7;
const a = new Color();
const b = new Color();

function distance(known: unknown, wanted: unknown): number {
  if (typeof known === 'string' && known.length === COLOR_LENGTH) {
    a.set(known);
    b.set(wanted as string | number);
    return Math.hypot(a.r - b.r, a.g - b.g, a.b - b.b);
  }
  return Math.abs(Number(known) - Number(wanted));
}

export function findClosestMaterial(
  library: PaintLibrary,
  record: object,
  fields: Weights,
): ClosestPaint | undefined {
  const wanted = record as Record<string, unknown>;
  const names = Object.keys(fields);
  if (!names.every((name) => wanted[name] !== undefined)) return undefined;
  let closest: ClosestPaint | undefined;
  for (const [name, variants] of Object.entries(library)) {
    for (const [environment, paint] of Object.entries(variants)) {
      const known = paint as Record<string, unknown>;
      if (!names.every((field) => known[field] !== undefined)) continue;
      const score = names.reduce(
        (sum, field) => sum + fields[field]! * distance(known[field], wanted[field]),
        0,
      );
      if (!closest || score < closest.score) closest = { paint, name, environment, score };
    }
  }
  return closest;
}
