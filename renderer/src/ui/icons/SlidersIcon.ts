/*
 * Draws sliders out of plain quads and stacks them in a grid of one column. SliderQuad divides a
 * length of 1 between two rails and a gap with the knob in it, and works this out anew after each
 * change. SlidersIcon leaves rows, order and animation to GridIcon and then sets each slider's
 * value and gap.
 */
import { BOTH_SIDES, InterfaceObject3D, makeMaterial } from '@talvino/engine';
import { type Material, MeshBasicMaterial } from 'three';
import { Quad } from '../meshes/Quad';
import { GridIcon } from './GridIcon';

/** A slider's rail, with a gap around its knob. */
export class SliderQuad extends InterfaceObject3D {
  readonly left: Quad;
  readonly right: Quad;
  readonly knob: Quad;
  spacing = 0.1;
  value = 0.5;

  /**
   * GridIcon always passes a material, so this default serves sliders that are made directly.
   */
  constructor(
    material: Material = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, opacity: 0.5, transparent: true }),
  ) {
    super();
    this.left = new Quad(material);
    this.right = new Quad(material);
    this.knob = new Quad(material);
    this.knob.scale.y = 3;
    this.add(this.left, this.right, this.knob);
    this.updateLayout();
  }

  setSpacing(spacing: number): void {
    this.spacing = spacing;
    this.updateLayout();
  }

  setValue(value: number): void {
    this.value = value;
    this.updateLayout();
  }

  updateLayout(): void {
    // The value divides what the gap leaves over. With 0.1 and 0.5 both rails are 0.45 long with
    // middles at -0.275 and 0.275, and the knob is 0.05 wide at 0. A value outside 0..1 would turn
    // one rail's scale negative.
    const room = 1 - this.spacing;
    const left = room * this.value;
    const right = room - left;
    this.left.scale.x = left;
    this.left.position.x = left / 2 - 0.5;
    this.right.scale.x = right;
    this.right.position.x = left + this.spacing + right / 2 - 0.5;
    this.knob.scale.x = this.spacing / 2;
    this.knob.position.x = left + this.spacing / 2 - 0.5;
  }
}

export interface SlidersIconOptions {
  totalSliders?: number;
  sliderSpacing?: number;
  spacingY?: number;
  /** How far apart the knobs stand. */
  sliderValueRange?: number;
  material?: Material;
  offsetX?: number;
}

/** Sliders below each other, their knobs left and right in turn. */
export class SlidersIcon extends GridIcon<SliderQuad> {
  constructor(options: SlidersIconOptions = {}) {
    const { totalSliders = 3, sliderSpacing = 0.15, spacingY = 0, sliderValueRange = 0.5 } = options;
    super({
      unitsX: 1,
      unitsY: totalSliders,
      spacingX: 0,
      spacingY,
      offsetX: options.offsetX,
      material: options.material,
      QuadClass: SliderQuad,
    });
    this.quads.forEach((slider, i) => {
      // GridIcon has sorted the quads by now, which for one column means by row. The defaults give
      // 0.25, 0.75, 0.25.
      slider.setValue(sliderValueRange * (i % 2 ? 0.5 : -0.5) + 0.5);
      slider.setSpacing(sliderSpacing);
    });
  }
}
