import type { Vec3 } from '../geometry/vector';
import data from './upgrades.json';

/** Rounded over the radius; without one, as much as its solid says. */
export type Corner = [x: number, y: number, radius?: number];
export type Circle = [x: number, y: number, radius: number];

/** A closed line: its corners, or a shape by its name. */
export type Outline =
  | Corner[]
  | {
      circle?: Circle;
      steps?: number;
      /** The last one turns it, in degrees. */
      poly?: [corners: number, radius: number, rounding?: number, turn?: number];
      gear?: GearShape;
      /** A piece of a ring; angles in degrees. */
      sector?: [inner: number, outer: number, from: number, to: number, rounding?: number];
      /** What a belt round these circles encloses. */
      hull?: Circle[];
    };

export interface GearShape {
  teeth: number;
  root: number;
  tip: number;
  /** Shares of the pitch that a tooth takes at both radii. */
  top?: number;
  foot?: number;
  lean?: number;
}

/** The same hole several times round the origin. */
export interface HoleCircle {
  around: number;
  from?: number;
  hole: { circle: Circle; steps?: number } | Corner[];
}

export interface HelixShape {
  radius: number;
  height: number;
  turns: number;
  /** So many turns at each end lie flat. */
  flat?: number;
  steps?: number;
}

/** [radius, height, degrees] */
export type BladePoint = Vec3;

export interface Placement {
  at?: Vec3;
  /** Degrees, about x first. */
  turn?: Vec3;
  /** Factors; -1 mirrors. */
  size?: number | Vec3;
}

/** Solids in space; y points upwards, and a part is about 2 units high. */
export interface PartNode extends Placement {
  /** That of the node around it, unless it has its own. */
  material?: string;
  /** How many of them stand round the y axis, or at which degrees. */
  around?: number | number[];
  about?: 'z';
  copies?: Vec3[];
  parts?: PartNode[];
  /** Shared parts, by name. */
  use?: string;

  /** A profile of [radius, height], turned round the y axis. */
  lathe?: Corner[];
  /** The first outline is filled, the others are holes. */
  extrude?: Outline | (Outline | HoleCircle)[];
  /** Sizes of a block. */
  box?: Vec3;
  /** A path, whose corners are rounded over a fourth number. */
  tube?: number[][] | { helix: HelixShape };
  /** Rows of [height, scale] that `section` is carried through. */
  loft?: [height: number, scale: number][];
  blade?: { hub: BladePoint[]; tip: BladePoint[] };
  cog?: [radius: number, width: number, phase?: number];

  /** How far corners are rounded that do not say so themselves. */
  edge?: number;
  steps?: number;
  depth?: number;
  bevel?: number;
  /** Rolls an extrusion round a cylinder of this radius. */
  bend?: number;
  taper?: number;
  /** Extrusions that were made on a lathe. */
  turned?: boolean;
  round?: number;
  radius?: number | number[];
  smooth?: boolean;
  /** Makes a tube a pipe. */
  wall?: number;
  ribs?: [pitch: number, depth: number];
  flat?: number;
  section?: Outline;
  thick?: number;
}

export interface Print {
  text: string;
  /** Of its middle, in the surface's own coordinates. */
  at: [u: number, v: number];
  height: number;
  colour: string;
  turn?: number;
  /** Between letters, as a share of their size. */
  space?: number;
  /** Comes again after so much of u. */
  every?: number;
}

export interface MaterialDesign {
  like?: string;
  colour: string;
  metal?: number;
  rough?: number;
  /** How far highlights spread across the grooves of brushed metal. */
  grain?: number;
  /** Width of the threads of carbon. */
  weave?: number;
  /** Mirrored light of what is no metal. */
  shine?: number;
  glow?: number;
  /** Strength of the lines drawn round it. */
  line?: number;
  /** From where to where in v the metal was hot. */
  heat?: [from: number, to: number];
  prints?: Print[];
}

export interface View {
  /** Yaw, pitch and roll, in degrees. */
  from: [yaw: number, pitch: number, roll?: number];
  /** Below 1 the part stays smaller than its frame. */
  size?: number;
  /** Distance, in half diagonals of the part. */
  far?: number;
  /** Two points of the centre line. */
  axis?: [Vec3, Vec3];
}

export interface Studio {
  skies: number;
  /** How near the panels stand: flat faces then get a gradient. */
  near: number;
  ambient: { up: Vec3; level: Vec3; down: Vec3 };
  panels: { towards: Vec3; width: number; height: number; light: number; colour?: Vec3 }[];
  lines: { edge: Vec3; seam: number; crease: number };
}

export interface Frame {
  size: [width: number, height: number];
  /** Room for the part, in heights of the picture. */
  box: [width: number, height: number];
  middle: [x: number, y: number];
}

interface Part {
  series: unknown;
  camera: unknown;
  nodes: unknown;
  materials?: Record<string, unknown>;
}

interface Design {
  pictures: { passes: number; shadow: number; quality: number; full: Frame; thumbnail: Frame };
  backdrop: {
    colours: [place: number, colour: string][];
    glow: { reach: number; alpha: string };
    axis: { colour: string; width: number; dash: number[] };
  };
  studio: Studio;
  series: Record<string, string>;
  materials: Record<string, unknown>;
  pieces: Record<string, PartNode[]>;
  plain: MaterialDesign;
  notFound: Part;
  categories: Record<string, Part>;
}

export const design = data as unknown as Design;

/** A category of upgrades, or what stands in for a picture that is missing. */
export const findPart = (name: string): Part => design.categories[name] ?? design.notFound;

/** What a description says of one tier, from 1: of `by` its own value or the last one, and no nodes of other `tiers`. */
export function forTier<T>(value: unknown, tier: number): T {
  const read = (item: unknown): unknown => {
    if (Array.isArray(item)) return item.filter((entry) => isInTier(entry, tier)).map(read);
    if (item === null || typeof item !== 'object') return item;
    if ('by' in item) {
      const values = item.by as unknown[];
      return read(values[Math.min(tier, values.length) - 1]);
    }
    return Object.fromEntries(Object.entries(item).map(([key, entry]) => [key, read(entry)]));
  };
  return read(value) as T;
}

function isInTier(node: { tiers?: [from: number, to?: number] } | null, tier: number): boolean {
  if (!node?.tiers) return true;
  const [from, to = from] = node.tiers;
  return tier >= from && tier <= to;
}
