import { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetView: StreetView;
  }
}

export type LatitudeLongitude = [latitude: number, longitude: number];

export interface PanoramaRequest {
  location: LatitudeLongitude;
  id: string;
  tiles: unknown;
  params?: object;
}

/** The panorama of a real place around the car. */
export interface StreetView {
  getLocation(): LatitudeLongitude;
  /** The location last shown by the section, while it is entered. */
  previousLocation?: LatitudeLongitude;
  setAllowDraggingCar(allowed: boolean): void;
  /** Turns the car about its upright axis, by an angle in radians. */
  setRotation(angle: number): void;
  getShareQuery(car: { id: number }): string;
  load(
    request: PanoramaRequest,
    done: () => void,
  ): { onProgressSignal: Signal<[count: number, total: number]> };
  cleanUp: () => void;
}

export function StreetViewDecorator(controller: ViewsAndUI): void {
  controller.streetView = {
    getLocation: () => [0, 0],
    setAllowDraggingCar() {},
    setRotation() {},
    getShareQuery: ({ id }) => `id=${id}`,
    load(_request, done) {
      done();
      return { onProgressSignal: new Signal() };
    },
    cleanUp() {},
  };
}
