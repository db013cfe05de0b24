import type { CurvePoint } from '../geometry/curve';
import type { ProfilePoint } from '../geometry/edges';
import type { View } from '../geometry/field';
import type { ControlCage } from '../geometry/subdivision';
import type { Vec2, Vec3 } from '../geometry/vector';
import bodyData from './data/body.json';
import cageData from './data/cage.json';
import outlineData from './data/outlines.json';
import partData from './data/parts.json';
import wheelData from './data/wheels.json';

// The car's numbers. Metres, with the front at -x, y up and wheels on y = 0. All tables hold the half with z >= 0.

/** A closed line in a view. A symmetric one is given by its half with z >= 0. */
export interface Outline {
  view: View;
  points: CurvePoint[];
  symmetric?: boolean;
  /** Nothing below this height belongs to it. */
  above?: number;
}
/** An outline, the name of one that is used in several places, or a circle [x, y, radius] in side view. */
export type Curve = string | Outline | { circle: Vec3 };

/** Sizes along a line: [place from 0 to 1, size] or [place, size across, size up]. */
export type Scale = ([number, number] | [number, number, number])[];

interface RecipeBase {
  material: string;
  /** Most pieces stand on both sides of the car; "own" ones only where they are drawn, "right" ones at z < 0. */
  side?: 'own' | 'right';
  /** Made only for the finely or only for the coarsely made car. */
  only?: 'fine' | 'coarse';
  /** Edges sharper than this, in degrees, stay sharp. */
  angle?: number;
  step?: number;
}
/** A piece of the body's surface, moved along its normals. */
export interface PatchRecipe extends RecipeBase {
  make: 'patch';
  curve: Curve;
  without?: Curve;
  above?: number;
  offset?: number;
  edge?: ProfilePoint[];
  rimOnly?: boolean;
  flip?: boolean;
}
/** A section swept along a line that is drawn in a view and lies on the body. */
export interface LineRecipe extends RecipeBase {
  make: 'line';
  view: View;
  points: CurvePoint[];
  closed?: boolean;
  section: Vec2[];
  scale?: Scale;
}
/** A section [out, up] swept at the height `y`, along the body's horizontal contour at another height. */
export interface BeltRecipe extends RecipeBase {
  make: 'belt';
  contour: number;
  y: number;
  x: Vec2;
  section: Vec2[];
  scale?: Scale;
  rise?: Scale;
}
/** Honeycomb on the body, inside an outline in front view. */
export interface NetRecipe extends RecipeBase {
  make: 'net';
  curve: Curve;
  cell: number;
  stretch: number;
  width: number;
  depth: number;
  offset: number;
}
/** A skin raised off the body: rows [along, from, to, height] in side view. */
export interface BlisterRecipe extends RecipeBase {
  make: 'blister';
  rows: [number, number, number, number][];
  rowsAlong: number;
  rowsAcross: number;
  power: number;
}
/** Sections of a named shape across the car: [x, y, z, length, thickness, angle]. */
export interface BladeRecipe extends RecipeBase {
  make: 'blade';
  shape: string;
  stations: ([number, number, number, number, number] | [number, number, number, number, number, number])[];
}
/** An outline in a view, pushed along the third axis. */
export interface ExtrudeRecipe extends RecipeBase {
  make: 'extrude';
  view: 'side' | 'top' | 'front';
  points: CurvePoint[];
  depths: Vec2;
  bevel?: number;
}
export interface LatheRecipe extends RecipeBase {
  make: 'lathe';
  at: Vec3;
  profile: Vec2[];
  segments?: number;
  tilt?: number;
}
export interface TubeRecipe extends RecipeBase {
  make: 'tube';
  points: Vec3[];
  radius: number;
}
export interface LoftRecipe extends RecipeBase {
  make: 'loft';
  sections: Vec3[][];
}
export type Recipe =
  | PatchRecipe
  | LineRecipe
  | BeltRecipe
  | NetRecipe
  | BlisterRecipe
  | BladeRecipe
  | ExtrudeRecipe
  | LatheRecipe
  | TubeRecipe
  | LoftRecipe;

