export { EmptyTexture } from './EmptyTexture';
export { GridView, type GridViewOptions } from './GridView';
export {
  type CellPositioner,
  type GridSolution,
  horizontalScroll,
  type Rectangle,
  type ScrollAxis,
  verticalScroll,
} from './positioners';
export { setPlaneToOrthographicRectangle } from './setPlaneToOrthographicRectangle';
export { type PictureTexture, textureTransfer } from './textureTransfer';
export type { CellObject, GridItem, PooledCell } from './types';
