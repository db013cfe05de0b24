import { cross, normalize, scale, smoothStep, type Vec3 } from '../../geometry/vector';
import type { Studio } from '../design';
import type { PlacedPart } from './PlacedPart';
import { rasterize, type Sight } from './rasterize';
import type { Spot } from './Spot';

/** Spreads points evenly, however many there are in the end. */
export function halton(i: number, base: number): number {
  let share = 1;
  let value = 0;
  for (let rest = i; rest > 0; rest = Math.floor(rest / base)) {
    share /= base;
    value += share * (rest % base);
  }
  return value;
}

/** Two directions across a third. */
function sidesOf(ahead: Vec3, steepness: number, whenSteep: Vec3): [Vec3, Vec3] {
  const side = normalize(cross(Math.abs(ahead[1]) > steepness ? whenSteep : [0, 1, 0], ahead));
  return [side, cross(ahead, side)];
}

const dotOf = ([x, y, z]: Vec3, px: number, py: number, pz: number) => x * px + y * py + z * pz;

function addLight(sum: Vec3, light: Vec3, share: number): void {
  sum[0] += light[0] * share;
  sum[1] += light[1] * share;
  sum[2] += light[2] * share;
}

/** Light that comes from one direction, with what it reaches: the part's depth as seen from there. */
interface Ray {
  from: Vec3;
  sides: [Vec3, Vec3];
  light: Vec3;
  depth: Float32Array;
}

/** A rectangle of light that stands still before the camera. */
interface Panel {
  towards: Vec3;
  sides: [Vec3, Vec3];
  width: number;
  height: number;
  light: Vec3;
  /** How much of the half sphere it fills. */
  spread: number;
  ray: Ray;
  /** How much of it the spot sees. */
  free: number;
}

/** The golden angle: points on a spiral over a sphere lie evenly. */
const SPIRAL = 2.39996;
/** A little of the sky reaches every corner. */
const LEAST_SKY = 0.25;
const BRIGHTEST = 5;

/** The studio: panels of light, and a sky around them. Each pass looks at them from other directions. */
export class Lights {
  private readonly panels: Panel[];
  private readonly skies: Ray[];
  private readonly sight: Sight;
  private readonly scale: number;
  /** What is nearer than this to a shadow map's surface is the surface. */
  private readonly bias: number;
  private readonly near: number;
  /** What reaches the spot, and what it mirrors. */
  private readonly diffuse: Vec3 = [0, 0, 0];
  private readonly mirrored: Vec3 = [0, 0, 0];

  constructor(
    private readonly part: PlacedPart,
    private readonly studio: Studio,
    private readonly mapSize: number,
  ) {
    const createRay = (): Ray => ({
      from: [0, 0, 1],
      sides: [
        [1, 0, 0],
        [0, 1, 0],
      ],
      light: [0, 0, 0],
      depth: new Float32Array(mapSize * mapSize),
    });
    this.panels = studio.panels.map(({ towards, width, height, light, colour = [1, 1, 1] }) => {
      const ahead = normalize(towards);
      return {
        towards: ahead,
        sides: sidesOf(ahead, 0.95, [0, 0, -1]),
        width,
        height,
        light: scale(colour, light),
        spread: (4 * width * height) / (1 + width ** 2 + height ** 2),
        ray: createRay(),
        free: 0,
      };
    });
    this.skies = Array.from({ length: studio.skies }, createRay);
    this.sight = {
      x: new Float32Array(part.vertexCount),
      y: new Float32Array(part.vertexCount),
      nearness: new Float32Array(part.vertexCount),
    };
    this.scale = mapSize / 2 / part.reach / 1.03;
    this.bias = (part.reach * 2 * 1.8) / mapSize;
    this.near = studio.near / part.reach;
  }

