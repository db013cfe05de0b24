export { type ImageParams, TilingCapture, type TilingCaptureOptions } from './TilingCapture';
