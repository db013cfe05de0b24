import records from './places.json';

type Location = [latitude: number, longitude: number];

export interface Place {
  id: string;
  name: string;
  region: string;
  country: string;
  location: Location;
  /** What people type who look for it. */
  terms: string[];
  /** The place's picture where it has none of its own; null when there is nothing to be seen. */
  picture?: string | null;
  /** Taken by a user, as one picture. */
  photo?: boolean;
}

/** The first ones are those that the app offers by itself. */
export const places = records as Place[];

const EARTH_RADIUS = 6_371_000;
const RADIAN = Math.PI / 180;

/** In metres. */
function distance([latitude, longitude]: Location, [toLatitude, toLongitude]: Location): number {
  const dy = Math.sin(((toLatitude - latitude) * RADIAN) / 2);
  const dx = Math.sin(((toLongitude - longitude) * RADIAN) / 2);
  const share = dy * dy + Math.cos(latitude * RADIAN) * Math.cos(toLatitude * RADIAN) * dx * dx;
  return 2 * EARTH_RADIUS * Math.asin(Math.sqrt(Math.min(1, share)));
}

const nearest = (location: Location, among: Place[]) =>
  among.reduce((best, place) =>
    distance(location, place.location) < distance(location, best.location) ? place : best,
  );

export const hasPicture = ({ picture }: Place): boolean => picture !== null;

/**
 * Where one can stand. There are few places here and users everywhere: a user at none of them is taken to the
 * nearest one, however far that is.
 */
export function findStandpoint(location: Location, radius: number): Place | undefined {
  const here = nearest(location, places);
  if (distance(location, here.location) <= radius) return hasPicture(here) ? here : undefined;
  return nearest(location, places.filter(hasPicture));
}

export const describe = ({ name, region, country }: Place): string => `${name}, ${region}, ${country}`;

/** Places with a word that begins so. */
export function searchPlaces(text: string): Place[] {
  const wanted = text.trim().toLowerCase();
  if (!wanted) return [];
  return places.filter(
    (place) =>
      describe(place).toLowerCase().startsWith(wanted) ||
      place.terms.some((term) => ` ${term}`.includes(` ${wanted}`)),
  );
}
