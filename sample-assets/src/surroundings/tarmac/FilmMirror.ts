/*
 * Samples the low sky once into a small picture, so that `read` costs a look-up in place of a full
 * sky with its noise. The constructor and `read` must keep the same mapping: columns go round the
 * compass, rows climb by equal factors of elevation.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { type LightPicture, readPicture } from '../light/LightPicture';
import { DEGREE } from '../math';
import type { LookUp } from '../scenery/SkyMirror';

const COLUMNS = 720;
const ROWS = 28;
/** Elevations in degrees; rows stand denser near the horizon. */
const LOWEST = 0.2;
const RATIO = 175;

/** A clear mirror of the low sky, for films of water. */
export class FilmMirror {
  private readonly picture: LightPicture;

  constructor(look: LookUp) {
    const data = new Float32Array(COLUMNS * ROWS * 3);
    const light = new Light();
    for (let row = 0; row < ROWS; row++)
      for (let column = 0; column < COLUMNS; column++) {
        // Row 0 lies at 0.2 degrees, row 27 at 0.2 * 175 = 35.
        const elevation = LOWEST * RATIO ** (row / (ROWS - 1)) * DEGREE;
        const angle = (column / COLUMNS - 0.5) * 2 * Math.PI;
        const flat = Math.cos(elevation);
        look(flat * Math.cos(angle), Math.sin(elevation), flat * Math.sin(angle), light);
        data.set([light.r, light.g, light.b], (row * COLUMNS + column) * 3);
      }
    this.picture = { width: COLUMNS, height: ROWS, data };
  }

  read(x: number, z: number, elevation: number, light: Light): void {
    const column = (Math.atan2(z, x) / (2 * Math.PI) + 0.5) * COLUMNS;
    // The inverse of the constructor's spacing. `elevation` is in degrees; beyond 0.2 to 35 the
    // end rows serve.
    const row = clamp(Math.log(elevation / LOWEST) / Math.log(RATIO)) * (ROWS - 1);
    readPicture(this.picture, column, row, light);
  }
}
