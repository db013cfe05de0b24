import type { Color } from '../reading/Color';
import type { Surrounding } from '../reading/Surrounding';
import type { PlanetRecipe } from '../recipes';
import type { Grid } from './blur';

/** A panorama as a small planet, seen from above: the sign for a place all around you. */
export function drawPlanet({ size: [width, height], planet }: PlanetRecipe, { pictures }: Surrounding): Grid {
  const data = new Float32Array(width * height * 3);
  const color: Color = [0, 0, 0];
  for (let y = 0, at = 0; y < height; y++)
    for (let x = 0; x < width; x++, at += 3)
      for (const dy of [0.25, 0.75])
        for (const dx of [0.25, 0.75]) {
          const across = (x + dx - width / 2) / height;
          const down = (y + dy - height / 2) / height;
          const radius = Math.hypot(across, down) / planet.radius;
          // The horizon lies at radius 1. Above it the sky is pressed together, so that what hangs overhead stays out.
          const angle =
            radius < 1 ? (Math.PI / 2) * radius ** 0.7 : Math.PI / 2 + 0.5 * Math.tanh((radius - 1) * 0.75);
          pictures[0]!.sampleSoftly(
            Math.atan2(down, across) / (2 * Math.PI) + planet.turn,
            Math.min(0.999, angle / Math.PI),
            color,
          );
          for (let c = 0; c < 3; c++) data[at + c]! += color[c]! / 4;
        }
  return { width, height, channels: 3, data };
}
