import type { Color } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { colors } from '../../ui/colors';
import { AnimatedQuad } from '../../ui/meshes/AnimatedQuad';
import { ProgressIndicator as ProgressBar } from '../../ui/meshes/ProgressIndicator';
import { config } from '../config';

export const LENGTH = 325;
export const THICKNESS = 3;
export const DOT_RADIUS = 2;
/** Along the bar, and across it in times of its thickness. */
const MARKER = { length: 2, width: 5 };

/** The way to the line where one should stand, growing upwards, with a mark at the half mile. */
export class ProgressIndicator extends ProgressBar {
  constructor(renderRegion: InteractiveRenderRegion, color: Color) {
    super({
      renderRegion,
      color,
      length: LENGTH,
      thickness: THICKNESS,
      dotStartRadius: DOT_RADIUS,
      dotMiddleRadius: DOT_RADIUS,
      dotEndRadius: DOT_RADIUS,
    });
    const marker = new AnimatedQuad({
      color: colors.white,
      opacity: 1,
      width: MARKER.length / LENGTH,
      height: MARKER.width,
      timeRemapDuration: 1 / 3,
    });
    marker.position.x = config.race.distance / config.brake.distance;
    this.add(marker);
    this.rotation.z = -Math.PI / 2;
    this.setAnimationValue(1);
  }
}
