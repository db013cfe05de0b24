/*
 * Says how each material of a car is to be drawn. A fixed table covers the materials that are the
 * same on every car; createLooks lays over it the two that depend on the car, its paint and its
 * wheels, whose finishes come from the paint library for the given surrounding. The kind of a look
 * tells which other fields it has. The result is keyed by material name, and a mesh finds its look
 * under the material it carries.
 */
import type { CompleteCar } from '../complete-car';
import { type Finish, getFinish, mixPaint } from '../paint-library';
import { type Color, readHex } from '../reading/Color';
import type { Surrounding } from '../reading/Surrounding';

/**
 * Taken from the surrounding's own cubes, so a look can name no cube that is missing there.
 */
type Cube = keyof Surrounding['cubes'];

/** How much more a surface mirrors at its rim than in its middle. */
export interface Fresnel {
  power: number;
  min: number;
}

/** Paint: an even ground and a metal one below a clear coat. */
export interface PaintLayer {
  even: Color;
  metal: Color;
  metalShare: number;
  coat: Color;
  fresnel: Fresnel;
}

/** Everything else: a colour that is lit evenly, and a mirror. */
export interface PlainLook {
  kind: 'plain';
  emissive?: Color;
  /**
   * The colour is a factor and may exceed 1, as the crystal's grey of 3 does.
   */
  base?: { cube: Cube; color: Color; isRefracting?: boolean };
  mirror: Cube;
  coat: Color;
  /** Without it, all of it is a mirror. */
  fresnel?: Fresnel;
  /** A picture laid over it. */
  picture?: 'tyre' | 'plate';
  isLamp?: boolean;
}

/**
 * A paint look has a second layer only if the car has a decal, and glass without a tint is the
 * clear one.
 */
export type Look =
  | PlainLook
  | { kind: 'flat'; color: Color }
  | { kind: 'paint'; layer: PaintLayer; decal?: PaintLayer }
  | { kind: 'glass'; tint?: Color };

const grey = (value: number): Color => [value, value, value];
const WHITE = grey(1);
const EVEN: Fresnel = { power: 1, min: 0 };
/**
 * Shared by tyres and black fabric, so a change here shows on both.
 */
const RUBBER: Fresnel = { power: 0.5, min: 0 };
export const GLASS: Fresnel = { power: 3.2, min: 0.16 };

/**
 * One object stands for all four tyres, as chrome does for two materials; changing it changes each
 * of them.
 */
const tyre: PlainLook = {
  kind: 'plain',
  base: { cube: 'diffuse', color: grey(0.1) },
  mirror: 'metalBase',
  coat: grey(0.4),
  fresnel: RUBBER,
  picture: 'tyre',
};
const chrome: PlainLook = { kind: 'plain', mirror: 'environment', coat: WHITE };

/** By material of the car's meshes, with the values that the app gives them. */
const looks: Record<string, Look> = {
  black: { kind: 'flat', color: grey(0) },
  plasticMatteBlack: {
    kind: 'plain',
    base: { cube: 'diffuse', color: grey(0.1) },
    mirror: 'metalBase',
    coat: grey(0.2),
    fresnel: EVEN,
  },
  laquerBlack: {
    kind: 'plain',
    base: { cube: 'diffuse', color: grey(0.05) },
    mirror: 'environment',
    coat: grey(0.5),
    fresnel: EVEN,
  },
  fabricBlack: {
    kind: 'plain',
    base: { cube: 'diffuse', color: grey(0.05) },
    mirror: 'metalBase',
    coat: grey(0.15),
    fresnel: RUBBER,
  },
  CarPaint: {
    kind: 'paint',
    layer: {
      even: readHex('#b01010'),
      metal: readHex('#c81410'),
      metalShare: 0.5,
      coat: WHITE,
      fresnel: { power: 3.5, min: 0.16 },
    },
  },
  Chrome: chrome,
  mirror: chrome,
  BrushedMetal: { kind: 'plain', mirror: 'metalBase', coat: [0.6, 0.61, 0.63] },
  light: { kind: 'plain', emissive: WHITE, mirror: 'environment', coat: grey(0.2), isLamp: true },
  crystalMaterial: {
    kind: 'plain',
    base: { cube: 'topCoat', color: grey(3), isRefracting: true },
    mirror: 'environment',
    coat: WHITE,
    fresnel: EVEN,
  },
  licensePlate: {
    kind: 'plain',
    base: { cube: 'diffuse', color: grey(0.9) },
    mirror: 'environment',
    coat: grey(1.3),
    fresnel: EVEN,
    picture: 'plate',
  },
  rubberTireFL: tyre,
  rubberTireFR: tyre,
  rubberTireBL: tyre,
  rubberTireBR: tyre,
  glassClear: { kind: 'glass' },
  glassWindow: { kind: 'glass', tint: readHex('#667788') },
  glassRed: { kind: 'glass', tint: readHex('#ff0000') },
  glassOrange: { kind: 'glass', tint: readHex('#ffaf00') },
};

/**
 * Fills the gaps of a finish: without a metal colour the metal ground takes the diffuse one, but
 * keeps its own reflectivity. The fallbacks apply to null and undefined only, so a mix, power or
 * minimum of 0 stays 0.
 */
const createLayer = (finish: Finish): PaintLayer => ({
  even: readHex(finish.diffuse, finish.cubemapDiffuseReflectivity),
  metal: readHex(finish.metalBaseColor ?? finish.diffuse, finish.metalBaseReflectivity),
  metalShare: finish.cubemapDiffuseMetalBaseMix ?? 0.5,
  coat: readHex(finish.topCoatFilterColor, finish.topCoatReflectivity),
  fresnel: { power: finish.fresnelPower ?? 1, min: finish.fresnelMin ?? 0 },
});

/** What the materials of one car look like in a surrounding. */
export function createLooks(
  { paint, color, decal, wheels }: CompleteCar,
  surrounding: string,
): Record<string, Look> {
  // Wheels have a finish of their own, of which only the top coat is used here: its cube, colour
  // and reflectivity.
  const metal = getFinish(wheels, surrounding);
  // The names are case-sensitive: carPaint follows the car's recipe, while CarPaint in the table
  // is a fixed red. The object is new for each car, but the looks from the table are shared
  // between cars.
  return {
    ...looks,
    carPaint: {
      kind: 'paint',
      layer: createLayer(mixPaint({ paint, color }, surrounding)),
      decal: decal && createLayer(mixPaint(decal, surrounding)),
    },
    wheels: {
      kind: 'plain',
      mirror: metal.topCoatEnvMap ?? 'metalBase',
      coat: readHex(metal.topCoatFilterColor, metal.topCoatReflectivity),
    },
  };
}
