import {
  HorizontalSeperator as SeperatorMesh,
  type SeperatorMeshOptions,
} from '../meshes/HorizontalSeperator';

export interface SeperatorOptions extends SeperatorMeshOptions {
  /** How much of a bar's width it takes; without one, whatever is left. */
  size?: number;
  sizePriority?: number;
}

/** A line between the widgets of a bar. */
export class HorizontalSeperator extends SeperatorMesh {
  sizeMin: number;
  sizeMax: number;
  sizePriority: number;

  constructor({ size, sizePriority = 1, ...options }: SeperatorOptions = {}) {
    super(options);
    this.sizeMin = size ?? 1;
    this.sizeMax = size ?? 2000;
    this.sizePriority = sizePriority;
  }

  override setHeight(height: number): void {
    super.setHeight(height);
    if (this.quad) this.quad.position.y = height / 2;
  }
}