export interface PanelFeatures {
  /** Raised fields: from x to x, with the half width at both ends, and lengths over which they rise and fall. */
  domes?: { x: Vec2; halfWidth: Vec2; nose: number; tail: number; edge: number; height: number }[];
  /** Areas of another material, perhaps with a hole. */
  inserts?: { curve: Curve; material: string; offset?: number; hole?: { curve: Curve; depth: number } }[];
  /** Sunk fields in the panel's own material. */
  recesses?: { curve: Curve; depth: number }[];
  openings?: { curve: Curve; depth: number }[];
}
/** One thing to choose. */
export interface PartDesign extends PanelFeatures {
  /** The area of the body that it replaces. */
  region?: string;
  /** Where the panel is not painted. */
  material?: string;
  recipes?: Recipe[];
}

export interface Axle {
  x: number;
  y: number;
  /** Radius of the wheel arch. */
  arch: number;
  /** The tyre's middle. */
  track: number;
  width: number;
}
/** Into how many steps each face of the cage is cut: along the car, and across each strip of the top and the sides. */
export interface Density {
  level: number;
  along: number;
  top: number[];
  band: number[];
}
export interface BodyDesign {
  axles: { front: Axle; rear: Axle };
  tyreRadius: number;
  density: { body: Density; glass: Density; lining: Density; coarse: Density };
  /** In the order in which they are cut out, with the gap around them. */
  regions: [string, number][];
  edges: Record<'arch' | 'gap' | 'gapClosing' | 'gapLow', ProfilePoint[]> & { openingRoll: number };
  wheelWell: { lip: number; inner: number };
  glass: {
    inset: number;
    border: Record<'sideGlass' | 'windscreen' | 'rearGlass', number>;
    tuck: ProfilePoint[];
    pillar: Outline;
  };
  lining: { above: number; x: Vec2; inset: number };
  cowlInset: number;
  underbody: { points: CurvePoint[]; depths: Vec2 };
  sections: Record<string, Vec2[]>;
  plate: { x: number; y: number; width: number; height: number; thickness: number };
  /** The plane on the ground that carries the shadow. */
  shadow: { x: number; y: number; length: number; width: number };
  headlamp: Recipe[];
  interior: Recipe[];
  details: Recipe[];
  floor: Recipe[];
}

export interface WheelDesign {
  repeats: number;
  /** Steps of the grid round one of the repeats. */
  steps: number;
  hub: number;
  ring: number;
  /** Radius in which the spokes run into hub and ring. */
  fillet: number;
  /** [radius, height] of the face. */
  dish: Vec2[];
  /** Width and depth. */
  bevel: Vec2;
  depth: number;
  tolerance?: number;
  /** Lines of [radius, angle in degrees, half width]. */
  spokes: Vec3[][];
}
/** [radius, height]; some heights count from the dish, or from the wheel's back. */
export type RimPoint = [number, number] | [number, number, 'dish' | 'back'];
export interface WheelData {
  designs: Record<string, WheelDesign>;
  rim: {
    scale: number;
    outer: RimPoint[];
    barrel: RimPoint[];
    cap: Vec2[];
    nuts: { count: number; circle: number; radius: number; height: number };
    grid: { inner: number; outer: number; rings: number };
    segments: number;
  };
  /** [radius, distance from the side wall]. */
  tyre: { segments: number; profile: Vec2[] };
  brake: {
    back: number;
    disc: Vec2[];
    shield: Vec2[];
    caliper: { from: number; to: number; steps: number; inner: number; outer: number; height: number };
  };
}

/** `stations` quads along each strip of the top, then `columns` round each strip of the sides. */
export const cage = cageData as unknown as ControlCage & { stations: number; columns: number };
export const body = bodyData as unknown as BodyDesign;
export const wheels = wheelData as unknown as WheelData;
/** By category and name, like the catalogue. */
export const parts = partData as unknown as Record<string, Record<string, PartDesign>>;
export const outlines = outlineData as unknown as Record<string, Outline>;
