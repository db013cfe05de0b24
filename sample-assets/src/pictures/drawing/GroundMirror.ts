import type { Color } from '../reading/Color';
import type { CarMesh } from '../scene/assemble-cars';
import type { MeshSet } from '../scene/MeshSet';
import { blur, type Grid, sampleGrid } from './blur';
import type { CarShading } from './CarShading';
import { drawMeshes, NOTHING, projectMeshes } from './Rasterizer';
import type { Ray } from './Ray';
import { TriangleNumbers } from './TriangleNumbers';

/** How strongly the ground mirrors the cars. */
const POLISH: Record<string, number> = {
  tarmac: 0.75,
  city: 0.7,
  night12: 0.85,
  garage: 0.55,
  gameRaceTrack: 0.4,
  rezezi1: 0.4,
};
/** Heights in metres up to which the mirror is sharp, and up to which it is seen at all. */
const SHARP_HEIGHT = 0.13;
const SOFT_HEIGHT = 0.6;

/** The cars upside down in the ground, at half size. */
export class GroundMirror {
  private readonly polish: number;
  private readonly picture?: Grid;
  /** The colour found last, and how much of the ground it covers. */
  private readonly found = [0, 0, 0, 0];

  constructor(
    surrounding: string,
    [width, height]: [number, number],
    cars: MeshSet<CarMesh>,
    solid: MeshSet<CarMesh>['meshes'],
    ray: Ray,
    shading: CarShading,
  ) {
    this.polish = solid.length ? (POLISH[surrounding] ?? 0) : 0;
    if (this.polish) this.picture = drawMirrored([width, height], cars, solid, ray, shading);
  }

  /** Looks up a place of the picture, and returns how much of it is covered. */
  find(x: number, y: number): number {
    if (!this.picture) return 0;
    sampleGrid(this.picture, x / 2 - 0.5, y / 2 - 0.5, this.found);
    return this.found[3]!;
  }

  /** Lays what was found over the ground; `slope` is that of the ray, -1 straight down. */
  addTo(color: Color, slope: number): void {
    const [red, green, blue, covered] = this.found as [number, number, number, number];
    const strength = this.polish * (0.08 + 0.92 * (1 + slope) ** 4);
    const rest = 1 - strength * covered;
    color[0] = color[0] * rest + red * strength;
    color[1] = color[1] * rest + green * strength;
    color[2] = color[2] * rest + blue * strength;
  }
}

function drawMirrored(
  [pictureWidth, pictureHeight]: [number, number],
  cars: MeshSet<CarMesh>,
  solid: MeshSet<CarMesh>['meshes'],
  ray: Ray,
  shading: CarShading,
): Grid {
  const { camera } = ray;
  const half = { ...camera, scale: camera.scale / 2, x: camera.x / 2, y: camera.y / 2 };
  const width = Math.ceil(pictureWidth / 2);
  const height = Math.ceil(pictureHeight / 2);
  const seen = new Uint32Array(width * height).fill(NOTHING);
  drawMeshes(
    half,
    cars.index,
    projectMeshes(half, cars, solid, true),
    { fine: 1, width, top: 0, bottom: height, depth: new Float32Array(width * height), seen },
    { isDoubleSided: ({ look }) => look.kind === 'flat' },
  );
  const numbers = new TriangleNumbers(solid);
  const createGrid = (): Grid => ({ width, height, channels: 4, data: new Float32Array(width * height * 4) });
  const near = createGrid();
  const far = createGrid();
  const color: Color = [0, 0, 0];
  // Seen from below the ground, the car stands as its mirror image hangs.
  ray.eyeY = -ray.eyeY;
  for (let row = 0, i = 0; row < height; row++)
    for (let column = 0; column < width; column++, i++) {
      const number = seen[i]!;
      if (number === NOTHING) continue;
      ray.aim(column * 2 + 1, row * 2 + 1);
      ray.dy = -ray.dy;
      shading.shade(numbers.getMesh(number), numbers.getTriangle(number), color);
      const heightAbove = Math.max(0, ray.y);
      const sharp = Math.exp(-heightAbove / SHARP_HEIGHT);
      const soft = Math.exp(-heightAbove / SOFT_HEIGHT) - sharp;
      for (let c = 0; c < 4; c++) {
        const value = c < 3 ? Math.min(1, color[c]!) : 1;
        near.data[i * 4 + c] = value * sharp;
        far.data[i * 4 + c] = value * soft;
      }
    }
  ray.eyeY = -ray.eyeY;
  const mirrored = blur(near, height / 500, height / 200);
  const { data } = blur(far, height / 110, height / 32);
  for (let i = 0; i < data.length; i++) mirrored.data[i]! += data[i]!;
  return mirrored;
}
