import data from './data/varied-cars.json';
import type { CarRecipe, PaintChoice, SceneRecipe } from './recipes';

/** Parts that belong together. */
interface Build {
  name: string;
  /** The edition that such a car is saved as. */
  model: string;
  /** Too busy for drawings on its flanks: takes stripes and numbers only. */
  isPlain?: boolean;
  parts: Record<string, string>;
}
/** A paint with the wheels and decals that suit it. */
interface Look extends PaintChoice {
  wheels: string;
  decals: (PaintChoice & { picture: string })[];
  /** Surroundings in which it drowns. */
  avoid?: string[];
}
/** The flattering sides of a car in a surrounding. */
interface Scene {
  views: [number, number, number, number][];
  speed?: number;
  spin?: number;
}

const scenes = data.scenes as unknown as Record<string, Scene>;
const builds = data.builds as Build[];
const looks = data.looks as Look[];
const plates: Record<number, string> = data.plates;
const places = Object.keys(scenes);

export const VARIED_COUNT = 89;
/** The first ones belong to the community, and are shown large, too. */
export const carNames = data.names;
const FRAME: [number, number, number, number] = [0.07, 0.17, 0.93, 0.87];

const isOnFlanks = (picture: string) => picture.startsWith('comboA');

/** Tables are walked with steps of their own, so that neighbours in a list differ in everything. */
const chooseLook = (i: number) => looks[(i * 7) % looks.length]!;
export const chooseBuild = (i: number): Build =>
  builds[(i * 5 + Math.floor(i / places.length)) % builds.length]!;

function createCar(i: number): CarRecipe {
  const { decals, avoid, ...look } = chooseLook(i);
  const { parts, isPlain } = chooseBuild(i);
  const decal = decals[(Math.floor(i / looks.length) + i) % (decals.length || 1)];
  return {
    ...look,
    parts,
    decal: decal && !(isPlain && isOnFlanks(decal.picture)) ? decal : undefined,
    plate: plates[i],
  };
}

/** One of many cars; it does not stand where the one before it stood. */
export function createVariedCar(i: number, placeBefore: string): SceneRecipe {
  const { avoid = [] } = chooseLook(i);
  const step = i % 2 ? 1 : places.length - 1;
  let place = i % places.length;
  while (avoid.includes(places[place]!) || places[place] === placeBefore)
    place = (place + step) % places.length;
  const surrounding = places[place]!;
  const { views, ...motion } = scenes[surrounding]!;
  const round = Math.floor(i / places.length);
  return {
    file: `images/carthumbnails/${i}.jpg`,
    size: i < carNames.length ? [1200, 650] : [600, 325],
    quality: 88,
    surrounding,
    cars: [createCar(i)],
    camera: { view: views[(round + place) % views.length]!, frame: FRAME },
    ...motion,
  };
}
