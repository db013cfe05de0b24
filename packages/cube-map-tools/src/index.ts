export { CubeMapToEquirectangularMaterial } from './CubeMapToEquirectangularMaterial';
export { cubeMapToEquirectangular } from './cubeMapToEquirectangular';
