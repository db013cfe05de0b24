import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE } from '../math';

/** A colour at an elevation in degrees, as a screen shows it, and how much brighter its light is. */
export type SkyStop = [elevation: number, color: string, gain: number];

export interface SkySettings {
  /** Where the sun went down, in degrees from +x towards +z. */
  azimuth: number;
  /** The greater, the narrower is the glow. */
  spread: number;
  glow: SkyStop[];
  away: SkyStop[];
}

const STEPS = 512;
/** Steps stand denser near the horizon, where most happens. */
const stepAt = (elevation: number) => Math.sqrt(clamp(elevation, 0, 90) / 90) * (STEPS - 1);

/** A smooth curve through points that never swings beyond them. */
function createCurve(places: number[], values: number[]): (place: number) => number {
  const rises = places.slice(1).map((place, i) => (values[i + 1]! - values[i]!) / (place - places[i]!));
  const slopes = places.map((_, i) => {
    const before = rises[i - 1];
    const after = rises[i];
    if (before === undefined || after === undefined) return (before ?? after)!;
    return before * after <= 0 ? 0 : (2 * before * after) / (before + after);
  });
  return (place) => {
    let i = 0;
    while (i < places.length - 2 && place > places[i + 1]!) i++;
    const width = places[i + 1]! - places[i]!;
    const t = clamp((place - places[i]!) / width);
    const [t2, t3] = [t * t, t * t * t];
    return (
      (2 * t3 - 3 * t2 + 1) * values[i]! +
      (t3 - 2 * t2 + t) * width * slopes[i]! +
      (3 * t2 - 2 * t3) * values[i + 1]! +
      (t3 - t2) * width * slopes[i + 1]!
    );
  };
}

/** Colours blend by the logarithm of their light: the eye sees neither corners nor rings. */
function tabulate(stops: SkyStop[]): Light[] {
  const places = stops.map(([elevation]) => stepAt(elevation));
  const lights = stops.map(([, color, gain]) => Light.fromShown(color, gain));
  const curves = (['r', 'g', 'b'] as const).map((channel) =>
    createCurve(
      places,
      lights.map((light) => Math.log(light[channel] + 1e-5)),
    ),
  );
  return Array.from({ length: STEPS }, (_, step) => {
    const [r, g, b] = curves.map((curve) => Math.exp(curve(step)));
    return new Light(r, g, b);
  });
}

/** A clear sky: one gradient towards the glow, one away from it. */
export class GradientSky {
  /** The horizontal direction of the glow. */
  readonly glowX: number;
  readonly glowZ: number;
  private readonly spread: number;
  private readonly glow: Light[];
  private readonly away: Light[];
  private readonly towards = new Light();

  constructor({ azimuth, spread, glow, away }: SkySettings) {
    this.glowX = Math.cos(azimuth * DEGREE);
    this.glowZ = Math.sin(azimuth * DEGREE);
    this.spread = spread;
    this.glow = tabulate(glow);
    this.away = tabulate(away);
  }

  /** Tells how much of the glow lies in the direction, from 0 to 1. */
  look(x: number, y: number, z: number, light: Light): number {
    const facing = (x * this.glowX + z * this.glowZ) / (Math.hypot(x, z) || 1e-9);
    const share = (0.5 + 0.5 * clamp(facing, -1, 1)) ** this.spread;
    const place = stepAt(Math.asin(clamp(y)) / DEGREE);
    const step = Math.min(STEPS - 2, Math.floor(place));
    const between = place - step;
    this.towards.copy(this.glow[step]!).mix(this.glow[step + 1]!, between);
    light
      .copy(this.away[step]!)
      .mix(this.away[step + 1]!, between)
      .mix(this.towards, share);
    return share;
  }
}
