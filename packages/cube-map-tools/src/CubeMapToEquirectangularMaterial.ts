import { BOTH_SIDES, PICTURE_VERTEX_SHADER } from '@talvino/engine';
import { type CubeTexture, ShaderMaterial, type ShaderMaterialParameters } from 'three';

/** Shows a cube map by longitude and latitude: straight up where v is 0, towards -z in the middle where u is 0. */
export class CubeMapToEquirectangularMaterial extends ShaderMaterial {
  constructor({ map, ...options }: ShaderMaterialParameters & { map: CubeTexture }) {
    if (!map) throw new Error('You must provide a map.');
    super({
      name: 'CubeMapToEquirectangularMaterial',
      transparent: true,
      ...BOTH_SIDES,
      uniforms: { map: { value: map } },
      vertexShader: PICTURE_VERTEX_SHADER,
      fragmentShader: /* glsl */ `
        uniform samplerCube map;
        varying vec2 vUv;

        void main() {
          float longitude = vUv.x * 6.283185307179586;
          float latitude = vUv.y * 3.141592653589793;
          gl_FragColor = textureCube(map, vec3(
            -sin(longitude) * sin(latitude),
            cos(latitude),
            -cos(longitude) * sin(latitude)
          ));
        }
      `,
      ...options,
    });
  }
}
