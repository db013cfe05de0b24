import { type ImageParams, TilingCapture } from '@talvino/tiled-capture';
import type { Camera, ColorRepresentation } from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Hands over a picture of the car and its surroundings as a data address, some frames later. */
    captureImageData(options: PictureOptions | undefined, callback: (picture: string) => void): void;
    /** How much of the latest picture is drawn, from 0 to 1. */
    captureIndex(): number;
    tilingCapture?: TilingCapture;
  }
}

export interface PictureOptions {
  /** In pixels; the tiles must fill it exactly. */
  size?: { width: number; height: number };
  tileSize?: { width: number; height: number };
  /** Half a tile each way shows exactly what the camera sees. */
  tileOffset?: { x: number; y: number };
  imageParams?: ImageParams;
  clearColor?: ColorRepresentation;
  /** Makes the screen's background black again when the picture is done. */
  restoreClearColor?: boolean;
}

const SIZE = { width: 1200, height: 600 };
const TILE_SIZE = { width: 300, height: 300 };
const JPEG: ImageParams = { format: 'jpeg', encoderOptions: 1 };

/** Takes pictures that are finer than the screen. */
export function ScreenShotDecorator(controller: ViewsAndUI): void {
  /** Frames the car for a picture of this size, and the screen's view as it was. */
  const aim = (camera: Camera, { width, height }: typeof SIZE) => {
    controller.setCameraSize(width, height);
    controller.reframeInstantly();
    camera.copy(controller.view.camera, false);
    const screen = controller.renderRegionRightFramedSquare;
    controller.setCameraSize(screen.width, screen.height);
    controller.reframeInstantly();
  };

  controller.captureImageData = (options, callback) => {
    const {
      size = SIZE,
      tileSize = TILE_SIZE,
      tileOffset = controller.userData.data.captureTileOffset,
      imageParams = JPEG,
      clearColor,
      restoreClearColor = false,
    } = options ?? {};
    const capture = new TilingCapture({
      renderer: controller.view.renderer,
      scene: controller.sceneCarAndEnvironment,
      aim: (camera) => aim(camera, size),
      size,
      tileSize,
      tileOffset,
      clearColor,
      onComplete() {
        controller.onEnterFrameSignal.remove(drawTile);
        if (restoreClearColor) controller.restoreRenderPassClearColor();
        const picture = capture.getImageData(imageParams);
        capture.dispose();
        callback(picture);
      },
    });
    const drawTile = () => capture.onEnterFrame();
    controller.tilingCapture = capture;
    controller.onEnterFrameSignal.add(drawTile);
  };

  controller.captureIndex = () => {
    const { tilingCapture: capture } = controller;
    return capture ? capture.tileIndex / capture.tileCount : 0;
  };
}
