/*
 * Draws cars in their surrounding into a grid with two by two places a pixel. Everything but glass
 * is first rasterized band by band into shared buffers of depths and triangle numbers; the numbers
 * lead back to meshes, which are coloured by whole pixels or by quarters. The depths and marks
 * left in the grid then steer the blur of the wheels, and the depths decide where glass is seen.
 * One ray, one colour and one mark are reused throughout, so a result must be taken before the
 * next place is shaded.
 */
import { type Color, multiplyColor } from '../reading/Color';
import type { Surrounding, SurroundingMesh } from '../reading/Surrounding';
import type { Texture } from '../reading/Texture';
import type { SceneRecipe } from '../recipes';
import type { CarMesh } from '../scene/assemble-cars';
import type { MeshRange, MeshSet } from '../scene/MeshSet';
import { blurWheels } from './blur-wheels';
import { createCamera } from './Camera';
import { CarShading } from './CarShading';
import { GroundMirror } from './GroundMirror';
import { LAMP, LightGrid, PLAIN, WHEEL } from './LightGrid';
import { drawMeshes, NOTHING, projectMeshes, sampleX, sampleY, type Target } from './Rasterizer';
import { Ray } from './Ray';
import { SurroundingShading } from './SurroundingShading';
import { TriangleNumbers } from './TriangleNumbers';

/** Samples across a pixel. */
const FINE = 4;
/** Samples are taken for bands of rows, so many at a time. */
const MAX_SAMPLES = 3e6;
/** The sum of a colour's channels from which on a light of the track glows. */
const GLARING = 2.75;

type Range<Mesh> = Mesh & MeshRange;

/** Cars in a surrounding. Sixteen samples a pixel tell what is seen there, and about four are coloured. */
export class SceneDrawing {
  private readonly grid: LightGrid;
  private readonly ray: Ray;
  private readonly carShading: CarShading;
  private readonly surroundingShading: SurroundingShading;
  private readonly solid: Range<CarMesh>[];
  private readonly carNumbers: TriangleNumbers<Range<CarMesh>>;
  private readonly surroundingNumbers: TriangleNumbers<Range<SurroundingMesh>>;
  /** In the order in which their wheels are marked. */
  private readonly carList: CarMesh['car'][];
  private readonly color: Color = [0, 0, 0];
  private mark = PLAIN;
  /** Up to four meshes in a quarter of a pixel, and their colours. */
  private readonly known: (CarMesh | SurroundingMesh | undefined)[] = [];
  private readonly knownColors = new Float64Array(12);

  constructor(
    private readonly recipe: SceneRecipe,
    private readonly cars: MeshSet<CarMesh>,
    private readonly surrounding: Surrounding,
    pictures: { shadow: Texture; tyre: Texture },
  ) {
    const { size, camera, speed = 0 } = recipe;
    this.grid = new LightGrid(...size);
    this.ray = new Ray(createCamera(camera, ...size, cars));
    this.carShading = new CarShading(this.ray, cars, surrounding.cubes, pictures.tyre);
    this.solid = cars.meshes.filter(({ look }) => look.kind !== 'glass');
    // Numbers follow the order of the meshes, so drawSolid must project `solid` and the scene's
    // meshes in just this order; otherwise a number would lead to another mesh.
    this.carNumbers = new TriangleNumbers(this.solid);
    this.surroundingNumbers = new TriangleNumbers(surrounding.scene.meshes);
    this.carList = [...new Set(cars.meshes.map(({ car }) => car))];
    this.surroundingShading = new SurroundingShading(
      this.ray,
      surrounding,
      this.carList,
      pictures.shadow,
      new GroundMirror(surrounding.name, size, cars, this.solid, this.ray, this.carShading),
      size,
      speed,
    );
  }

  /**
   * Solid meshes come first, as the blur reads the marks and depths they leave. Glass comes last,
   * so that its tints and reflections aren't smeared along with the wheels behind it. Call it
   * once: quarters add their colours to what the grid already holds.
   */
  draw(): LightGrid {
    this.drawSolid();
    const { spin } = this.recipe;
    if (spin) blurWheels(this.grid, this.carList, spin, this.ray);
    this.drawGlass();
    return this.grid;
  }

