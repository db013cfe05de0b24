import type { Color } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { AnimatedQuadFade } from '../../ui/meshes/AnimatedQuad';
import type { SelectionFrame } from '../types';

/** A light veil over the chosen cell, until the line with its tick is there. */
export function SelectedCell(controller: ViewsAndUI, _options: { borderWidth: number }): SelectionFrame {
  const veil = new AnimatedQuadFade({
    controller,
    width: 1,
    height: 1,
    opacity: 0.3,
    animationDuration: 0.25,
  });
  return Object.assign(veil, {
    setColor(color: number) {
      (veil.material as unknown as { color: Color }).color.setHex(color);
    },
    updateSize: (width: number, height: number) => void veil.scale.set(width, height, 1),
    setRadio() {},
  });
}
