export { type FlatLayerOptions, JitGeometrySvgLoader } from './JitGeometrySvgLoader';