  /** Takes new directions: another point of each panel, and the next ones of the sky. */
  aim(pass: number, passes: number): void {
    this.panels.forEach(({ towards, sides, width, height, light, spread, ray }, i) => {
      const across = (halton(pass + 1 + i * 7, 2) * 2 - 1) * width;
      const above = (halton(pass + 1 + i * 7, 3) * 2 - 1) * height;
      const from = towards.map((value, k) => value + sides[0][k]! * across + sides[1][k]! * above) as Vec3;
      this.cast(ray, normalize(from), scale(light, spread / Math.PI));
    });
    this.skies.forEach((ray, i) => {
      const place = pass + i * passes;
      const y = 1 - (2 * (place + 0.5)) / (this.skies.length * passes);
      const radius = Math.sqrt(1 - y * y);
      const from: Vec3 = [radius * Math.cos(place * SPIRAL), y, radius * Math.sin(place * SPIRAL)];
      this.cast(ray, from, scale(this.skyAt(y), 4 / this.skies.length));
    });
  }

  /** `noise` dissolves the steps of the sky's shadows into fine grain. */
  shine(spot: Spot, noise: { x: number; y: number }, target: Float32Array, at: number): void {
    const { part, bias, panels, skies } = this;
    // Shadows are looked up a little in front of the surface.
    const x = spot.x + spot.nx * bias;
    const y = spot.y + spot.ny * bias;
    const z = spot.z + spot.nz * bias + part.distance;
    const { diffuse } = this;
    diffuse.fill(0);
    for (const panel of panels) {
      const slope = dotOf(panel.ray.from, spot.nx, spot.ny, spot.nz);
      panel.free = slope < -0.25 ? 0 : this.readSoft(panel.ray, x, y, z);
      if (slope > 0) addLight(diffuse, panel.ray.light, slope * panel.free);
    }
    let open = 0;
    let seen = 0;
    for (const ray of skies) {
      const slope = dotOf(ray.from, spot.nx, spot.ny, spot.nz);
      if (slope <= 0) continue;
      open += slope;
      if (!this.readHard(ray, x, y, z, noise)) continue;
      seen += slope;
      addLight(diffuse, ray.light, slope);
    }
    this.mirror(spot, LEAST_SKY + (1 - LEAST_SKY) * (open > 0 ? seen / open : 1));
    target[at] = this.reflect(spot, spot.r, 0);
    target[at + 1] = this.reflect(spot, spot.g, 1);
    target[at + 2] = this.reflect(spot, spot.b, 2);
  }

  /** What comes back of one colour of the light. */
  private reflect({ material, metal, facing }: Spot, colour: number, k: 0 | 1 | 2): number {
    const { rough, shine, glow } = material;
    const body = (1 - metal) * 0.9 + metal * rough * 0.35;
    const straight = metal * colour + (1 - metal) * shine;
    const away = 1 - facing;
    const rim = (1 - straight) * away * away * away * away * away * (1 - rough * 0.8);
    return (
      colour * (this.diffuse[k] * body + glow) + Math.min(BRIGHTEST, this.mirrored[k]) * (straight + rim)
    );
  }

  private skyAt(height: number): Vec3 {
    const { up, level, down } = this.studio.ambient;
    const end = height > 0 ? up : down;
    const share = Math.min(1, Math.abs(height));
    return [
      level[0] + (end[0] - level[0]) * share,
      level[1] + (end[1] - level[1]) * share,
      level[2] + (end[2] - level[2]) * share,
    ];
  }

  private cast(ray: Ray, from: Vec3, light: Vec3): void {
    const { part, sight, mapSize, scale: zoom } = this;
    const { positions, index, distance } = part;
    Object.assign(ray, { from, light, sides: sidesOf(from, 0.9, [1, 0, 0]) });
    const [side, up] = ray.sides;
    for (let i = 0, k = 0; i < part.vertexCount; i++, k += 3) {
      const x = positions[k]!;
      const y = positions[k + 1]!;
      const z = positions[k + 2]! + distance;
      sight.x[i] = dotOf(side, x, y, z) * zoom + mapSize / 2;
      sight.y[i] = dotOf(up, x, y, z) * zoom + mapSize / 2;
      sight.nearness[i] = dotOf(from, x, y, z);
    }
    ray.depth.fill(-1e9);
    rasterize(index, sight, { width: mapSize, height: mapSize, nearness: ray.depth });
  }

