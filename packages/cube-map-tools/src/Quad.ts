import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type Material, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';

export interface QuadOptions {
  /** The point of the plane that lies at its origin, as shares of its width and height. */
  alignX?: number;
  alignY?: number;
  material?: Material;
}

const planes = new Map<string, PlaneGeometry>();

function planeFor(alignX: number, alignY: number): PlaneGeometry {
  const key = `${alignX} ${alignY}`;
  const plane = planes.get(key) ?? new PlaneGeometry(1, 1).translate(0.5 - alignX, 0.5 - alignY, 0);
  planes.set(key, plane);
  return plane;
}

/** A plane of size 1; all with the same anchor share one geometry. */
export class Quad extends Mesh<PlaneGeometry, Material> {
  constructor({ alignX = 0.5, alignY = 0.5, material }: QuadOptions = {}) {
    super(
      planeFor(alignX, alignY),
      material ??
        makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0x00ff00, transparent: true, opacity: 0.5 }),
    );
  }
}
