import composedData from './data/composed.json';
import { createVariedCar, VARIED_COUNT } from './varied-cars';

/** A finish of the paint library, perhaps in a colour of its own. */
export interface PaintChoice {
  paint: string;
  color?: string;
}

export interface CarRecipe extends Partial<PaintChoice> {
  /** Gives paint and parts where nothing else is said. */
  edition?: string;
  /** Designs by category, where they are not the usual ones. */
  parts?: Record<string, string>;
  /** Finish of the wheels. */
  wheels?: string;
  decal?: PaintChoice & { picture: string };
  plate?: string;
  /** Where the front wheels point, in degrees. */
  steer?: number;
  /** On the ground, in metres and degrees. */
  place?: [x: number, z: number, turn?: number];
}

/** Either looks at a car from around it, or from one place at another. */
export type CameraRecipe = {
  /** The part of the picture that the cars fill, in shares: the rest is room for texts. Without it `fov` counts. */
  frame?: [left: number, top: number, right: number, bottom: number];
  fov?: number;
} & (
  | {
      /** 0 degrees looks at the front, 90 at the side with z > 0, 180 at the back. */
      view: [angle: number, eyeHeight: number, distance: number, targetHeight: number];
      centre?: [x: number, z: number];
    }
  | { from: [number, number, number]; at: [number, number, number] }
);

export interface Grade {
  dark?: number;
  grey?: number;
  /** Soft dark ovals under texts, in shares of the picture. */
  shades?: [x: number, y: number, halfWidth: number, halfHeight: number, strength: number][];
}

interface RecipeBase {
  file: string;
  size: [width: number, height: number];
  /** Of the JPEG file. */
  quality?: number;
  surrounding: string;
  grade?: Grade;
}
export interface SceneRecipe extends RecipeBase {
  cars?: CarRecipe[];
  camera: CameraRecipe;
  /** Metres and degrees that the road and the wheels move while the picture is taken. */
  speed?: number;
  spin?: number;
}
/** The surrounding as a small planet, seen from above; `radius` in heights of the picture. */
export interface PlanetRecipe extends RecipeBase {
  planet: { radius: number; turn: number };
}
export type PictureRecipe = SceneRecipe | PlanetRecipe;

export const composed = composedData as unknown as PictureRecipe[];

/** Cars of all kinds, in all surroundings. */
export const varied: SceneRecipe[] = [];
for (let i = 0; i < VARIED_COUNT; i++)
  varied.push(createVariedCar(i, (varied.at(-1) ?? composed.at(-1))!.surrounding));
