import { callApp } from '@talvino/host/insideHiddenContext';
import type { GeocodeRequest } from '@talvino/renderer/controllers/data-provider/maps';
import { type Circle, findPanorama, findPlaces, predictPlaces } from './lookups';
import type { Point } from './services';

/** Answers the request of this name. Whatever the vendor's records can do stays behind. */
function reply(name: string, result?: object): void {
  callApp('answerMaps', name, result ? JSON.parse(JSON.stringify(result)) : null);
}
const replyWithList = (name: string) => (list?: object[]) => reply(name, list?.length ? list : undefined);

/** What the app asks its hidden page about places. */
export const __sv = {
  getPanoramaByLocation(name: string, location: Point, radius: number, anySource: boolean): void {
    void findPanorama(location, radius, anySource, (panorama) => reply(name, panorama));
  },
  getAutoComplete(name: string, bounds: Circle | null, query: string): void {
    void predictPlaces(query, bounds, replyWithList(name));
  },
  getGeocode(name: string, request: GeocodeRequest): void {
    void findPlaces(request, replyWithList(name));
  },
};
