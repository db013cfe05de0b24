/** What one looks at from somewhere: a place on the picture for each vertex, and how near it is. */
export interface Sight {
  x: Float32Array;
  y: Float32Array;
  nearness: Float32Array;
}

export interface Picture {
  width: number;
  height: number;
  /** Of what is seen in each pixel. */
  nearness: Float32Array;
  triangles?: Int32Array;
}

const TOLERANCE = 1e-6;

/** Keeps the nearest triangle of all that cover a pixel's middle. */
export function rasterize(index: Uint32Array, { x, y, nearness }: Sight, picture: Picture): void {
  const { width, height, nearness: seen, triangles } = picture;
  for (let corner = 0; corner < index.length; corner += 3) {
    const a = index[corner]!;
    const b = index[corner + 1]!;
    const c = index[corner + 2]!;
    const ax = x[a]!;
    const ay = y[a]!;
    const bx = x[b]! - ax;
    const by = y[b]! - ay;
    const cx = x[c]! - ax;
    const cy = y[c]! - ay;
    const left = Math.max(0, Math.ceil(ax + Math.min(0, bx, cx) - 0.5));
    const right = Math.min(width - 1, Math.floor(ax + Math.max(0, bx, cx) - 0.5));
    const top = Math.max(0, Math.ceil(ay + Math.min(0, by, cy) - 0.5));
    const bottom = Math.min(height - 1, Math.floor(ay + Math.max(0, by, cy) - 0.5));
    if (left > right || top > bottom) continue;
    const area = bx * cy - by * cx;
    if (Math.abs(area) < 1e-9) continue;

    // The weights of b and c, and with them the nearness, change evenly from pixel to pixel.
    const stepB = cy / area;
    const stepC = -by / area;
    const nearnessA = nearness[a]!;
    const toB = nearness[b]! - nearnessA;
    const toC = nearness[c]! - nearnessA;
    const step = stepB * toB + stepC * toC;
    for (let row = top; row <= bottom; row++) {
      const dx = left + 0.5 - ax;
      const dy = row + 0.5 - ay;
      let weightB = (dx * cy - dy * cx) / area;
      let weightC = (dy * bx - dx * by) / area;
      let value = nearnessA + weightB * toB + weightC * toC;
      const end = row * width + right;
      for (let at = row * width + left; at <= end; at++) {
        const isInside = weightB >= -TOLERANCE && weightC >= -TOLERANCE && weightB + weightC <= 1 + TOLERANCE;
        if (isInside && value > seen[at]!) {
          seen[at] = value;
          if (triangles) triangles[at] = corner / 3;
        }
        weightB += stepB;
        weightC += stepC;
        value += step;
      }
    }
  }
}
