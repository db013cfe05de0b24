import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { Mesh, MeshBasicMaterial, OrthographicCamera, PlaneGeometry, Scene, type Texture } from 'three';
import { EmptyTexture } from './EmptyTexture';

/** A texture whose picture has arrived. */
export type PictureTexture = Texture & { image: { width: number; height: number } };

const scene = new Scene();
const camera = new OrthographicCamera(-1, 1, 1, -1, -1, 1);
// With a map from the start its shader need not be built again when the first picture comes.
const blank = new EmptyTexture(0xffffff, 0xffffff);
const material = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0x2f4f8f, map: blank });
const mesh = new Mesh(new PlaneGeometry(2, 2), material);
scene.add(mesh);

/** The one scene through which every picture is copied into the render target of its cell. */
export const textureTransfer = {
  scene,
  camera,
  material,
  mesh,

  /** The picture covers the target and keeps its shape. `cellAspect` is the target's height / width. */
  setMap(texture: PictureTexture, cellAspect: number, scale = 1): void {
    const { width, height } = texture.image;
    const ratio = cellAspect / (height / width);
    mesh.scale.set(Math.max(1, ratio) * scale, Math.max(1, 1 / ratio) * scale, 1);
    material.map = texture;
  },

  clearMap(): void {
    mesh.scale.set(1, 1, 1);
    material.map = blank;
  },
};
