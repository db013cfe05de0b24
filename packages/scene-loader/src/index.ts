export { customBinary, type FormatHelper, json } from './formatHelpers';
export {
  estimateShare,
  GeometryRequests,
  type ProgressReport,
  type Request,
  type RequestFunction,
} from './GeometryRequests';
export { JitGeometrySceneLoader } from './JitGeometrySceneLoader';
export { loadGeometryResults, type SceneNode, statuses } from './SceneNode';
export type { SceneLoadOptions } from './SceneTreeLoader';
