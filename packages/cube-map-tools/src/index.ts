export { CubeMapToEquirectangularMaterial } from './CubeMapToEquirectangularMaterial';
export { CubeMapCompositor, type ReflectionFiles, StaticReflectionGraph } from './compositor/Compositor';
export { type CubeNode, compositorSettings } from './compositor/CubeNode';
export { cubeMapToEquirectangular } from './cubeMapToEquirectangular';
export { Quad, type QuadOptions } from './Quad';
