import type { UVProjectorOptions } from '@talvino/decal-projection';

/** Side pictures end where the car's top begins in the decals' pictures. */
const ROWS = { hood: 490 / 760, side: 550 / 760 };

export interface Thrower extends Omit<UVProjectorOptions, 'aspect'> {
  /** How many times wider than usual the picture is thrown. */
  stretch?: number;
}

const hoodAndSides = (isMirrored: boolean): Thrower[] => [
  { position: [-2.2, 11, 0], target: [-1.3, 0, 0], fov: 8, far: 11, right: 0.5, bottom: ROWS.hood },
  { position: [0.2, 0.45, 4], target: [0.2, 0.45, 0], fov: 10, far: 3.7, top: ROWS.side, flipX: isMirrored },
  { position: [0.2, 0.45, -4], target: [0.2, 0.45, 0], fov: 10, far: 3.7, top: ROWS.side },
];

/** Ways to throw a picture, in the order of the decals' `projector`. */
export const decalThrowers: readonly Thrower[][] = [
  [
    { position: [-0.6, 0.45, 5], target: [-0.6, 0.45, 0], fov: 10, far: 4.3, bottom: 0.5, flipX: true },
    { position: [-0.6, 0.45, -5], target: [-0.6, 0.45, 0], fov: 10, far: 4.3, bottom: 0.5 },
    { position: [3, 0.45, 4], target: [2, 0.45, 0], fov: 10, far: 3.5, bottom: 0.5, flipX: true },
    { position: [3, 0.45, -4], target: [2, 0.45, 0], fov: 10, far: 3.5, bottom: 0.5 },
    { position: [0, 10, 0], target: [0, 0, 0], up: [-1, 0, 0], fov: 30, far: 10, top: 0.5, stretch: 1 / 20 },
  ],
  hoodAndSides(false),
  hoodAndSides(true),
];
