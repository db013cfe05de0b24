import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { EaseRemapper, type TimeRemapper } from '@talvino/tweener';
import { type Material, MeshBasicMaterial, type Object3D, Vector2 } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { Quad } from '../meshes/Quad';

export interface GridIconOptions<Unit extends Object3D = Object3D> extends WidgetOptions {
  unitsX?: number;
  unitsY?: number;
  /** The share of a unit that is left free. */
  spacingX?: number;
  spacingY?: number;
  offsetX?: number;
  QuadClass?: new (material: Material) => Unit;
  material?: Material;
}

interface GridCell {
  homeX: number;
  /** False hides the square; owners show a count so. */
  active: boolean;
  remap: TimeRemapper;
}

/** The squares nearest to this point come first: column by column from the left. */
const SOURCE = new Vector2(-5, -0.5);

/** Places the middles of a row of units in -0.5..0.5, with the size of one. */
function divide(units: number, spacing: number) {
  const cell = 1 - spacing;
  const total = units * cell + (units - 1) * spacing;
  return {
    size: cell / total,
    middleOf: (i: number) => (cell / 2 + i * (cell + spacing)) / total - 0.5,
  };
}

/** Squares in rows and columns, one unit long on the larger side. */
export class GridIcon<Unit extends Object3D = Object3D> extends AnimatedObject3D {
  unitsX: number;
  unitsY: number;
  spacingX: number;
  spacingY: number;
  offsetX: number;
  unitSizeX = 0;
  unitSizeY = 0;
  /** In the order in which they come. */
  quads: (Unit & GridCell)[];

  constructor(options: GridIconOptions<Unit> = {}) {
    super(options);
    this.unitsX = options.unitsX ?? 3;
    this.unitsY = options.unitsY ?? 3;
    this.spacingX = options.spacingX ?? 0.3;
    this.spacingY = options.spacingY ?? 0.3;
    this.offsetX = options.offsetX ?? 0;
    const QuadClass = options.QuadClass ?? (Quad as unknown as new (material: Material) => Unit);
    const material =
      options.material ??
      makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0xffffff, transparent: true });
    const count = this.unitsX * this.unitsY;
    const length = 2 / count;
    this.quads = Array.from({ length: count }, () => {
      const cell: GridCell = { homeX: 0, active: true, remap: EaseRemapper(0, length) };
      return Object.assign(new QuadClass(material), cell);
    });
    this.add(...this.quads);
    this.updateLayout();
  }

  updateLayout(): void {
    const { unitsX, unitsY, quads } = this;
    const columns = divide(unitsX, this.spacingX);
    const rows = divide(unitsY, this.spacingY);
    const scaleX = Math.min(1, unitsX / unitsY);
    const scaleY = Math.min(1, unitsY / unitsX);
    this.unitSizeX = columns.size * scaleX;
    this.unitSizeY = rows.size * scaleY;
    quads.forEach((quad, i) => {
      const x = columns.middleOf(i % unitsX);
      quad.position.set(x * scaleX, rows.middleOf(Math.floor(i / unitsX)) * scaleY, 0);
      quad.homeX = (x + this.offsetX) * scaleX;
      quad.active = true;
    });
    const distance = ({ position: { x, y } }: Unit) => (x - SOURCE.x) ** 2 + (y - SOURCE.y) ** 2;
    quads.sort((a, b) => distance(a) - distance(b));
    const length = 2 / quads.length;
    quads.forEach((quad, i) => {
      quad.remap.reinit((i / (quads.length - 1)) * (1 - length), length);
    });
    this.animationUpdate();
  }

  override animationUpdate(): void {
    this._changed = true;
    // The base class asks before there are any squares.
    if (!this.quads) return;
    const { value } = this.animationValue;
    this.visible = value > 0;
    for (const quad of this.quads) {
      const share = quad.remap(value);
      quad.visible = share !== 0 && quad.active;
      quad.scale.set(this.unitSizeX * share, this.unitSizeY * share, 1);
      quad.position.x = quad.homeX + 0.5 * (1 - share);
    }
  }
}
