/*
 * Makes a gear wheel from an extruded toothed disc with a hole and a turned hub on its front. Both
 * belong to one solid, and the phase turns them about the wheel's own z axis, so the axis noted
 * for that solid still holds.
 */
import { addExtrusion } from './extruded';
import { multiply, place } from './placement';
import type { Solid } from './Solid';
import { addLathe } from './turned';

const TEETH_PER_RADIUS = 62;

/** A gear wheel with its hub; `phase` turns it, in teeth. */
export function addCog(solid: Solid, [radius, width, phase = 0]: [number, number, number?]): void {
  const teeth = Math.round(radius * TEETH_PER_RADIUS);
  const hub = Math.max(0.1, radius * 0.45);
  // A radius of 0.5 gives 31 teeth, so a phase of 0.5 turns the wheel by about 5.8 degrees.
  const turned = solid.at(multiply(solid.matrix, place({ turn: [0, 0, (phase * 360) / teeth] })));
  const gear = { teeth, root: radius - 0.035, tip: radius + 0.028, top: 0.22, foot: 0.56 };
  addExtrusion(turned, [{ gear }, { circle: [0, 0, 0.06] }], { depth: width, bevel: 0.01, edge: 0.006 });
  // A lathe turns about y; the quarter turn about x lays that along z. The hub starts 0.01 inside
  // the disc, so no gap shows.
  addLathe(
    turned.at(multiply(turned.matrix, place({ turn: [90, 0, 0] }))),
    [
      [hub, width - 0.01],
      [hub, width + 0.02, 0.008],
      [0.07, width + 0.02],
    ],
    {},
  );
}
