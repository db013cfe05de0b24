/*
 * Finds the device's position through the host and picks the nearest of several places to it. The
 * last position found is kept for the whole module.
 */
import { type Coordinates, host } from '@talvino/host/host';

const EARTH_RADIUS = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Great-circle distance in kilometres. */
function distance(a: Coordinates, b: Coordinates): number {
  const [from, to] = [radians(a.latitude), radians(b.latitude)];
  const chord =
    Math.sin((to - from) / 2) ** 2 +
    Math.cos(from) * Math.cos(to) * Math.sin(radians(b.longitude - a.longitude) / 2) ** 2;
  return EARTH_RADIUS * 2 * Math.atan2(Math.sqrt(chord), Math.sqrt(1 - chord));
}

let known: Coordinates | undefined;

export const Geo = {
  /** The position found before is good enough, unless `noCache` is set. */
  async getCurrentPosition({ noCache = false } = {}): Promise<Coordinates> {
    if (known && !noCache) return known;
    // A failed request rejects before the assignment, so a position found earlier survives it.
    known = await new Promise<Coordinates>((resolve, reject) =>
      host.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject),
    );
    return known;
  },

  nearestFrom<T extends { position: Coordinates }>(position: Coordinates, items: T[]): T | undefined {
    let nearest: T | undefined;
    for (const item of items) {
      // The strict comparison keeps the earlier of two equally distant items; an empty list gives
      // undefined.
      if (!nearest || distance(position, item.position) < distance(position, nearest.position))
        nearest = item;
    }
    return nearest;
  },
};
