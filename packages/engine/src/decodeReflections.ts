import { ShaderChunk } from 'three';

const LOOK_UP = 'vec4 envColor = textureCube( envMap, envMapRotation * reflectVec );';

/**
 * Lets built-in materials read reflections as ours do: along the direction itself, and with the texel's alpha as
 * a multiplier from 1 to 256. Materials that have been drawn before keep the engine's own reading.
 */
export function decodeReflections(): void {
  ShaderChunk.envmap_fragment = ShaderChunk.envmap_fragment.replace(
    LOOK_UP,
    'vec4 envColor = textureCube( envMap, reflectVec );\n\t\tenvColor.rgb *= ( 1.0 - envColor.a ) * 255.0 + 1.0;',
  );
}
