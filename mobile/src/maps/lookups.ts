/*
 * Puts questions about places to the maps services and brings the answers into the app's own
 * shape. Each lookup first awaits getServices, then answers through its callback; the returned
 * promise carries no result and may settle before the answer comes. An undefined answer stands for
 * failure, while an empty list means that the service worked but found nothing.
 */
import type {
  GeocodeRequest,
  GeocodeResult,
  Panorama,
  PlacePrediction,
  PredictionOptions,
} from '@talvino/renderer/controllers/data-provider/maps';
import { getServices, type Point, type Rectangle } from './services';

/** Undefined when the service failed, also when the vendor's script has not come. */
type Answer<T> = (found?: T) => void;
export type Circle = NonNullable<PredictionOptions['bounds']>;

const OK = 'OK';
const METRES_PER_DEGREE = 111_320;
const RADIAN = Math.PI / 180;

/** The smallest rectangle round a circle. */
export function getBounds({ location: [latitude, longitude], radius }: Circle): Rectangle {
  const dy = radius / METRES_PER_DEGREE;
  // Degrees of longitude shrink towards the poles, so the width grows: a radius of 1113.2 m gives
  // dy 0.01, and at latitude 60, where the cosine is 0.5, dx 0.02. The floor of 1e-6 avoids
  // dividing by zero at a pole, and 180 caps the half-width at half the globe.
  const dx = Math.min(180, dy / Math.max(1e-6, Math.cos(latitude * RADIAN)));
  return { south: latitude - dy, north: latitude + dy, west: longitude - dx, east: longitude + dx };
}

/** The panorama nearest to a place, in metres around it. */
export async function findPanorama(
  location: Point,
  radius: number,
  anySource: boolean,
  answer: Answer<Panorama>,
): Promise<void> {
  const { streetView } = await getServices();
  if (!streetView) {
    answer();
    return;
  }
  const source = anySource ? 'default' : 'outdoor';
  streetView.getPanorama({ location, radius, preference: 'nearest', source }, (panorama, status) => {
    // Here nothing found and failure look alike to the caller: both answer undefined.
    if (status !== OK || !panorama) {
      answer();
      return;
    }
    const { pano, latLng } = panorama.location;
    // The spread comes first, so that the app's own fields win over any of the same name.
    answer({ ...panorama, id: pano, latitude: latLng.lat, longitude: latLng.lng });
  });
}

/** Places whose names begin like the query; those in the circle are preferred. */
export async function predictPlaces(
  input: string,
  circle: Circle | null | undefined,
  answer: Answer<PlacePrediction[]>,
): Promise<void> {
  const { autocomplete } = await getServices();
  if (!autocomplete) {
    answer();
    return;
  }
  autocomplete.getPlacePredictions(
    { input, ...(circle && { bounds: getBounds(circle) }) },
    (predictions, status) => answer(status === OK ? (predictions ?? []) : undefined),
  );
}

export async function findPlaces(request: GeocodeRequest, answer: Answer<GeocodeResult[]>): Promise<void> {
  const { geocoder } = await getServices();
  if (!geocoder) {
    answer();
    return;
  }
  geocoder.geocode(request, (results, status) => {
    // Any status but OK counts as failure, whatever came with it; OK with null results becomes an
    // empty list below.
    if (status !== OK) {
      answer();
      return;
    }
    answer(
      (results ?? []).map((result) => {
        const { lat, lng } = result.geometry.location;
        return { ...result, id: result.place_id, latitude: lat, longitude: lng };
      }),
    );
  });
}
