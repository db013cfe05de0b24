import { PATIENCE, time, withPatience } from '@talvino/time';
import { DoubleSide, MeshBasicMaterial, OrthographicCamera, Scene, Texture } from 'three';
import { AnimatedQuadFade } from '../../ui/meshes/AnimatedQuad';
import { askAgainLater } from '../../util/askAgainLater';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;
type Address = string | (() => string);

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    splash: SplashLayer;
    /** The right region must be cleared before the car layer is drawn. */
    shouldClear: boolean;
  }
}

const FADE = 0.25;
/** A section that uses a picture without having prepared it gets it after this many milliseconds. */
const UNPREPARED_DELAY = 2000;
/** After a picture that never came, the next ones have this many milliseconds: a silent server holds up the app once. */
const LITTLE_PATIENCE = 2000;

/** Pictures of editions have their car at the right, beside room for words. */
const EDITION = /\/car-select-[^/]*$/;

const resolve = (address: Address) => (typeof address === 'function' ? address() : address);
const log = (...words: string[]) => console.log(`splashDecorator: ${words.join(' ')}`);

/** A picture that fills the right region in place of the car, and is post-processed as the car is. */
class SplashLayer {
  retired = true;
  private readonly scene = new Scene();
  private readonly camera = new OrthographicCamera(0, window.innerWidth, 0, window.innerHeight, -300, 100);
  private readonly textures = new Map<string, Texture>();
  private readonly failed = new Set<string>();
  private readonly material = new MeshBasicMaterial({ transparent: true, side: DoubleSide, opacity: 0 });
  private quad?: AnimatedQuadFade;
  private shownUrl?: string;
  private patience = PATIENCE;

  constructor(private readonly controller: ViewsAndUI) {}

  /** Loads a picture; calls back when it can be used. */
  prepareImage(address: Address, whenLoaded?: Done): void {
    const url = resolve(address);
    log('prepareImage', url);
    if (this.textures.has(url)) {
      whenLoaded?.();
      return;
    }
    if (this.retired) this.activate();
    const source = this.failed.has(url) ? this.controller.paths.defaultCarImageHiRes : url;
    this.load(url, source, whenLoaded);
  }

  showImage(address: Address, whenLoaded?: Done, whenShown?: Done): void {
    const url = resolve(address);
    log('showImage', url);
    if (this.retired) this.activate();
    const { quad } = this;
    this.prepareImage(url, () => {
      whenLoaded?.();
      // Retired while the picture was loading: the caller goes on without it.
      if (quad === this.quad) this.useImage(url, whenShown);
      else whenShown?.();
    });
  }

  /** Puts a prepared picture on screen, fading when the caller waits for it. */
  useImage(address: Address, whenShown?: Done): void {
    const url = resolve(address);
    log('useImage', url, whenShown ? 'animate' : 'instant');
    const texture = this.textures.get(url);
    const { quad } = this;
    if (!quad) {
      // The car has the layer again.
      whenShown?.();
      return;
    }
    if (!texture) {
      console.error('Delaying image load by 2sec');
      time.setTimeout(() => {
        console.error(
          "Image isn't loaded. It must be explicitly loaded beforehand or simply use show(url) instead.",
        );
        this.showImage(url, undefined, whenShown);
      }, UNPREPARED_DELAY);
      return;
    }
    const { value } = quad.animationValue;
    if (this.shownUrl !== url && this.shownUrl !== undefined && value > 0) {
      if (whenShown) {
        quad.hide(() => {
          // Retired while the old picture faded, and perhaps at work again with others.
          if (quad !== this.quad) {
            whenShown();
            return;
          }
          this.shownUrl = undefined;
          this.useImage(url, whenShown);
        });
      } else {
        this.setPicture(url, texture);
      }
    } else if (value < 1 || this.shownUrl !== url) {
      this.setPicture(url, texture);
      const forgetCar = () => {
        this.scene.background = null;
      };
      if (!whenShown) forgetCar();
      quad.show(
        whenShown &&
          (() => {
            forgetCar();
            whenShown();
          }),
      );
    } else {
      whenShown?.();
    }
  }

