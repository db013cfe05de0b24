/*
 * Smears wheels along their turn, in a grid that the solid meshes have already filled. Each marked
 * place is carried back to a point on its car, turned about an axle in sixteen steps and projected
 * again; the mean of the colours found there replaces its own.
 */
import { body } from '../../car/design';
import type { CarInPicture } from '../scene/assemble-cars';
import { type LightGrid, WHEEL } from './LightGrid';
import type { Ray } from './Ray';

const DEGREE = Math.PI / 180;
const STEPS = 16;
const { front, rear } = body.axles;

/** Mixes each place of a wheel with those that pass by it while the wheel turns by `spin` degrees. */
export function blurWheels(
  { width, height, color, depth, mark }: LightGrid,
  cars: CarInPicture[],
  spin: number,
  ray: Ray,
): void {
  // Colours are read from this copy, or places already blurred would be blurred again.
  const still = color.slice();
  const { right, up, ahead, x: centreX, y: centreY, scale } = ray.camera;
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      const place = row * width + column;
      const car = mark[place]! - WHEEL;
      if (car < 0) continue;
      const { standpoint } = cars[car]!;
      ray.aim((column + 0.5) / 2, (row + 0.5) / 2);
      ray.go(1 / depth[place]!);
      const carX = standpoint.toCarX(ray.x, ray.z);
      const carZ = standpoint.toCarZ(ray.x, ray.z);
      const axle = carX < (front.x + rear.x) / 2 ? front : rear;
      const along = carX - axle.x;
      const above = ray.y - axle.y;
      const sum = [0, 0, 0];
      let count = 0;
      for (let i = 0; i < STEPS; i++) {
        // With a spin of 32 the steps run from -15 to 15 degrees, 2 apart: the middles of sixteen
        // equal parts.
        const angle = ((i + 0.5) / STEPS - 0.5) * spin * DEGREE;
        const turnedX = axle.x + along * Math.cos(angle) - above * Math.sin(angle);
        const x = turnedX * standpoint.cos + carZ * standpoint.sin + standpoint.x - ray.eyeX;
        const y = axle.y + along * Math.sin(angle) + above * Math.cos(angle) - ray.eyeY;
        const z = carZ * standpoint.cos - turnedX * standpoint.sin + standpoint.z - ray.eyeZ;
        // Doubled, as the grid has two places across a pixel.
        const factor = (2 * scale) / (x * ahead[0] + y * ahead[1] + z * ahead[2]);
        const toX = Math.floor(centreX * 2 + (x * right[0] + y * right[1] + z * right[2]) * factor);
        const toY = Math.floor(centreY * 2 - (x * up[0] + y * up[1] + z * up[2]) * factor);
        const from = toY * width + toX;
        // Places with another mark, such as another car's wheels, mustn't bleed into this one.
        if (toX < 0 || toY < 0 || toX >= width || toY >= height || mark[from] !== mark[place]) continue;
        for (let c = 0; c < 3; c++) sum[c]! += still[from * 3 + c]!;
        count++;
      }
      // No step has an angle of 0, so even the place itself may go uncounted; with no readings its
      // colour stays.
      for (let c = 0; c < 3 && count; c++) color[place * 3 + c] = sum[c]! / count;
    }
}
