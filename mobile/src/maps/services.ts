import { deployment } from '@talvino/deployment/services';
import type { GeocodeRequest, PlacePrediction } from '@talvino/renderer/controllers/data-provider/maps';
import { loadScript } from '../util/loadScript';

/** A place as the maps vendor writes it. */
export interface Point {
  lat: number;
  lng: number;
}
export interface Rectangle {
  south: number;
  west: number;
  north: number;
  east: number;
}

type Answer<T> = (result: T | null, status: string) => void;

/** What the vendor's script brings; a part may be missing. */
interface MapServices {
  StreetViewService?: new () => {
    getPanorama(
      request: { location: Point; radius: number; preference: 'nearest'; source: 'default' | 'outdoor' },
      answer: Answer<VendorPanorama>,
    ): void;
  };
  Geocoder?: new () => {
    geocode(request: GeocodeRequest, answer: Answer<VendorPlace[]>): void;
  };
  /** Completes what is typed into a field of the page. */
  Autocomplete?: new (
    input: HTMLInputElement,
  ) => {
    setBounds(bounds: Rectangle): void;
    addListener(event: 'place_changed', listener: () => void): void;
    getPlace(): VendorPlace;
  };
  AutocompleteService?: new () => {
    getPlacePredictions(
      request: { input: string; bounds?: Rectangle },
      answer: Answer<PlacePrediction[]>,
    ): void;
  };
}

export interface VendorPanorama {
  location: { pano: string; latLng: Point };
}
export interface VendorPlace {
  place_id: string;
  geometry: { location: Point };
}

declare global {
  var mapServices: MapServices | undefined;
}

function createServices() {
  const { StreetViewService, Geocoder, Autocomplete, AutocompleteService } = globalThis.mapServices ?? {};
  return {
    streetView: StreetViewService && new StreetViewService(),
    geocoder: Geocoder && new Geocoder(),
    autocomplete: AutocompleteService && new AutocompleteService(),
    createAutocomplete: Autocomplete && ((input: HTMLInputElement) => new Autocomplete(input)),
  };
}

function loadServices(): Promise<void> {
  const query = new URLSearchParams({ v: '3.24', libraries: 'places' });
  if (deployment.mapsKey) query.set('key', deployment.mapsKey);
  return loadScript(`${deployment.mapsScript}?${query}`);
}

let services: Promise<ReturnType<typeof createServices>> | undefined;

/** The vendor's services, loaded when they are first asked for. */
export function getServices(): Promise<ReturnType<typeof createServices>> {
  services ??= loadServices().then(() => {
    // The script could not be had: the next request asks for it again.
    if (!globalThis.mapServices) services = undefined;
    return createServices();
  });
  return services;
}
