/*
 * Turns two small drawings, kept as lists of points, into flat geometry for icons. The drawings
 * are triangulated once, when the module loads, and the two exported classes merely choose between
 * them. Their common base class makes the geometry and applies the size.
 */
import type { BufferGeometry } from 'three';
import { createMesh, type SimplicialComplex } from '../2d/create-mesh';
import { BaseVectorIcon, type GeometryCache } from './BaseVectorIcon';

type Outline = [x: number, y: number][];

/** Fills outlines that bend only one way. */
function fill(outlines: Outline[]): SimplicialComplex {
  const positions: number[][] = [];
  const cells: number[][] = [];
  for (const outline of outlines) {
    // Cells count from the start of the shared positions, so this must be read before the
    // outline's points are pushed.
    const first = positions.length;
    positions.push(...outline.map(([x, y]) => [x, y, 0]));
    // A fan around the first point: a box gives [0, 1, 2] and [0, 2, 3], a disc 14 triangles. An
    // outline with a notch would have it covered.
    for (let i = 2; i < outline.length; i++) cells.push([first, first + i - 1, first + i]);
  }
  return { positions, cells };
}

const box = (x: number, y: number, width: number, height: number): Outline => [
  [x - width / 2, y - height / 2],
  [x + width / 2, y - height / 2],
  [x + width / 2, y + height / 2],
  [x - width / 2, y + height / 2],
];

const disc = (x: number, y: number, radius: number): Outline =>
  Array.from({ length: 16 }, (_, i) => {
    // Dividing by the number of points stops the last one a step short of the first, so none is
    // doubled.
    const angle = (i / 16) * Math.PI * 2;
    return [x + Math.cos(angle) * radius, y + Math.sin(angle) * radius];
  });

/** Hills under a sun. */
const landscape = fill([
  [
    [-1, -0.65],
    [0.45, -0.65],
    [-0.3, 0.5],
  ],
  [
    [0.1, -0.65],
    [1, -0.65],
    [0.55, 0.05],
  ],
  disc(0.6, 0.55, 0.24),
]);

/** A framed plate with letters on it. */
const plate = fill([
  box(0, 0.5, 1.9, 0.14),
  box(0, -0.5, 1.9, 0.14),
  box(-0.88, 0, 0.14, 1),
  box(0.88, 0, 0.14, 1),
  box(-0.45, 0, 0.22, 0.42),
  box(-0.08, 0, 0.22, 0.42),
  box(0.29, 0, 0.22, 0.42),
  box(0.55, 0, 0.1, 0.42),
]);

interface HotSpotIconParams {
  size?: number;
}

const DEFAULT_SIZE = 6;

abstract class HotSpotIcon extends BaseVectorIcon<HotSpotIconParams> {
  protected abstract get shape(): SimplicialComplex;

  createGeometry({ size = DEFAULT_SIZE }: HotSpotIconParams): BufferGeometry {
    // The drawings reach from -1 to 1 across, so the default size of 6 makes the landscape 12
    // wide.
    return createMesh(this.shape).scale(size, size, 1);
  }
}

/**
 * Both classes take the same parameters but draw different shapes, so each has its own cache,
 * shared by its instances.
 */
const environmentCache: GeometryCache = {};
const plateCache: GeometryCache = {};

export class EnvironmentHotSpotIcon extends HotSpotIcon {
  protected get shape(): SimplicialComplex {
    return landscape;
  }

  override getGeometryCache(): GeometryCache {
    return environmentCache;
  }
}

export class LicensePlateIcon extends HotSpotIcon {
  protected get shape(): SimplicialComplex {
    return plate;
  }

  override getGeometryCache(): GeometryCache {
    return plateCache;
  }
}
