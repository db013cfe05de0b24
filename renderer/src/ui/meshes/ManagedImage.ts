import { InterfaceObject3D } from '@talvino/engine';
import type { Material, Object3D, Texture } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { threeLoadTexture } from '../../util/three-load-texture';
import { makeQuadMaterial, type QuadOptions } from '../2d/quad';
import { GsapValue } from '../controllers/GsapValue';
import type { Widget, WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedUVQuadFade } from './AnimatedQuad';

type Callback = () => void;
type Picture = Material & { map?: Texture | null };

/** What shows the picture: a quad that fades, a round dot, or the like. */
export type ImageMesh = Object3D & Pick<Widget, 'setAnimationValue' | 'changed'> & { material: Material };

export interface ImageMeshParams extends WidgetOptions {
  width?: number;
  height?: number;
  opacity?: number;
  radius?: number;
  material?: Material;
  map?: Texture;
  renderRegion?: InteractiveRenderRegion;
}

export interface ManagedImageOptions extends WidgetOptions {
  ImageMeshClass?: new (options: ImageMeshParams) => ImageMesh;
  imageMeshParams?: ImageMeshParams;
  /** Of the material that the mesh gets when its own options bring none. */
  ImageMaterialClass?: QuadOptions['materialClass'];
  imageMaterialParams?: QuadOptions;
  /** Cuts the picture to the box; otherwise it covers the box and runs past it. */
  fitUvs?: boolean;
  /** Stands in for a picture that does not load. */
  fallbackImage?: string;
  width?: number;
  height?: number;
  maskValue?: GsapValue;
  renderRegion?: InteractiveRenderRegion;
}

/** Loads pictures by address, fits them into a box, and fades from one to the next. */
export class ManagedImage extends AnimatedObject3D {
  /** Nothing, until the first picture is asked for. */
  imageMesh: Object3D & Partial<Pick<ImageMesh, 'setAnimationValue' | 'changed' | 'material'>> =
    new InterfaceObject3D();
  readonly texturesByUrl = new Map<string, Texture>();
  readonly fallbackImage: string;
  readonly fitUvs: boolean;
  imageMeshWidth?: number;
  imageMeshHeight?: number;
  imageMeshAspectRatio = 1;
  textureAspectRatio = 1;
  /** Fades between pictures; never more than the mask from outside. */
  declare maskValue: GsapValue;
  private readonly ImageMeshClass: new (
    options: ImageMeshParams,
  ) => ImageMesh;
  private readonly imageMeshParams: ImageMeshParams;
  private readonly materialOptions: QuadOptions;
  private initd = false;
  /** Counts requests: only the newest may come on screen. */
  private request = 0;

  constructor(options: ManagedImageOptions = {}) {
    const { width, height, renderRegion } = options;
    super(options);
    this.maskValue = new GsapValue({
      durationIn: 0.4,
      easeIn: 'easeOutExpo',
      durationOut: 0.3,
      easeOut: 'easeInExpo',
      maskValue: options.maskValue,
      onUpdate: () => this.animationUpdate(),
    });
    this.ImageMeshClass =
      options.ImageMeshClass ??
      (AnimatedUVQuadFade as unknown as new (
        options: ImageMeshParams,
      ) => ImageMesh);
    this.imageMeshParams = {
      animationDurationIn: 0.25,
      animationDurationOut: 0.25,
      opacity: 1,
      renderRegion,
      width: 100,
      height: 100,
      ...options.imageMeshParams,
    };
    this.materialOptions = {
      opacity: 0,
      ...options.imageMaterialParams,
      materialClass: options.ImageMaterialClass,
    };
    this.fitUvs = options.fitUvs ?? false;
    this.fallbackImage = options.fallbackImage ?? 'notFound.jpg';
    this.imageMeshWidth = width;
    this.imageMeshHeight = height;
    if (width && height) this.imageMeshAspectRatio = width / height;
  }

  get imageMaterial(): Picture | undefined {
    return this.initd ? (this.imageMesh.material as Picture) : undefined;
  }

  setSize(width: number, height: number): void {
    this.imageMeshWidth = width;
    this.imageMeshHeight = height;
    this.imageMeshAspectRatio = width / height;
    this.updateLayout();
  }

  prepareImage(url: string, callback?: (texture: Texture) => void): void {
    // An address that fails stands for the fallback from then on.
    const finish = (loaded: Texture) => {
      this.texturesByUrl.set(url, loaded);
      callback?.(loaded);
    };
    const texture = threeLoadTexture(url, {}, (_error, loaded) => {
      if (loaded) finish(loaded);
      else if (url !== this.fallbackImage) this.prepareImage(this.fallbackImage, finish);
    });
    this.texturesByUrl.set(url, texture);
    if (!this.initd) this.makeMesh(texture);
  }

