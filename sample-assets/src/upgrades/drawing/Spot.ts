/*
 * Turns a hit on a triangle into the values that shading reads, such as position, normal, colour
 * and brushing direction. `moveTo` runs three steps in a fixed order: the corner weights come
 * first, the normal is blended with them, and the material step uses both. Each call overwrites
 * the results of the one before, so a caller has to read them before it moves on. Positions are
 * relative to the eye, which looks along negative z.
 */
import { cross, type Vec3 } from '../../geometry/vector';
import type { Material, PrintMask } from './materials';
import type { PlacedPart } from './PlacedPart';

/** What heat leaves on titanium: straw, purple, blue, pale blue, bare metal. */
const HEAT: Vec3[] = [
  [1.15, 0.82, 0.45],
  [1, 0.55, 0.45],
  [0.75, 0.42, 0.85],
  [0.35, 0.5, 1.25],
  [0.55, 0.85, 1.15],
  [1, 1, 1],
];
/** Printed metal shines less. */
const PRINT_DULLNESS = 0.9;

/**
 * The point of the part that a pixel shows, and what it is made of there. One record serves all pixels, hence plain
 * numbers instead of vectors.
 */
export class Spot {
  /**
   * Unset until the first `moveTo`. It is the shared record out of `materials`, so what changes
   * for one pixel goes into `r`, `g`, `b`, `metal` and `grain` here.
   */
  material!: Material;
  x = 0;
  y = 0;
  z = 0;
  /** The surface's normal, turned towards the eye. */
  nx = 0;
  ny = 0;
  nz = 0;
  /** Towards the eye. */
  eyeX = 0;
  eyeY = 0;
  eyeZ = 0;
  /** 1 where one looks straight at the surface. */
  facing = 0;
  r = 0;
  g = 0;
  b = 0;
  metal = 0;
  /**
   * While this is 0, the across fields may still hold the direction of an earlier pixel, so they
   * count only when it is not 0.
   */
  grain = 0;
  /** Across the grooves of brushed metal. */
  acrossX = 0;
  acrossY = 0;
  acrossZ = 0;

  private triangle = 0;
  /** Where the triangle's corners stand in the part's lists. */
  private cornerA = 0;
  private cornerB = 0;
  private cornerC = 0;
  private weightA = 0;
  private weightB = 0;
  private weightC = 0;

  constructor(
    private readonly part: PlacedPart,
    private readonly materials: Material[],
  ) {}

  /** `x` and `y` are those at distance 1. */
  moveTo(triangle: number, x: number, y: number, distance: number): void {
    this.triangle = triangle;
    this.x = x * distance;
    this.y = y * distance;
    this.z = -distance;
    this.weigh();
    this.readNormal();
    this.readMaterial();
  }

  /** How much each corner of the triangle counts here. */
  private weigh(): void {
    // Solves for the weights with dot products of the two sides from a, which works for a triangle
    // at any slant. A point halfway between a and b gets 0.5, 0.5 and 0.
    const { index, positions: p } = this.part;
    const a = index[this.triangle * 3]! * 3;
    const b = index[this.triangle * 3 + 1]! * 3;
    const c = index[this.triangle * 3 + 2]! * 3;
    const [ax, ay, az] = [p[a]!, p[a + 1]!, p[a + 2]!];
    const [bx, by, bz] = [p[b]! - ax, p[b + 1]! - ay, p[b + 2]! - az];
    const [cx, cy, cz] = [p[c]! - ax, p[c + 1]! - ay, p[c + 2]! - az];
    const [x, y, z] = [this.x - ax, this.y - ay, this.z - az];
    const bb = bx * bx + by * by + bz * bz;
    const bc = bx * cx + by * cy + bz * cz;
    const cc = cx * cx + cy * cy + cz * cz;
    const alongB = x * bx + y * by + z * bz;
    const alongC = x * cx + y * cy + z * cz;
    // A triangle without area would give 0; the tiny number keeps the divisions below finite.
    const area = bb * cc - bc * bc || 1e-12;
    this.cornerA = a;
    this.cornerB = b;
    this.cornerC = c;
    this.weightB = (cc * alongB - bc * alongC) / area;
    this.weightC = (bb * alongC - bc * alongB) / area;
    this.weightA = 1 - this.weightB - this.weightC;
  }

  /**
   * For lists with three numbers per vertex, of which `k` picks one. The uvs have two and go
   * through `blendUv`.
   */
  private blend(values: Float32Array, k: number): number {
    return (
      values[this.cornerA + k]! * this.weightA +
      values[this.cornerB + k]! * this.weightB +
      values[this.cornerC + k]! * this.weightC
    );
  }

  private readNormal(): void {
    const { x, y, z, part } = this;
    const distance = Math.sqrt(x * x + y * y + z * z);
    this.eyeX = -x / distance;
    this.eyeY = -y / distance;
    this.eyeZ = -z / distance;
    const nx = this.blend(part.normals, 0);
    const ny = this.blend(part.normals, 1);
    const nz = this.blend(part.normals, 2);
    // A blend of unit normals can be shorter than 1: halfway between two at right angles it is
    // about 0.71. One of length 0 is divided by 1 and stays 0.
    const length = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
    const facing = (nx * this.eyeX + ny * this.eyeY + nz * this.eyeZ) / length;
    // One factor does both jobs: at length 0.5 and seen from behind it is -2, which normalizes and
    // flips at once.
    const side = facing < 0 ? -1 / length : 1 / length;
    this.nx = nx * side;
    this.ny = ny * side;
    this.nz = nz * side;
    this.facing = Math.abs(facing);
  }

