export {
  CameraRegionController,
  type GestureOptions,
  type PointerRegion,
  type WheelSource,
} from './CameraRegionController';
export { cameraRollFrustum, type FramedCamera, type ViewWindow } from './cameraRollFrustum';
export { MultiTargetFramingController, type TargetPoint } from './MultiTargetFramingController';
export { PanZoomController } from './PanZoomController';
export { PanZoomRegion } from './PanZoomRegion';
export { ReframingPanZoomController } from './ReframingPanZoomController';
export { SwipeDetector } from './SwipeDetector';
