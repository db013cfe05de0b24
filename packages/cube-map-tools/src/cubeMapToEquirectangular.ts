import { renderTo } from '@talvino/engine';
import {
  type CubeTexture,
  OrthographicCamera,
  RepeatWrapping,
  Scene,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { CubeMapToEquirectangularMaterial } from './CubeMapToEquirectangularMaterial';
import { Quad } from './Quad';

interface ConversionOptions {
  cubeMap: CubeTexture;
  renderer: WebGLRenderer;
  width?: number;
  height?: number;
}

/** Draws a cube map as one panorama; the caller owns the result, and disposes of it. */
export function cubeMapToEquirectangular(options: ConversionOptions): WebGLRenderTarget {
  const { cubeMap, renderer, width = 2048, height = 1024 } = options;
  if (!cubeMap) throw new Error('You must provide a cubeMap.');
  if (!renderer) throw new Error('You must provide a renderer.');
  // Large ones are usual: a depth buffer would double them.
  const target = new WebGLRenderTarget(width, height, {
    wrapS: RepeatWrapping,
    wrapT: RepeatWrapping,
    depthBuffer: false,
  });
  const material = new CubeMapToEquirectangularMaterial({ map: cubeMap });
  const scene = new Scene();
  scene.add(new Quad({ material }));
  // Upside down: as a texture, the panorama begins at the bottom.
  renderTo(renderer, scene, new OrthographicCamera(-0.5, 0.5, -0.5, 0.5, -0.5, 0.5), target, true);
  material.dispose();
  return target;
}
