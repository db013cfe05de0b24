/*
 * Keeps three points in step with the height of the right render region, writing into the same
 * arrays at each change, so that whoever holds the list reads the new places.
 */
import type { ThreePoints } from '../../ui/part-widget/placement';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Where the part's name stands on phones, in pixels. */
    cameraSpaceInfoPanelPoints: ThreePoints;
    updateCameraSpaceInfoPanelPoints(): void;
  }
}

const SCREEN_ASPECT = 16 / 9;

export function CameraSpaceInfoPanelPointsDecorator(controller: ViewsAndUI): void {
  const points: ThreePoints = [
    [0, 0, 0],
    [100, 0, 0],
    [100, 100, 0],
  ];
  controller.cameraSpaceInfoPanelPoints = points;
  controller.updateCameraSpaceInfoPanelPoints = () => {};
  controller.renderRegionRight.listenForChange((_x, _y, _width, height) => {
    // The region's own width is ignored: a height of 900 gives 1600, and so the places (80, 720),
    // (480, 720) and (480, 900).
    const width = height * SCREEN_ASPECT;
    const [anchor, aim, roll] = points;
    [anchor[0], anchor[1]] = [0.05 * width, 0.8 * height];
    [aim[0], aim[1]] = [0.3 * width, 0.8 * height];
    [roll[0], roll[1]] = [0.3 * width, height];
  });
}
