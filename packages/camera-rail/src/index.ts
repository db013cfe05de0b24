export { SplineLoop } from './SplineLoop';
export { createFromSplineLoopAndScalarAndOffsetY, SplineLoopPrism } from './SplineLoopPrism';
