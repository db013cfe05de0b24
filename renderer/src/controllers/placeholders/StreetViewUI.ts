import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    streetViewUI: StreetViewUI;
  }
}

export class StreetViewUI {
  constructor(_controller: ViewsAndUI) {}

  showDefaultLocationsOverlay(): void {}

  hideDefaultLocationsOverlay(): void {}

  toggleDefaultLocationsOverlay(_open: boolean): void {}
}
