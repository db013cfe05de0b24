import {
  AddEquation,
  Color,
  CustomBlending,
  DoubleSide,
  DstColorFactor,
  type Material,
  type Object3D,
  OneFactor,
  OneMinusSrcAlphaFactor,
  ShaderMaterial,
  ZeroFactor,
} from 'three';

/** Interface quads are seen from either side, since flipped cameras turn them round, and are drawn once. */
export const BOTH_SIDES = { side: DoubleSide, forceSinglePass: true } as const;

/**
 * Makes a material of a record of options, of which it takes those that it knows. Colours and textures are the
 * very ones given, so that the caller can change them later.
 */
export function makeMaterial<M extends Material>(Kind: new () => M, options: object): M {
  return setMaterialOptions(new Kind(), options);
}

export function setMaterialOptions<M extends Material>(material: M, options: object): M {
  const fields = material as unknown as Record<string, unknown>;
  for (const [key, value] of Object.entries(options)) {
    if (value === undefined || !(key in material)) continue;
    fields[key] = fields[key] instanceof Color && !(value instanceof Color) ? new Color(value) : value;
  }
  return material;
}

/** What is drawn darkens what is there, colour by colour; the less of its opacity is left, the less it does. */
export function useMultiplyBlending<M extends Material>(material: M): M {
  material.transparent = true;
  material.blending = CustomBlending;
  material.blendEquation = AddEquation;
  material.premultipliedAlpha = true;
  material.blendSrc = DstColorFactor;
  material.blendDst = OneMinusSrcAlphaFactor;
  material.blendSrcAlpha = ZeroFactor;
  material.blendDstAlpha = OneFactor;
  return material;
}

/** Of transparent things, those of greater depth are drawn earlier; one at depth 0 comes after all others. */
export function setRenderDepth(object: Object3D, depth: number): void {
  object.renderOrder = depth === 0 ? 1 : -depth;
}

/** What a material calls its opacity: shaders of ours keep it among their uniforms. */
const opacityUniform = (material: Material) =>
  material instanceof ShaderMaterial ? material.uniforms.opacity : undefined;

export const getMaterialOpacity = (material: Material): number =>
  opacityUniform(material)?.value ?? material.opacity;

export function setMaterialOpacity(material: Material, opacity: number): void {
  const uniform = opacityUniform(material);
  if (uniform) uniform.value = opacity;
  else material.opacity = opacity;
}

/** For whatever lays a picture over a mesh: the fragment stage gets its place as `vUv`. */
export const PICTURE_VERTEX_SHADER = /* glsl */ `
  varying vec2 vUv;

  void main() {
    vUv = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;
