/*
 * Gives every lookup the same answer, an error without a result, before the method returns. Place,
 * text and options are ignored, so callers always take their failure path.
 */
import type {
  GeocodeRequest,
  GeocodeResult,
  Panorama,
  PanoramaOptions,
  PlacePrediction,
  PredictionOptions,
} from '@talvino/renderer/controllers/data-provider/maps';
import type { LatitudeLongitude } from '@talvino/renderer/controllers/placeholders/StreetViewDecorator';

type Answer<T> = (error: Error | undefined, result?: T) => void;

/**
 * A function, so that each answer gets an Error of its own.
 */
const notConnected = () => new Error('The maps service is not connected.');

/** Looks places up through the hidden page, which knows the maps vendor. */
export const maps = {
  getPanoramaByLocation(
    _place: LatitudeLongitude,
    _options: PanoramaOptions,
    answer: Answer<Panorama>,
  ): void {
    answer(notConnected());
  },
  getAutoComplete(_text: string, _options: PredictionOptions, answer: Answer<PlacePrediction[]>): void {
    answer(notConnected());
  },
  getGeocode(_request: GeocodeRequest, answer: Answer<GeocodeResult[]>): void {
    answer(notConnected());
  },
};
