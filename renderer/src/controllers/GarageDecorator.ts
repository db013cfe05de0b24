// TEMPORARY
import type { CarRecord } from '../car-types';
import type { ViewsAndUI } from './ViewsAndUI';

declare module './ViewsAndUI' {
  interface ViewsAndUI {
    garageVisible: boolean;
    garageChanged(): boolean;
    populateGarage(cars: CarRecord[], onProgress?: (share: number) => void, done?: () => void): void;
    environmentInitGarage(): void;
    environmentCleanupGarage(): void;
  }
}
export function GarageDecorator(controller: ViewsAndUI): void {
  Object.assign(controller, {
    garageVisible: false,
    garageChanged: () => false,
    // Neither the cars nor the progress callback is used. `done` runs at once, before this call
    // returns, so a caller that goes on from there is not left waiting.
    populateGarage: (_c: unknown, _p: unknown, done?: () => void) => done?.(),
    environmentInitGarage() {},
    environmentCleanupGarage() {},
  });
}
