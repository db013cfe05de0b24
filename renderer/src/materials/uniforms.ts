import { Color, type IUniform, type ShaderMaterial } from 'three';

export type ColorValue = Color | number | string | readonly [r: number, g: number, b: number];

/** Channels may exceed 1. */
export function readColor(value: ColorValue, target = new Color()): Color {
  return Array.isArray(value)
    ? target.setRGB(value[0], value[1], value[2])
    : target.set(value as Color | number | string);
}

/** Sets each uniform that has a value of the same name; colours are copied, everything else is taken as it is. */
export function configureUniforms(
  uniforms: Record<string, IUniform>,
  values: Readonly<Record<string, unknown>>,
): void {
  for (const [name, uniform] of Object.entries(uniforms)) {
    const value = values[name];
    if (value === undefined) continue;
    if (uniform.value instanceof Color) readColor(value as ColorValue, uniform.value);
    else uniform.value = value;
  }
}

/** Sets the uniforms of a record from its other values. */
export function prepare<Options extends { uniforms: Record<string, IUniform> }>(options: Options): Options {
  configureUniforms(options.uniforms, options);
  return options;
}

export const adjustMaterial = (material: ShaderMaterial, values: Readonly<Record<string, unknown>>): void =>
  configureUniforms(material.uniforms, values);
