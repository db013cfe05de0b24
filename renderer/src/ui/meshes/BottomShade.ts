import { BOTH_SIDES, PICTURE_VERTEX_SHADER } from '@talvino/engine';
import { ShaderMaterial } from 'three';
import { AnimatedQuadFade } from './AnimatedQuad';

const HEIGHT = 130;
const OPACITY = 0.55;

// The interface counts downwards, and so do the quad's own coordinates on screen.
const fragmentShader = /* glsl */ `
  uniform float opacity;
  varying vec2 vUv;

  void main() {
    gl_FragColor = vec4(0.0, 0.0, 0.0, opacity * smoothstep(0.0, 1.0, vUv.y));
  }
`;

/** Darkens the lower edge softly, so that white buttons can be read on sand and snow. Its origin is its lower left corner. */
export class BottomShade extends AnimatedQuadFade {
  constructor() {
    super({
      alignX: 0,
      alignY: 1,
      height: HEIGHT,
      opacity: OPACITY,
      material: new ShaderMaterial({
        ...BOTH_SIDES,
        transparent: true,
        depthTest: false,
        depthWrite: false,
        uniforms: { opacity: { value: 0 } },
        vertexShader: PICTURE_VERTEX_SHADER,
        fragmentShader,
      }),
    });
  }
}
