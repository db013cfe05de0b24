/*
 * Paints a room in three greys: the floor reaches the lowest shade of the walls at distance 40, so
 * no edge shows where they meet.
 */
import { Light } from '../light/Light';
import { smooth } from '../math';
import type { Painter } from './place';

/** A bright, empty room without corners. */
export function createPlain(): Painter {
  const low = new Light(0.5, 0.52, 0.54);
  const high = new Light(0.8, 0.82, 0.84);
  const floor = new Light(0.34, 0.35, 0.365);
  return {
    look: (_x, y, _z, light) => light.copy(low).mix(high, smooth(0, 0.7, y)),
    paintGround: (x, z, light) => light.copy(floor).mix(low, smooth(3, 40, Math.hypot(x, z))),
  };
}
