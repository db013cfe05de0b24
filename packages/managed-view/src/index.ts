export { AdaptiveResolutionManager } from './AdaptiveResolutionManager';
export { RenderManager } from './RenderManager';
export { RenderStats } from './RenderStats';
export { type CaptureOptions, DOMMode, View, type ViewOptions } from './View';
