export { GifGenerator, type GifOptions } from './GifGenerator';
