import { clamp } from '../../geometry/vector';
import { DEGREE } from '../math';
import type { Panorama } from './LightPicture';

/** Puts a panorama out of focus: every lamp becomes a small even disc of this radius in degrees. */
export function defocus({ width, height, top, bottom, data }: Panorama, radius: number): void {
  const degreesPerRow = (top - bottom) / height;
  const rows = radius / degreesPerRow;
  const reach = Math.ceil(rows);
  // A disc is a pile of lines; how wide each is, in rows.
  const lines = Array.from({ length: 2 * reach + 1 }, (_, i) => ({
    down: i - reach,
    half: Math.sqrt(Math.max(0, (rows + 0.35) ** 2 - (i - reach) ** 2)),
  })).filter(({ half }) => half > 0);
  const source = data.slice();
  // Sums from the left over three times the width, as lines run on round the picture.
  const sums = new Float64Array((width * 3 + 1) * 3);
  const sumUpTo = (column: number, c: number) => {
    const at = Math.floor(column);
    const between = column - at;
    return sums[at * 3 + c]! * (1 - between) + sums[(at + 1) * 3 + c]! * between;
  };
  const line = new Float64Array(width * 3);
  for (let row = 0; row < height; row++) {
    const elevation = (top - (row + 0.5) * degreesPerRow) * DEGREE;
    const stretch = degreesPerRow / (360 / width) / Math.max(0.2, Math.cos(elevation));
    let area = 0;
    line.fill(0);
    for (const { down, half } of lines) {
      const start = clamp(row + down, 0, height - 1) * width * 3;
      const reachAcross = half * stretch;
      area += 2 * reachAcross;
      for (let i = 0; i < width * 9; i++) sums[i + 3] = sums[i]! + source[start + (i % (width * 3))]!;
      for (let column = 0; column < width; column++) {
        const middle = column + width + 0.5;
        for (let c = 0; c < 3; c++)
          line[column * 3 + c]! += sumUpTo(middle + reachAcross, c) - sumUpTo(middle - reachAcross, c);
      }
    }
    for (let i = 0; i < width * 3; i++) data[row * width * 3 + i] = line[i]! / area;
  }
}
