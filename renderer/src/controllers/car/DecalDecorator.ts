import { UVProjectionFactory } from '@talvino/decal-projection';
import { time } from '@talvino/time';
import { Mesh, Texture } from 'three';
import { askAgainLater } from '../../util/askAgainLater';
import { threeLoadTexture } from '../../util/three-load-texture';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { CarMesh } from './CarDecorator';
import { decalThrowers } from './decal-throwers';

type Done = () => void;

/** A picture, and how it is thrown onto the car. */
export interface DecalCustomData {
  /** Path below the assets; "none" for no picture. */
  texture: string;
  /** -1 for no projection. */
  projector: number;
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    decals: Decals;
  }
}

interface Decals {
  load(decal: unknown, done?: Done): void;
  apply(decal: unknown): void;
  isLoaded(decal: unknown): boolean;
  getCurrent(): DecalCustomData | undefined;
}

const NONE = 'none';
/** Each takes up to 3 MB of the GPU's memory. */
const KEPT_PICTURES = 3;
const PAINTED = 'carPaint';
/** Saved cars of other people name files: they may not leave the assets. */
const isSafePath = (path: string) => !/\.\.|[:\\%]|^\//.test(path);

function conform(decal: unknown): DecalCustomData {
  if (typeof decal !== 'object' || decal === null) return { texture: NONE, projector: -1 };
  const record = decal as DecalCustomData;
  if (!record.texture || !isSafePath(record.texture)) record.texture = NONE;
  return record;
}

/** Lays pictures over the car's paint, in the colour of its second layer. */
export function DecalDecorator(controller: ViewsAndUI): void {
  const { car } = controller;
  const textures = new Map([[NONE, new Texture()]]);
  /** Pictures that the GPU has got, the latest last. */
  const shownPictures = new Set<string>();
  /** Pictures that could not be had: no car waits for them, and they are asked for again when next chosen. */
  const lostPictures = new Set<string>();
  const factory = new UVProjectionFactory();
  const debug = hasUrlParameter('debug');
  let current: DecalCustomData | undefined;
  let lastAspect = 0;
  let lastProjector = -1;

  const material = () => controller.carMaterials.carPaintWithDecalsMaterial;

  const rebuild = (projector: number, aspect: number) => {
    factory.removeAllMeshes();
    for (const projector of factory.uvProjectors.toReversed()) factory.destroyProjector(projector);
    factory.scene = car.root;
    if (projector === -1) return;
    car.root.traverse((node) => {
      if (node instanceof Mesh && (node as CarMesh).materialName === PAINTED) factory.addMesh(node);
    });
    for (const { stretch = 1, ...options } of decalThrowers[projector] ?? [])
      factory.createProjector({ ...options, debug, aspect: aspect * stretch });
    factory.update(true);
  };

  /** A list of decals tries one after the other on; the car needs its own again as soon as the list goes. */
  const forgetOldPictures = (shown: string) => {
    if (shown === NONE) return;
    shownPictures.delete(shown);
    shownPictures.add(shown);
    const own = conform(controller.Renderer.currentCar?.parts?.current?.decals?.customData).texture;
    for (const name of shownPictures) {
      if (shownPictures.size <= KEPT_PICTURES) return;
      if (name === own) continue;
      textures.get(name)?.dispose();
      textures.delete(name);
      shownPictures.delete(name);
    }
  };

  controller.decals = {
    load(decal, done = () => {}) {
      const { texture, projector } = conform(decal);
      const isHere = () => textures.has(texture) && !lostPictures.has(texture);
      if (texture === NONE || projector === -1) {
        time.setTimeout(done, 0);
      } else if (isHere()) {
        done();
      } else {
        threeLoadTexture(controller.paths.assets + texture, (error, loaded) => {
          // Asked for twice: the car may wear the one that came first.
          if (isHere()) {
            done();
            return;
          }
          if (error) {
            console.error(error.message);
            lostPictures.add(texture);
            askAgainLater(() => {
              if (current?.texture === texture)
                controller.decals.load(current, () => controller.decals.apply(current));
            });
          } else {
            lostPictures.delete(texture);
          }
          textures.set(texture, loaded ?? new Texture());
          done();
        });
      }
    },

    apply(decal) {
      const wanted = conform(decal);
      const { texture, projector = -1 } = wanted;
      const picture = textures.get(texture) ?? null;
      const shown = material().uniforms.decalsMaskTexture!;
      if (decal && wanted === current && picture === shown.value) return;
      current = wanted;
      const { width = 1, height = 1 } = (picture?.image as { width?: number; height?: number } | null) ?? {};
      const aspect = width / height;
      shown.value = picture;
      forgetOldPictures(texture);
      if (aspect !== lastAspect || projector !== lastProjector) rebuild(projector, aspect);
      lastAspect = aspect;
      lastProjector = projector;
      controller.onPartChangedSignal.dispatch(
        'decals',
        controller.dataProvider.getPartIndexInCategory('decals'),
      );
      controller._view3dChanged = true;
    },

    isLoaded: (decal) => textures.has(conform(decal).texture),
    getCurrent: () => current,
  };

  car.onNewMeshSignal.add((mesh) => {
    if (mesh.materialName !== PAINTED) return;
    mesh.material = material();
    if (lastProjector === -1) return;
    factory.addMesh(mesh);
    factory.update();
  });
  car.onMeshDestroySignal.add((mesh) => {
    if (mesh.materialName === PAINTED) factory.removeMesh(mesh);
  });
}
