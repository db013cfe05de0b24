/**
 * Offers ready-made places, each with a name, a latitude and longitude in degrees and an icon. The
 * order matters: the street view falls back to the first entry while no location is set.
 */
export type LatitudeLongitude = [latitude: number, longitude: number];

export interface PresetLocation {
  name: string;
  location: LatitudeLongitude;
  /** Sprite. */
  icon: string;
}

/** Places for a car to stand in that need no search. */
export const defaultStreetviewLocations: readonly PresetLocation[] = [
  { name: 'New York', location: [40.768492, -73.985151], icon: 'default-location-nyc.png' },
  { name: 'Paris', location: [48.8594282, 2.2940661], icon: 'default-location-paris.png' },
  { name: 'Tokyo', location: [35.7140387, 139.7966635], icon: 'default-location-tokyo.png' },
  { name: 'Rio', location: [-22.9850969, -43.1890846], icon: 'default-location-brazil.png' },
];
