import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetViewUI: StreetViewUI;
  }
}

export class StreetViewUI {
  constructor(_controller: ViewsAndUI) {}

  toggleDefaultLocationsOverlay(_open: boolean): void {}
}
