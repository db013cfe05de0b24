import { loadCubeTexture } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import {
  CubeTexture,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
  type Texture,
  type WebGLRenderer,
} from 'three';
import type { CubeNode } from './CubeNode';
import { CubeRenderer } from './RenderNode';

const FACES = ['PX', 'NX', 'PY', 'NY', 'PZ', 'NZ'];
/** Some drivers show a cube only some time after its pictures have come, in milliseconds. */
const SECOND_UPDATE = 300;

/** Six pictures, named like the path with the face before its ending. */
export class InputFiles implements CubeNode {
  readonly updateSignal = new Signal();
  /** Empty until the pictures have come. */
  readonly texture = new CubeTexture();

  constructor(path: string) {
    const files = FACES.map((face) => path.replace('.', `.${face}.`));
    loadCubeTexture(files, (error, loaded) => {
      if (error || !loaded) {
        console.error(error?.message);
        return;
      }
      this.texture.copy(loaded);
      this.texture.needsUpdate = true;
      this.updateSignal.dispatch();
      time.setTimeout(() => this.updateSignal.dispatch(), SECOND_UPDATE);
    });
  }
}

/** A panorama, seen from the middle of a sphere. */
export class InputEquirectangularTexture implements CubeNode {
  readonly updateSignal = new Signal();
  private readonly material: MeshBasicMaterial;
  private readonly cube: CubeRenderer;

  constructor(renderer: WebGLRenderer, texture: Texture, { flipX = true } = {}) {
    this.material = new MeshBasicMaterial({ map: texture, side: DoubleSide });
    const sphere = new Mesh(new SphereGeometry(1, 32, 16), this.material);
    if (flipX) sphere.scale.x = -1;
    this.cube = new CubeRenderer(renderer, sphere, 1000);
  }

  get texture(): CubeTexture {
    return this.cube.target.texture;
  }

  setTexture(texture: Texture): void {
    this.material.map = texture;
  }

  update(): void {
    this.cube.render();
    this.updateSignal.dispatch();
  }
}
