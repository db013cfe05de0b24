import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import { hashCar, hashMovie, md5Hex } from '../../util/hashes';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import { WaitingMessages } from './WaitingMessages';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    gifMaker: GifMakerController;
  }
}

export interface UploadAnswer {
  destination: string;
  filename: string;
}

type UploadCallback = (error: Error | undefined, answer?: UploadAnswer) => void;

const STEPS = 10;
const STEP_TIME = 2000;
/** Share pages open in windows without the browser's own bars. */
const WINDOW = 'toolbar=0,location=0,menubar=0';

/** Makes a GIF of the film, sends it to the server, and hands out its link. */
export class GifMakerController {
  private busy = false;
  /** What the last GIF shows, and where it lies. */
  private lastSubject?: string;
  private lastUpload?: UploadAnswer;
  private readonly messages = new WaitingMessages('We Got You a GIF');
  private progressTimer?: number;
  private setProgress: (progress: number) => void = () => {};

  constructor(private readonly controller: ViewsAndUI) {}

  goBackToCustomizer(): void {
    this.controller.navigation.go('customizer', smoothly);
  }

  /** Makes and sends the GIF, then lets the user choose whom to share it with. */
  uploadAndShare(): void {
    const { analytics, userData, gui2d } = this.controller;
    analytics.data.download = 'gif';
    analytics.data.share.type = 'gif';
    this.withLink((link) => {
      userData.changeLatestGifUrl(link);
      gui2d.getMoviePreview().extras.showShare(smoothly);
    });
  }

  uploadAndCopyLinkToClipboard(callback?: (link: string) => void): void {
    this.withLink((link) => {
      this.copyToClipboard(link);
      callback?.(link);
    });
  }

  /** The clipboard itself says whether it took the text. */
  copyToClipboard(text: string): void {
    this.controller.clipboard.store(text);
  }

  /** Answers with the last upload when nothing has changed since; while a GIF is on its way, not at all. */
  generateAndUpload(callback: UploadCallback): void {
    if (this.busy) return;
    this.busy = true;
    const finish: UploadCallback = (error, answer) => {
      this.busy = false;
      this.gifServerUploadPreloaderHide();
      // What has failed must be made again, whatever was sent before.
      if (answer) this.lastUpload = answer;
      else this.lastSubject = undefined;
      callback(error, answer);
    };

    const subject = this.describeSubject();
    if (subject === this.lastSubject) {
      finish(undefined, this.lastUpload);
      return;
    }
    this.lastSubject = subject;
    const { Renderer, analytics } = this.controller;
    Renderer.captureGifData(
      (gif) => {
        if (!gif) {
          finish(new Error('The GIF could not be made.'));
          return;
        }
        this.controller.alert(this.messages.pickFirst());
        this.getButtons().disableButtons();
        this.upload(gif, finish);
      },
      () => {
        // A quick upload has ended before the curtain opens.
        if (this.busy) this.gifServerUploadPreloaderShow();
      },
    );
    analytics.report('gif:content:action');
  }

  /** Sends a finished GIF to the server; the model fills it in. */
  upload(_gif: string, callback: UploadCallback): void {
    callback(undefined, { destination: 'destination', filename: `${md5Hex(this.describeSubject())}.gif` });
  }

  showAnAlertMessage(): void {
    this.controller.alert(this.messages.takeNext());
  }

  /** An upload does not tell how far it is, so the curtain keeps the user company for a while. */
  gifServerUploadPreloaderShow(): void {
    this.gifServerUploadPreloaderHide();
    let step = 0;
    this.setProgress = this.controller.showPreloader();
    this.progressTimer = time.setInterval(() => {
      if (step === STEPS) {
        this.gifServerUploadPreloaderHide();
        return;
      }
      step++;
      this.setProgress(step / STEPS);
      this.showAnAlertMessage();
    }, STEP_TIME);
  }

  /** Clears the messages at once, not with the curtain: what came of the upload is told after them. */
  gifServerUploadPreloaderHide(): void {
    if (this.progressTimer === undefined) return;
    time.clearInterval(this.progressTimer);
    this.progressTimer = undefined;
    this.controller.messageOverlay.clearMessages();
    this.setProgress(1);
  }

  onSelectShareFacebook(): void {
    this.share('gifMaker.facebook', 'facebook', `${WINDOW},height=594,width=800`);
  }

  onSelectShareTwitter(): void {
    this.share('gifMaker.twitter', 'twitter', `${WINDOW},height=300,width=500`);
  }

  onSelectShareTumblr(): void {
    this.share('gifMaker.tumblr', 'tumblr', WINDOW);
  }

  onSelectSharePinterest(): void {
    this.share('gifMaker.pinterest', 'pinterest', `${WINDOW},height=600,width=800`);
  }

  onSelectShareEmail(): void {
    this.share('gifMaker.Email', 'email', WINDOW);
  }

  onSelectShareDownload(): void {
    this.share('gifMaker.locally', 'url', undefined, '');
  }

  onSelectShareLink(): void {
    this.share('gifMaker.Link', 'url', undefined, this.controller.analytics.data.share.socialNetwork);
  }

  /** Where the last GIF is shared in a browser; phones have a share sheet instead. */
  getGifShareUrl(network: string): string | undefined {
    if (host.isInsideHost()) {
      console.log('Not available for mobile.');
      return undefined;
    }
    const { share, userData } = this.controller;
    const { desktopShare } = share;
    const { latestGifUrl } = userData.data;
    const address =
      network === 'facebook'
        ? desktopShare?.facebookShareGif()
        : desktopShare?.gifShare(latestGifUrl, latestGifUrl)[network];
    if (address === undefined) throw new Error('Platform is not available.');
    return address;
  }

  private share(key: string, network: string, features?: string, socialNetwork = network): void {
    if (host.isInsideHost()) this.controller.share.attempt(key);
    else window.open(this.getGifShareUrl(network), '_blank', features);
    this.controller.analytics.data.share.socialNetwork = socialNetwork;
  }

  private withLink(use: (link: string) => void): void {
    this.generateAndUpload((error, answer) => {
      if (answer) {
        use(`${this.controller.paths.cloudUrl}/${answer.destination}/${answer.filename}`);
      } else {
        console.error('The GIF was not sent:', error?.message);
        this.controller.alert(error ?? 'The GIF could not be sent.');
      }
      this.getButtons().enableButtons();
    });
  }

  private getButtons() {
    return this.controller.gui2d.getMoviePreview().extras.getRendered().buttonBar;
  }

  /** All that is seen in the GIF: the car, the film with its caption, and the surroundings. */
  private describeSubject(): string {
    const { Renderer, movieMaker } = this.controller;
    const car = Renderer.currentCar;
    return [car && hashCar(car), hashMovie(movieMaker.clips), Renderer.getEnvironment()].join(' ');
  }
}
