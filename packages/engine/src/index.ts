export { closedCurve } from './closedCurve';
export { colorWrap, usePlainOutput, usePlainTexels } from './colors';
export { decodeReflections } from './decodeReflections';
export { disposeTree } from './disposeTree';
export { fixBounds, getAttribute, meshesOf, registerMesh, setAttribute, unregisterMesh } from './geometry';
export { InterfaceMesh, InterfaceObject3D } from './InterfaceObject3D';
export { loadCubeTexture } from './loadCubeTexture';
export {
  BOTH_SIDES,
  getMaterialOpacity,
  makeMaterial,
  PICTURE_VERTEX_SHADER,
  setMaterialOpacity,
  setMaterialOptions,
  setRenderDepth,
  useMultiplyBlending,
} from './materials';
export { pick } from './pick';
export { createPixelCamera, resizePixelCamera } from './pixelCamera';
export { renderTo } from './renderTo';
export { copyUniforms, type Uniforms } from './uniforms';
export { uploadInStrips } from './uploadInStrips';
