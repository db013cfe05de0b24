import type { Color } from 'three';
import type { DiscOptions } from '../meshes/RoundRollingIconButton';
import type { RoundButtonData } from '../meshes/RoundRollingIconButtonBar';
import { CloseButton } from '../SideBar/meshes/CloseButton';

/** A thin ring in place of a round button's disc. */
export const ring = (color: Color | number, radius = 30): DiscOptions => ({
  color,
  radius,
  radius2: radius - 1,
});

export const whiteCross = () => new CloseButton({ color: 0xffffff });

/** Among the entries of a bar: a white cross in a ring. */
export const closeEntry = (onSelect: () => void, radius?: number): RoundButtonData => ({
  icon: whiteCross(),
  omitLabel: true,
  dotParams: ring(0xffffff, radius),
  onSelect,
});