  /** A plain surface or the stock picture stands in for what could not be had, until that comes. */
  private readonly askAgain = () => {
    const { failed, textures } = this;
    const urls = [...failed];
    failed.clear();
    for (const url of urls) {
      const substitute = textures.get(url);
      if (!substitute) continue;
      threeLoadTexture(url, (_error, picture) => {
        if (textures.get(url) !== substitute) {
          picture?.dispose();
        } else if (picture) {
          textures.set(url, picture);
          substitute.dispose();
          if (this.shownUrl === url) this.setPicture(url, picture);
        } else {
          failed.add(url);
          askAgainLater(this.askAgain);
        }
      });
    }
  };

  hasImage(url: string): boolean {
    return this.textures.has(url);
  }

  clearImages(): void {
    log('clearImages');
    for (const [url, texture] of this.textures) {
      log('clearImage:', url);
      texture.dispose();
    }
    this.textures.clear();
    this.shownUrl = undefined;
  }

  /** Gives the layer back to the car. */
  retire(): void {
    const { controller, quad } = this;
    if (!quad) return;
    log('retire');
    controller.postProcessedRenderTarget?.setCamera(controller.camera);
    controller.postProcessedRenderTarget?.setScene(controller.sceneCarAndEnvironment);
    this.scene.remove(quad);
    this.scene.background = null;
    this.material.dispose();
    this.quad = undefined;
    this.clearImages();
    controller.renderRegionRightFramedSquare.stopListeningForChange(this.layOut);
    controller._view3dChanged = true;
    this.retired = true;
    controller.shouldClear = false;
    controller.view3dChanged = controller.readView3dChanged;
  }

  private activate(): void {
    const { controller } = this;
    const quad = new AnimatedQuadFade({
      material: this.material,
      opacity: 1,
      animationDurationIn: FADE,
      animationDurationOut: FADE,
    });
    this.quad = quad;
    this.scene.add(quad);
    // The car layer is drawn anew exactly when the picture changes.
    controller.view3dChanged = () => quad.changed();
    this.retired = false;
    controller.shouldClear = true;
    const { postProcessedRenderTarget: target } = controller;
    // The first picture comes in over the car. Under a list, the car was drawn for the cells last.
    if (target && !controller.view3dCovered) this.scene.background = target.copyLastFrame();
    target?.setCamera(this.camera);
    target?.setScene(this.scene);
    controller.renderRegionRightFramedSquare.listenForChange(this.layOut);
  }

  private load(url: string, source: string, whenLoaded?: Done): void {
    const begin = time.now();
    const end = (_error?: Error, loaded?: Texture) => {
      if (loaded) this.patience = PATIENCE;
      else if (time.now() - begin >= this.patience) this.patience = LITTLE_PATIENCE;
      if (loaded) {
        // A section may have used it already: only now is its shape known.
        if (this.shownUrl === url) this.setPicture(url, loaded);
        whenLoaded?.();
        return;
      }
      this.failed.add(url);
      askAgainLater(this.askAgain);
      this.textures.delete(url);
      if (source === this.controller.paths.defaultCarImageHiRes) {
        // Not even the stock picture can be had: a plain surface lets everything go on.
        if (!this.retired) this.textures.set(url, new Texture());
        whenLoaded?.();
      } else if (this.retired) {
        whenLoaded?.();
      } else {
        this.prepareImage(url, whenLoaded);
      }
    };
    this.textures.set(url, threeLoadTexture(source, withPatience(source, end, this.patience)));
  }

  private setPicture(url: string, texture: Texture): void {
    const { material } = this;
    this.shownUrl = url;
    if (!material.map !== !texture) material.needsUpdate = true;
    material.map = texture;
    const { x, y, width, height } = this.controller.renderRegionRightFramedSquare;
    this.layOut(x, y, width, height);
  }

  /** Covers the region, cropping the picture where its shape is another, but never the car of an edition. */
  private readonly layOut = (_x: number, _y: number, width: number, height: number) => {
    const { quad, camera, material } = this;
    if (!quad) return;
    camera.right = width;
    camera.bottom = height;
    camera.updateProjectionMatrix();
    const image = material.map?.image as { width: number; height: number } | undefined;
    const stretch = width / height / (image?.width ? image.width / image.height : 1);
    quad.scale.set(width * Math.max(1, 1 / stretch), -height * Math.max(1, stretch), 1);
    const middle = EDITION.test(this.shownUrl ?? '') ? width - quad.scale.x / 2 : width / 2;
    quad.position.set(middle, height / 2, 0);
    quad._changed = true;
  };
}

export function SplashDecorator(controller: ViewsAndUI): void {
  controller.splash = new SplashLayer(controller);
  controller.shouldClear = true;
}
