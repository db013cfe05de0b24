import type { Light } from '../light/Light';
import type { LookUp } from '../scenery/SkyMirror';
import type { PlaceSource } from '../tracing/Place';
import { createEighties } from './eighties';
import { createFlame } from './flame';
import { createPlain } from './plain';
import { createSea } from './sea';
import { createSpace } from './space';
import { createStorm } from './storm';

/** Draws a simple place: what is far away by its direction, and the ground by the point on it. */
export interface Painter {
  look: LookUp;
  /** `texel` is how long a texel is on the ground. */
  paintGround(x: number, z: number, light: Light, texel: number): void;
}

const painters = {
  basic: createPlain,
  storm: createStorm,
  sea: createSea,
  eighties: createEighties,
  space: createSpace,
  flame: createFlame,
} satisfies Record<string, () => Painter>;
export type BackdropName = keyof typeof painters;

/** The ground ends here. */
const HORIZON = 600;

export const backdropPlace: PlaceSource<BackdropName> = {
  module: import.meta.url,
  create(name) {
    const { look, paintGround } = painters[name]();
    return {
      trace({ x, y, z, dx, dy, dz, texel }, light) {
        const away = dy < 0 ? -y / dy : Infinity;
        if (away < HORIZON) paintGround(x + dx * away, z + dz * away, light, ((away * texel) / -dy) * 0.6);
        else look(dx, Math.max(dy, 0), dz, light);
      },
    };
  },
};
