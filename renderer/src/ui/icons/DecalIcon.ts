import type { Ease } from '@talvino/eases';
import { BufferGeometry, Float32BufferAttribute } from 'three';
import { BaseVectorIcon } from './BaseVectorIcon';

export interface DecalIconParams {
  width?: number;
  height?: number;
  /** Room at either end; like the other measures along the row it is in units of its own. */
  padding?: number;
  barsTotal?: number;
  barThickness?: number;
  spacing?: number;
  /** What the bars' heights follow: a tent, a ramp, or nothing. */
  shape?: 'diamond' | 'rise' | 'bars';
  ease?: Ease;
}

const ENVELOPES = {
  diamond: (x: number) => 1 - 2 * Math.abs(x - 0.5),
  rise: (x: number) => x,
  bars: () => 1,
};

/** A row of upright bars. */
export class DecalIcon extends BaseVectorIcon<DecalIconParams> {
  createGeometry(params: DecalIconParams): BufferGeometry {
    const { width = 20, height = 20, padding = 3, barsTotal = 2, barThickness = 2 } = params;
    const { spacing = 1, shape = 'diamond', ease = (x: number) => x } = params;
    const envelope = ENVELOPES[shape] ?? ENVELOPES.bars;
    const total = 2 * padding + barsTotal * barThickness + (barsTotal - 1) * spacing;
    const position: number[] = [];
    const index: number[] = [];
    for (let bar = 0; bar < barsTotal; bar++) {
      const left = padding + bar * (barThickness + spacing);
      const at = bar * 4;
      for (const edge of [left, left + barThickness]) {
        const x = edge / total;
        const y = (ease(envelope(x)) * height) / 2;
        position.push((x - 0.5) * width, -y, 0, (x - 0.5) * width, y, 0);
      }
      index.push(at, at + 2, at + 1, at + 2, at + 3, at + 1);
    }
    const geometry = new BufferGeometry();
    geometry.setAttribute('position', new Float32BufferAttribute(position, 3));
    geometry.setIndex(index);
    return geometry;
  }
}