  showImage(url: string, callback?: Callback): void {
    const texture = this.texturesByUrl.get(url);
    const material = this.imageMaterial;
    if (!texture || !material) return;
    const request = ++this.request;
    if (material.map !== texture && callback && this.imageMesh.parent === this) {
      this.maskValue.hide(() => {
        if (request === this.request) this.reveal(texture, callback);
        else callback();
      });
    } else {
      this.reveal(texture, callback);
    }
  }

  readonly prepareAndShowImage = (url: string, callback?: Callback): void => {
    const request = ++this.request;
    this.prepareImage(url, () => {
      // A picture that comes late must not take the place of a newer one.
      if (request === this.request) this.showImage(url, callback);
      else callback?.();
    });
  };

  abruptlyPrepareAndShowImage(url: string, callback?: Callback): void {
    this.setAnimationValue(0);
    this.maskValue.setValue(0);
    this.prepareAndShowImage(url, callback);
  }

  /** Takes the picture away, and lets go of all that were loaded until now. */
  retire(callback?: Callback): void {
    this.request++;
    const loaded = [...this.texturesByUrl];
    const finish = () => {
      const isReplaced = loaded.every(([, texture]) => texture !== this.imageMaterial?.map);
      if (!isReplaced || !loaded.length) this.remove(this.imageMesh);
      for (const [url, texture] of loaded) {
        texture.dispose();
        if (this.texturesByUrl.get(url) === texture) this.texturesByUrl.delete(url);
      }
      this._changed = true;
      callback?.();
    };
    if (callback) {
      this.maskValue.hide(finish);
    } else {
      this.maskValue.setValue(0);
      finish();
    }
  }

  /** Fetches another picture when the old one has faded, which is then let go of. */
  replaceImage(url: string): void {
    this.retire(() => this.prepareAndShowImage(url || this.fallbackImage, () => {}));
  }

  clearImages(): void {
    for (const texture of this.texturesByUrl.values()) texture.dispose();
    this.texturesByUrl.clear();
  }

  override dispose(): void {
    this.request++;
    this.clearImages();
    super.dispose();
  }

  updateTextureAspectRatio(): void {
    const { width, height } = sizeOf(this.imageMaterial?.map);
    if (width && height) this.textureAspectRatio = width / height;
    this.updateLayout();
  }

  updateLayout(): void {
    const { imageMesh, imageMeshWidth, imageMeshHeight, textureAspectRatio } = this;
    const picture = sizeOf(this.imageMaterial?.map);
    const width = imageMeshWidth || picture.width;
    // With a width alone the picture keeps its own shape.
    const height = imageMeshHeight || (imageMeshWidth ? width / textureAspectRatio : picture.height);
    const ratio = this.imageMeshAspectRatio / textureAspectRatio;
    imageMesh.scale.set(width, -height, 1);
    if (imageMeshWidth && imageMeshHeight) {
      if (this.fitUvs && imageMesh instanceof AnimatedUVQuadFade) cropTo(imageMesh, ratio);
      else if (ratio > 1) imageMesh.scale.y *= ratio;
      else imageMesh.scale.x /= ratio;
    }
    this._changed = true;
    this.animationUpdate();
  }

  /** Only the picture fades when another takes its place: in a menu the widget keeps its room. */
  override animationUpdate(): void {
    this.imageMesh.setAnimationValue?.(Math.min(this.animationValue.value, this.maskValue.value));
    this._changed = true;
  }

  override changed(): boolean {
    const hasChanged = this._changed;
    this._changed = false;
    return (this.imageMesh.changed?.() ?? false) || hasChanged;
  }

  private makeMesh(map: Texture): void {
    const params = this.imageMeshParams;
    params.material ??= makeQuadMaterial({ ...this.materialOptions, map });
    params.map = map;
    this.imageMesh = new this.ImageMeshClass(params);
    this.initd = true;
    this.add(this.imageMesh);
    this.updateLayout();
  }

  private reveal(texture: Texture, callback?: Callback): void {
    const { imageMesh, imageMaterial: material } = this;
    if (imageMesh.parent !== this) this.add(imageMesh);
    const former = material!.map;
    material!.map = texture;
    // Loading an address again replaces its texture, which is not in the list any more.
    if (former && former !== texture && ![...this.texturesByUrl.values()].includes(former)) former.dispose();
    this.updateTextureAspectRatio();
    this.maskValue.show(callback);
  }
}

function sizeOf(texture?: Texture | null): { width: number; height: number } {
  const { width = 0, height = 0 } = (texture?.image as { width?: number; height?: number } | null) ?? {};
  return { width, height };
}

/** Shows the middle of a picture; a ratio above 1 cuts above and below, one below 1 at the sides. */
function cropTo({ geometry }: AnimatedUVQuadFade, ratio: number): void {
  const u = Math.min(1, ratio) / 2;
  const v = Math.min(1, 1 / ratio) / 2;
  const { position, uv } = geometry.attributes;
  for (let i = 0; i < uv!.count; i++) {
    uv!.setXY(i, 0.5 + Math.sign(position!.getX(i)) * u, 0.5 + Math.sign(position!.getY(i)) * v);
  }
  uv!.needsUpdate = true;
}