  private drawSolid(): void {
    const { cars, surrounding, solid, carNumbers, ray } = this;
    const [width, height] = this.recipe.size;
    const { scene } = surrounding;
    const carProjections = projectMeshes(ray.camera, cars, solid);
    const sceneProjections = projectMeshes(ray.camera, scene, scene.meshes);
    // At a width of 1920, 3e6 / (1920 * 16) is 97.7, so a band has 98 rows of pixels, or 3,010,560
    // samples. Rounding up leaves at least one row however wide the picture is.
    const rows = Math.min(height, Math.ceil(MAX_SAMPLES / (width * FINE ** 2)));
    const count = width * rows * FINE ** 2;
    const depth = new Float32Array(count);
    const seen = new Uint32Array(count);
    for (let top = 0; top < height; top += rows) {
      const bottom = Math.min(height, top + rows);
      const target = {
        fine: FINE,
        width: width * FINE,
        top: top * FINE,
        bottom: bottom * FINE,
        depth,
        seen,
      } as const;
      // The buffers are reused for each band. As 1 / distance, 0 is infinitely far away, so
      // anything in front of the eye wins over it.
      depth.fill(0);
      seen.fill(NOTHING);
      drawMeshes(ray.camera, cars.index, carProjections, target, {
        isDoubleSided: ({ look }) => look.kind === 'flat',
      });
      // The surrounding's numbers go on where the cars' end: after 1000 car triangles, 1003 is its
      // triangle 3. A sample must be strictly nearer to win, so a car drawn before keeps it at
      // equal depth.
      drawMeshes(ray.camera, scene.index, sceneProjections, target, {
        firstNumber: carNumbers.count,
        isDoubleSided: () => true,
      });
      for (let y = top; y < bottom; y++)
        for (let x = 0; x < width; x++)
          if (this.isCalm(x, y, target)) this.colorPixel(x, y, target);
          else for (let quarter = 0; quarter < 4; quarter++) this.colorQuarter(x, y, quarter, target);
    }
  }

  /** The mesh of a triangle, or nothing where the sky is left open. */
  private findMesh(number: number): CarMesh | SurroundingMesh | undefined {
    // This comes first, as NOTHING would otherwise be looked up among the triangles of the
    // surrounding.
    if (number === NOTHING) return undefined;
    const { carNumbers, surroundingNumbers } = this;
    return number < carNumbers.count
      ? carNumbers.getMesh(number)
      : surroundingNumbers.getMesh(number - carNumbers.count);
  }

  /** Whether a pixel shows only one mesh of the surrounding: a single look is enough for that. */
  private isCalm(x: number, y: number, { width, top, seen }: Target & { seen: Uint32Array }): boolean {
    const { carNumbers, surrounding } = this;
    const first = (y * FINE - top) * width + x * FINE;
    // NOTHING gets past this too: where all sixteen samples are open sky, the mesh is undefined
    // throughout and the pixel counts as calm.
    if (seen[first]! < carNumbers.count) return false;
    const mesh = this.findMesh(seen[first]!);
    // Masts of the track are thin.
    if (surrounding.isTrack && mesh && 'name' in mesh && mesh.name === 'sides') return false;
    for (let row = 0; row < FINE; row++)
      for (let column = 0; column < FINE; column++) {
        const number = seen[first + row * width + column]!;
        if (number < carNumbers.count || this.findMesh(number) !== mesh) return false;
      }
    return true;
  }

  /** Finds the colour, and what to mark it as, of a triangle that is seen through a place of the picture. */
  private shade(number: number, x: number, y: number): void {
    const { carNumbers, surroundingNumbers, color } = this;
    // Without this, the mark of a lamp or wheel would stick to the next triangle that sets none.
    this.mark = PLAIN;
    if (number === NOTHING) {
      if (this.surrounding.isBackdrop) this.surroundingShading.shadeBackdrop(x, y, color);
      else color.fill(0);
    } else if (number < carNumbers.count) {
      const mesh = carNumbers.getMesh(number);
      this.ray.aim(x, y);
      this.carShading.shade(mesh, carNumbers.getTriangle(number), color);
      if (mesh.look.kind === 'plain' && mesh.look.isLamp) this.mark = LAMP;
      else if (mesh.isRolling) this.mark = WHEEL + this.carList.indexOf(mesh.car);
    } else {
      const mesh = surroundingNumbers.getMesh(number - carNumbers.count);
      const triangle = surroundingNumbers.getTriangle(number - carNumbers.count);
      this.surroundingShading.shade(mesh, triangle, x, y, color);
      // Only nearly white places pass while channels stay within 1: 1, 0.95 and 0.85 add up to
      // 2.8, but 1, 0.9 and 0.8 only to 2.7.
      if (mesh.name === 'sides' && color[0] + color[1] + color[2] > GLARING) this.mark = LAMP;
    }
  }

