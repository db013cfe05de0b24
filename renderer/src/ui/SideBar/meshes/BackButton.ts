import type { BufferGeometry } from 'three';
import { createLineIconGeometry } from './createLineIconGeometry';
import { LineButton, type LineIconOptions } from './LineButton';

export interface BackButtonOptions extends LineIconOptions {
  size: number;
  /** Of the lines, where the arrow is 2 high; the first button's holds for all. */
  thickness?: number;
}

const POINTS = [-1, 0, 3, 0, 0, -1, 0, 1];
const PATH = [0, 1, 0, 2, 0, 3];

let arrow: BufferGeometry | undefined;

/** An arrow to the left. */
export class BackButton extends LineButton {
  constructor({ thickness, ...options }: BackButtonOptions) {
    arrow ??= createLineIconGeometry(POINTS, PATH, thickness);
    super({ ...options, geometry: arrow });
  }
}
