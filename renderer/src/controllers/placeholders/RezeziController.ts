import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    rezezi: RezeziController;
  }
}

/** Merchandise printed with the car. */
export class RezeziController {
  constructor(private readonly controller: ViewsAndUI) {}

  /** Takes the picture that is to be printed, and shows it. */
  preview(): void {
    this.controller.navigation.go('rezeziPreview', () => {});
  }

  /** Takes the picture that is to be printed, and sends it. */
  capture(done: () => void): void {
    done();
  }

  /** Opens or saves the picture that was sent. */
  downloadImage(): void {}

  /** Opens the merchandiser's page for the picture. */
  openUrl(): void {}

  /** Centres the caption on the print. */
  setupText(): void {}
}