  private readMaterial(): void {
    const { part, triangle } = this;
    const material = this.materials[part.materials[triangle]!]!;
    this.material = material;
    [this.r, this.g, this.b] = material.colour;
    this.metal = material.metal;
    this.grain = material.grain;
    const { heat, prints, weave } = material;
    const hasPattern = heat || prints || weave;
    const u = hasPattern ? this.blendUv(0) : 0;
    const v = hasPattern ? this.blendUv(1) : 0;
    // Heat comes before the prints, so that lettering covers the tinted metal and is not tinted
    // itself. The range may also run backwards, from a higher v to a lower one.
    if (heat) this.colourByHeat((v - heat[0]) / (heat[1] - heat[0]));
    if (prints) for (const print of prints) this.print(print, u, v);
    if (this.grain) this.brush(weave ? this.readThread(u / weave, v / weave) : this.readGrooves());
  }

  private blendUv(k: 0 | 1): number {
    const { uvs } = this.part;
    // Corners count three numbers per vertex: corner 21 is vertex 7, whose uv starts at 14.
    const at = (corner: number) => uvs[(corner / 3) * 2 + k]!;
    return (
      at(this.cornerA) * this.weightA + at(this.cornerB) * this.weightB + at(this.cornerC) * this.weightC
    );
  }

  private colourByHeat(heat: number): void {
    // Stopping short of 5 keeps `i + 1` within the list. A heat of 0.5 gives place 2.5, halfway
    // from purple-blue to blue: 0.55, 0.46, 1.05.
    const place = Math.min(4.999, Math.max(0, heat * 5));
    const i = Math.floor(place);
    const [from, to] = [HEAT[i]!, HEAT[i + 1]!];
    this.r *= from[0] + (to[0] - from[0]) * (place - i);
    this.g *= from[1] + (to[1] - from[1]) * (place - i);
    this.b *= from[2] + (to[2] - from[2]) * (place - i);
  }

  private print(
    { at, every, cos, sin, width, height, columns, rows, cover, colour }: PrintMask,
    u: number,
    v: number,
  ): void {
    let across = u - at[0];
    // Moves to the nearest repeat: with `every` 0.5, an `across` of 1.2 lies two repeats on and
    // becomes 0.2. Without `every` there is one print only.
    if (every) across -= Math.round(across / every) * every;
    const above = v - at[1];
    // `at` is the middle of the print, hence the 0.5. Rows count downwards while v counts upwards,
    // so `above` is subtracted in the next line.
    const column = Math.floor(((across * cos + above * sin) / width + 0.5) * columns);
    const row = Math.floor((0.5 - (above * cos - across * sin) / height) * rows);
    if (column < 0 || row < 0 || column >= columns || row >= rows) return;
    const share = cover[row * columns + column]!;
    this.r += (colour[0] - this.r) * share;
    this.g += (colour[1] - this.g) * share;
    this.b += (colour[2] - this.b) * share;
    this.metal *= 1 - share * PRINT_DULLNESS;
  }

  private blendTangent(): Vec3 {
    const { tangents } = this.part;
    return [this.blend(tangents, 0), this.blend(tangents, 1), this.blend(tangents, 2)];
  }

  /** The threads of a fabric run along u and v in turn. */
  private readThread(column: number, row: number): Vec3 {
    const thread = this.blendTangent();
    // The sum's second bit makes a twill: two threads along, two across, shifted by one in each
    // row. In row 0, columns 2 and 3 run along u; in row 1, columns 1 and 2 do.
    const isAlong = (Math.floor(column) + Math.floor(row)) & 2;
    return isAlong ? thread : cross([this.nx, this.ny, this.nz], thread);
  }

  /** On turned parts they run round the axis. */
  private readGrooves(): Vec3 {
    const axis = this.part.axes[this.part.solids[this.triangle]!];
    if (!axis) return this.blendTangent();
    const [[px, py, pz], [dx, dy, dz]] = axis;
    const [x, y, z] = [this.x - px, this.y - py, this.z - pz];
    // The axis direction crossed with the way from the axis to the spot: the direction in which
    // the spot would move if the part turned. On the axis itself it is zero.
    return [dy * z - dz * y, dz * x - dx * z, dx * y - dy * x];
  }
  private brush(groove: Vec3): void {
    const across = cross([this.nx, this.ny, this.nz], groove);
    const length = Math.hypot(across[0], across[1], across[2]);
    // There is no direction across when the groove is zero or points along the normal, as in the
    // middle of a turned face. Such a spot counts as unbrushed, which also avoids dividing by 0.
    if (length < 1e-3) {
      this.grain = 0;
      return;
    }
    this.acrossX = across[0] / length;
    this.acrossY = across[1] / length;
    this.acrossZ = across[2] / length;
  }
}