  /**
   * The pixel's first sample gives the triangle and the depth, its middle the colour, for all four
   * quarters. No mark is stored: isCalm keeps cars out, and on a track also 'sides', whose bright
   * places need one.
   */
  private colorPixel(
    x: number,
    y: number,
    { width, top, depth, seen }: Target & { seen: Uint32Array },
  ): void {
    const { grid, color } = this;
    const sample = (y * FINE - top) * width + x * FINE;
    this.shade(seen[sample]!, x + 0.5, y + 0.5);
    for (let quarter = 0; quarter < 4; quarter++) {
      // The high bit of `quarter` chooses the row, the low one the column: quarter 3 of the pixel
      // at x = 5, y = 2 goes to row 5, column 11.
      const place = (y * 2 + (quarter >> 1)) * grid.width + x * 2 + (quarter & 1);
      grid.color.set(color, place * 3);
      grid.depth[place] = depth[sample]!;
    }
  }

  /** Each mesh that one of the four samples of a quarter shows is coloured once. */
  private colorQuarter(
    x: number,
    y: number,
    quarter: number,
    { width, top, depth, seen }: Target & { seen: Uint32Array },
  ): void {
    const { grid, color, known, knownColors } = this;
    const place = (y * 2 + (quarter >> 1)) * grid.width + x * 2 + (quarter & 1);
    let count = 0;
    for (let i = 0; i < 4; i++) {
      const column = x * FINE + (quarter & 1) * 2 + (i & 1);
      const row = y * FINE + (quarter >> 1) * 2 + (i >> 1);
      const sample = (row - top) * width + column;
      const number = seen[sample]!;
      // Depth is taken from one sample, not averaged: a mean of two surfaces would lie on neither.
      if (i === 0) grid.depth[place] = depth[sample]!;
      const mesh = this.findMesh(number);
      let at = 0;
      // The search ends at `count`, as entries beyond it are left over from earlier quarters. Open
      // sky is found like a mesh, as undefined.
      while (at < count && known[at] !== mesh) at++;
      if (at === count) {
        this.shade(number, sampleX(column, row, FINE), sampleY(column, row, FINE));
        // One sample of a lamp or wheel is enough to mark the whole place, and plain meshes don't
        // take the mark away again.
        if (this.mark !== PLAIN) grid.mark[place] = this.mark;
        known[count++] = mesh;
        // Kept apart from `color`, which the next shade overwrites. Cutting off at 1 comes before
        // mixing: a lamp at 3 beside three black samples gives 0.25, not 0.75.
        for (let c = 0; c < 3; c++) knownColors[at * 3 + c] = Math.min(1, color[c]!);
      }
      for (let c = 0; c < 3; c++) grid.color[place * 3 + c]! += knownColors[at * 3 + c]! / 4;
    }
  }

  /** First all tints darken what lies behind them, then all reflections add to it. */
  private drawGlass(): void {
    const { cars, ray, grid, color, carShading } = this;
    const { width, height, depth } = grid;
    const glass = cars.meshes.filter(({ look }) => look.kind === 'glass');
    const projections = projectMeshes(ray.camera, cars, glass);
    // The depths of the solid meshes hide the glass behind them. With onSample no depth is written
    // and `seen` isn't needed, so panes behind one another all take effect.
    const target: Target = { fine: 2, width, top: 0, bottom: height, depth };
    const change = (place: number, how: () => void) => {
      for (let c = 0; c < 3; c++) color[c] = grid.color[place * 3 + c]!;
      how();
      grid.color.set(color, place * 3);
    };
    const tinted = projections.filter(({ mesh: { look } }) => look.kind === 'glass' && look.tint);
    // Tints only multiply, so their order doesn't matter; a reflection added in between would be
    // darkened by the tints after it.
    drawMeshes(ray.camera, cars.index, tinted, target, {
      isDoubleSided: () => true,
      onSample: (place, _column, _row, _triangle, { look }) =>
        change(place, () => {
          if (look.kind === 'glass' && look.tint) multiplyColor(color, look.tint);
        }),
    });
    // Without isDoubleSided, only triangles that face the camera reflect, while tints work from
    // both sides.
    drawMeshes(ray.camera, cars.index, projections, target, {
      onSample: (place, column, row, triangle) =>
        change(place, () => {
          ray.aim(sampleX(column, row, 2), sampleY(column, row, 2));
          carShading.addReflection(triangle, color);
        }),
    });
  }
}
