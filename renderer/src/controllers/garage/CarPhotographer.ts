import { renderTo } from '@talvino/engine';
import { Color, type Object3D, PerspectiveCamera, WebGLRenderTarget } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';
import { BILLBOARD, type CubbyPlace } from './layout';

/** Where the user stands, who looks round from the middle of the hall. */
const EYE_HEIGHT = 1.2;
const FIELD_OF_VIEW = 3.5;
/** Of which a picture is a quarter wide and a tenth high. */
const BASE_SIZE = { phone: 1024, desktop: 2048 };

/** Takes a picture of the car as it would be seen standing in a cubby. */
export class CarPhotographer {
  private readonly camera = new PerspectiveCamera(FIELD_OF_VIEW, BILLBOARD.width / BILLBOARD.height);
  private readonly clearColor = new Color();

  constructor(private readonly controller: ViewsAndUI) {
    this.camera.position.y = EYE_HEIGHT;
  }

  /** There is nothing to see while the car's tree could not be had. */
  take({ car: place, billboard, facing }: CubbyPlace): WebGLRenderTarget | undefined {
    const { controller, camera, clearColor } = this;
    const { car, sceneCarAndEnvironment: scene, view, mobile } = controller;
    if (!car.root) return undefined;
    const base = mobile ? BASE_SIZE.phone : BASE_SIZE.desktop;
    const target = new WebGLRenderTarget(Math.floor(base / 4), Math.floor(base / 10), {
      generateMipmaps: false,
    });
    car.root.position.set(...place);
    car.root.rotation.set(0, facing + Math.PI, 0);
    camera.lookAt(...billboard);

    const others = scene.children.filter((child: Object3D) => child !== car.root && child.visible);
    for (const other of others) other.visible = false;
    const { renderer } = view;
    renderer.getClearColor(clearColor);
    const clearAlpha = renderer.getClearAlpha();
    renderer.setClearColor(0x000000, 0);
    renderTo(renderer, scene, camera, target, true);
    renderer.setClearColor(clearColor, clearAlpha);
    for (const other of others) other.visible = true;

    this.putBack();
    return target;
  }

  /** The car stands in the middle of the hall. */
  putBack(): void {
    const { root } = this.controller.car;
    if (!root) return;
    root.position.set(0, 0, 0);
    root.rotation.set(0, 0, 0);
  }
}
