import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    gifMaker: GifMakerController;
  }
}

export interface UploadAnswer {
  destination: string;
  filename: string;
}

export class GifMakerController {
  constructor(private readonly controller: ViewsAndUI) {}

  goBackToCustomizer(): void {
    this.controller.navigation.go('customizer', () => {});
  }

  /** Makes and sends the GIF, then lets the user choose whom to share it with. */
  uploadAndShare(): void {
    this.controller.gui2d.getMoviePreview().extras.showShare(() => {});
  }

  uploadAndCopyLinkToClipboard(): void {}

  onSelectShareFacebook(): void {}

  onSelectShareTwitter(): void {}

  onSelectShareTumblr(): void {}

  onSelectSharePinterest(): void {}

  onSelectShareEmail(): void {}

  onSelectShareDownload(): void {}

  onSelectShareLink(): void {}

  /** Sends a finished GIF to the server; the model fills it in. */
  upload(_gif: string, callback: (error: Error | undefined, answer?: UploadAnswer) => void): void {
    callback(new Error('GIFs cannot be sent yet.'));
  }
}
