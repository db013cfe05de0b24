export { MouseInput } from './MouseInput';
export { MouseWheelInput } from './MouseWheelInput';
export { ResizeInput, resizeInput } from './ResizeInput';
export { TouchInput } from './TouchInput';
export type { InputTarget } from './target';
export { UnifiedPointers } from './UnifiedPointers';
