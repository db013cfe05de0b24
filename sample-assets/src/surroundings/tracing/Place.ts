import type { Light } from '../light/Light';

/** A line of sight. The direction has length 1. */
export interface Ray {
  x: number;
  y: number;
  z: number;
  dx: number;
  dy: number;
  dz: number;
  /** How wide a texel is at a distance of 1. */
  texel: number;
}

/** What can be seen around the car, in metres: its front points to -x, y is up, and its wheels stand on y = 0. */
export interface Place {
  trace(ray: Ray, light: Light): void;
  /** Whether there are edges at an elevation, in degrees, that need several rays a texel. Otherwise everywhere. */
  isDetailed?(elevation: number): boolean;
  /** How much the ground mirrors, from 0 to 1. */
  getFloorGloss?(x: number, z: number): number;
}

/** A place that every thread can make for itself. Its module exports nothing else that names a module. */
export interface PlaceSource<Input = undefined> {
  /** `import.meta.url` */
  module: string;
  create(input: Input): Place;
}

/** Names a place and what it is made of, for another thread. */
export interface PlaceOrder {
  module: string;
  input: unknown;
}

export const orderPlace = <Input>({ module }: PlaceSource<Input>, input: Input): PlaceOrder => ({
  module,
  input,
});
