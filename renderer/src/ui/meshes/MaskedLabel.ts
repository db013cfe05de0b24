/*
 * Gives a text a mask material by default and lets its owner change the mask through that
 * material's uniforms.
 */
import type { ShaderMaterial } from 'three';
import { withDefaults } from '../controllers/visibility';
import { BasicMaskXMaterial } from '../shaders/sprite-materials';
import { Text, type TextOptions } from './Text';

interface MaskedLabelOptions extends TextOptions {
  maskSize?: number;
  dashBalance?: number;
}

/** A label seen through stripes that its owner can move; for bitmap fonts. */
export class MaskedLabel extends Text {
  constructor(options: MaskedLabelOptions = {}) {
    super(withDefaults(options, { MaterialClass: BasicMaskXMaterial }));
  }

  setMaskSize(size: number): void {
    // The ! is not checked at run time: a material without this uniform makes the call throw.
    (this.material as ShaderMaterial).uniforms.maskSize!.value = size;
  }

  setMaskScroll(amount: number): void {
    (this.material as ShaderMaterial).uniforms.maskScroll!.value = amount;
  }
}
