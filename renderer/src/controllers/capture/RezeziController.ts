import { AbsoluteBackgroundSprite } from '@talvino/camera-backdrop';
import { setRenderDepth } from '@talvino/engine';
import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import { smoothly } from '../../util/smoothly';
import { getUrlParameter, hasUrlParameter } from '../../util/url-parameters';
import { hideShadow, showShadow } from '../car/shadow';
import { OWN_CAPTION } from '../data-provider/captions';
import type { ViewsAndUI } from '../ViewsAndUI';
import { WaitingMessages } from './WaitingMessages';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    rezezi: RezeziController;
  }
}

const SAVE_PATH = '/api/v1/my_car/save_rezezi_image/';
const MESSAGE_INTERVAL = 3500;
/** Of the backdrop, for which the cameras were placed. */
const UNITS = { width: 14, height: 12 };
/** Pixels for each unit. */
const SCALE = 150;
const FINE = 2;
/** In each direction. */
const TILES = 6;
const WHITE = 0xffffff;
/** Drawn before everything else that is transparent. */
const SHADOW_DEPTH = 1000000;
/** The rest of the way the picture is sent. */
const DRAWN = 0.95;

/** For developers who work on the prints: shows one in place of sending it. */
async function openInWindow(picture: string): Promise<void> {
  const answer = await fetch(picture);
  window.open(URL.createObjectURL(await answer.blob()));
}

/** Makes the picture of the car that the merchandiser prints, and hands it over. */
export class RezeziController {
  private backdrop?: AbsoluteBackgroundSprite;
  private readonly messages = new WaitingMessages('We Got You Some Merch');

  constructor(private readonly controller: ViewsAndUI) {}

  /** Puts the chosen picture behind the car, as the chosen camera sees it. */
  init(_options: object | undefined, done: () => void): void {
    this.showShadow(() => {
      const { camera, changeFocusAndView, environment, userData } = this.controller;
      changeFocusAndView(userData.data.rezeziAngle, environment.settings?.view, undefined, true);
      const { aspect } = camera;
      this.controller.setCameraSize(UNITS.width, UNITS.height);
      this.controller.reframeInstantly();
      this.replaceBackdrop();
      this.controller.setCameraSize(aspect, 1);
      done();
    });
  }

  /** Shows the car's shadow on the white ground, and nothing else of the ground. */
  showShadow(done?: () => void): void {
    showShadow(this.controller, (shadow) => {
      if (shadow) {
        shadow.position.y = 0;
        setRenderDepth(shadow, SHADOW_DEPTH);
      }
      done?.();
    });
  }

  hideShadow(): void {
    hideShadow(this.controller);
  }

  /** Centres the caption on the print. */
  setupText(): void {
    this.controller.massiveText.getTextField().align = 'center';
  }

  /** Builds the scene; then the user writes a caption, or the picture is taken. */
  preview(): void {
    const { controller } = this;
    const { massiveText, mobile, navigation, Renderer, userData } = controller;
    Renderer.changeEnvironment(userData.data.rezeziEnvironment, true, (error) => {
      if (error) {
        // The user has heard of it, and still stands before the last step's list.
        userData.data.rezeziSectionId--;
        return;
      }
      this.init(undefined, () => {
        controller.setRenderRegionRightSquare('rezezi');
        if (userData.data.rezeziCaption === OWN_CAPTION) {
          navigation.go('rezeziTextEditor', () => {
            if (mobile) massiveText.getTextField().editTextWithDialog();
          });
        } else {
          navigation.go('empty', () => this.capture(() => navigation.go('rezeziPreview', smoothly)));
        }
      });
    });
  }

  showAlertMessage(): void {
    this.controller.alert(this.messages.takeNext());
  }

  /** Takes the picture behind the curtain and sends it; `done` runs only when the server has it. */
  capture(done: () => void): void {
    const { onEnterFrameSignal } = this.controller;
    let isSent = false;
    const setProgress = this.controller.showPreloader(
      () => {
        const messages = time.setInterval(() => this.showAlertMessage(), MESSAGE_INTERVAL);
        const showProgress = () => setProgress(DRAWN * this.controller.captureIndex());
        onEnterFrameSignal.add(showProgress);
        // The lists have taken it away with them.
        this.showShadow(() =>
          this.draw((picture) => {
            onEnterFrameSignal.remove(showProgress);
            this.send(picture, (hasSucceeded) => {
              time.clearInterval(messages);
              isSent = hasSucceeded;
              setProgress(1);
            });
          }),
        );
      },
      undefined,
      () => {
        if (isSent) done();
      },
    );
  }

  /** Phones open the picture that was sent where it can be saved. */
  downloadImage(): void {
    const address = this.controller.userData.data.rezeziImageUrl;
    if (!address) return;
    if (host.isInsideHost()) host.openOutside(address);
    else Object.assign(document.createElement('a'), { href: address, download: 'rezezi.jpg' }).click();
  }

  /** Opens the merchandiser's page for the picture. */
  openUrl(): void {
    const { dataProvider, userData } = this.controller;
    const address = userData.data.rezeziImageUrl;
    if (address) host.openOutside(dataProvider.generateRezeziUrl(address));
  }

  private draw(done: (picture: string) => void): void {
    const { environment, userData } = this.controller;
    const fineness = getUrlParameter('quality') === 'high' ? FINE : 1;
    const { width = UNITS.width, height = UNITS.height } = environment.settings ?? {};
    const size = { width: width * SCALE * fineness, height: height * SCALE * fineness };
    const { x, y } = userData.data.captureTileOffset;
    this.controller.captureImageData(
      {
        size,
        tileSize: { width: size.width / TILES, height: size.height / TILES },
        tileOffset: { x: x * fineness, y: y * fineness },
        clearColor: WHITE,
      },
      done,
    );
  }

  /** Calls back with false once the user has heard of the failure. */
  private send(picture: string, done: (hasSucceeded: boolean) => void): void {
    if (hasUrlParameter('rezeziCanvasPreview')) {
      openInWindow(picture);
      done(true);
      return;
    }
    const { alert, analytics, dataProvider, navigation, userData } = this.controller;
    const succeed = (address: string) => {
      userData.changeRezeziImageUrl(address);
      analytics.report('rezeziComplete');
      done(true);
    };
    const car = dataProvider.getCurrentCar();
    if (!car?.rezeziRequest) {
      alert('Error creating Rezezi image');
      done(false);
      navigation.go('rezezi', smoothly);
      return;
    }
    car.rezeziRequest(
      { url: SAVE_PATH, method: 'POST', json: { carHash: picture, carId: car.id } },
      Object.assign(succeed, { onError: () => done(false) }),
    );
  }

  private replaceBackdrop(): void {
    const { camera, environment, userData } = this.controller;
    this.backdrop?.removeFromParent();
    this.backdrop?.dispose();
    this.backdrop = undefined;
    const picture = environment.getTextureDiffuse();
    if (!picture) return;
    // The print does not begin where the view does, and the backdrop fills both.
    const { x, y } = userData.data.captureTileOffset;
    const shift = {
      x: x / (UNITS.width * SCALE) - 0.5 / TILES,
      y: y / (UNITS.height * SCALE) - 0.5 / TILES,
    };
    this.backdrop = new AbsoluteBackgroundSprite(picture, camera, { shift });
    environment.loader?.root?.add(this.backdrop);
  }
}
