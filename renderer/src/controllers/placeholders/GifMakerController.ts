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
  constructor(_controller: ViewsAndUI) {}

  /** Sends a finished GIF to the server; the model fills it in. */
  upload(_gif: string, callback: (error: Error | undefined, answer?: UploadAnswer) => void): void {
    callback(new Error('GIFs cannot be sent yet.'));
  }
}