  /** Blended between four texels: the shadows of panels show in mirrored light. */
  private readSoft({ from, sides, depth }: Ray, x: number, y: number, z: number): number {
    const { mapSize, scale: zoom } = this;
    const own = dotOf(from, x, y, z) + this.bias;
    const column = dotOf(sides[0], x, y, z) * zoom + mapSize / 2 - 0.5;
    const row = dotOf(sides[1], x, y, z) * zoom + mapSize / 2 - 0.5;
    const left = Math.floor(column);
    const top = Math.floor(row);
    const at = top * mapSize + left;
    const right = column - left;
    const low = row - top;
    const upper = (depth[at]! > own ? 0 : 1 - right) + (depth[at + 1]! > own ? 0 : right);
    const lower = (depth[at + mapSize]! > own ? 0 : 1 - right) + (depth[at + mapSize + 1]! > own ? 0 : right);
    return upper * (1 - low) + lower * low;
  }

  private readHard(
    { from, sides, depth }: Ray,
    x: number,
    y: number,
    z: number,
    noise: { x: number; y: number },
  ): boolean {
    const { mapSize, scale: zoom } = this;
    const column = Math.floor(dotOf(sides[0], x, y, z) * zoom + mapSize / 2 + noise.x);
    const row = Math.floor(dotOf(sides[1], x, y, z) * zoom + mapSize / 2 + noise.y);
    return !(depth[row * mapSize + column]! > dotOf(from, x, y, z) + this.bias);
  }

  /** What the surface mirrors. Grooves spread it across themselves. */
  private mirror(spot: Spot, clear: number): void {
    const { near, part, mirrored } = this;
    const { nx, ny, nz, eyeX, eyeY, eyeZ, grain } = spot;
    const edge = 0.03 + spot.material.rough * 0.7 + grain * 0.35;
    const taps = grain > 0 ? 5 : 1;
    mirrored.fill(0);
    for (let i = 0; i < taps; i++) {
      const lean = taps === 1 ? 0 : grain * (i - 2) * 0.5;
      let hx = nx + spot.acrossX * lean;
      let hy = ny + spot.acrossY * lean;
      let hz = nz + spot.acrossZ * lean;
      const length = Math.sqrt(hx * hx + hy * hy + hz * hz);
      hx /= length;
      hy /= length;
      hz /= length;
      const twice = 2 * (hx * eyeX + hy * eyeY + hz * eyeZ);
      // The panels stand close by: flat faces get a gradient.
      const x = hx * twice - eyeX + spot.x * near;
      const y = hy * twice - eyeY + spot.y * near;
      const z = hz * twice - eyeZ + (spot.z + part.distance) * near;
      for (const panel of this.panels) {
        const share = panel.free && panel.free * seePanel(panel, x, y, z, edge);
        if (share) addLight(mirrored, panel.light, share / taps);
      }
      addLight(mirrored, this.skyAt(y), clear / taps);
    }
  }
}

/** How much of a panel lies in a direction, when its edges are as soft as that. */
function seePanel(
  { towards, sides, width, height }: Panel,
  x: number,
  y: number,
  z: number,
  edge: number,
): number {
  const ahead = dotOf(towards, x, y, z);
  if (ahead < 0.05) return 0;
  const across = seeSide(sides[0], width, edge, ahead, x, y, z);
  return across && across * seeSide(sides[1], height, edge, ahead, x, y, z);
}

function seeSide(
  side: Vec3,
  size: number,
  edge: number,
  ahead: number,
  x: number,
  y: number,
  z: number,
): number {
  const place = Math.abs(dotOf(side, x, y, z)) / ahead;
  if (place > size + edge) return 0;
  const share = 1 - smoothStep((place - size + edge) / (2 * edge));
  return share * Math.min(1, size / (edge * 0.6));
}
