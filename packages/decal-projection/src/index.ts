export { deepMatrixUpdate } from './deepMatrixUpdate';
export { UVProjectionFactory } from './UVProjectionFactory';
export { UVProjector, type UVProjectorOptions } from './UVProjector';
