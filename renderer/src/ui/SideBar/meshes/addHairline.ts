import { colors } from '../../colors';
import { Dot2 } from '../../meshes/Dot2';
import type { TouchyDot } from '../../meshes/TouchyDot';

const WIDTH = 0.5;

/** Draws a thin edge around a dot's fill, or around all of it, so that white is seen on white. */
export function addHairline(dot: TouchyDot, place: 'radius' | 'radius3'): void {
  const { renderRegion } = dot;
  const line = new Dot2({ renderRegion, radius: 1, radius2: 1, color: colors.gray, opacity: 0.5 });
  line.position.z = 0.1;
  dot.add(line);
  dot.extraUpdate = () => {
    line.radius2 = dot[place] ?? 0;
    line.radius = line.radius2 + WIDTH;
    line.updatePrecomputedRadiuses();
    line.setAnimationValue(dot.animationValue.value);
    line.animationUpdate();
  };
}
