import type { Texture } from 'three';
import type { CarRecord } from '../../car-types';
import { type TextureCache, textureCache } from '../../render/texture-caches/textureCache';
import { textureCacheLocalPngs } from '../../render/texture-caches/textureCacheLocalPngs';
import { textureCacheLocalStorageStrings } from '../../render/texture-caches/textureCacheLocalStorageStrings';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarPhotographer } from './CarPhotographer';
import type { CubbyPlace } from './layout';

/** 1 keeps the pictures for this run of the app, 2 also for the next ones. */
const CACHE_MODE: number = 1;

/** The cars' pictures, each taken once for every look that a car has had. */
export class CarPictures {
  private readonly cache: TextureCache;
  private readonly photographer: CarPhotographer;

  constructor(private readonly controller: ViewsAndUI) {
    this.photographer = new CarPhotographer(controller);
    const lasting = controller.mobile ? textureCacheLocalPngs : textureCacheLocalStorageStrings;
    this.cache = CACHE_MODE === 1 ? textureCache : lasting;
  }

  /**
   * Calls back at a frame's beginning. A car without a picture of its look is loaded for it, and leaves the middle
   * of the hall only while the picture is taken.
   */
  get(look: string, car: CarRecord, place: CubbyPlace, callback: (picture: Texture | null) => void): void {
    const { cache, controller } = this;
    cache.getTexture(look, (known) => {
      const answer = () => callback(known ?? this.take(look, place));
      const answerSoon = () => controller.deferRenderTask(answer);
      if (known) answerSoon();
      else controller.Renderer.changeCar(car, false, answerSoon);
    });
  }

  putCarBack(): void {
    this.photographer.putBack();
  }

  private take(key: string, place: CubbyPlace): Texture | null {
    const { cache } = this;
    const target = this.photographer.take(place);
    if (!target) return null;
    const { texture, width, height } = target;
    if (cache.hasTexture(key)) return texture;
    if (cache === textureCache) {
      cache.setTexture(key, texture);
    } else {
      const pixels = new Uint8Array(width * height * 4);
      this.controller.view.renderer.readRenderTargetPixels(target, 0, 0, width, height, pixels);
      cache.setTexture(key, texture, pixels, width, height);
    }
    return texture;
  }
}
