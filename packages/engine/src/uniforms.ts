/*
 * Copies a record of uniforms, so that materials can share textures yet change their other values
 * apart.
 */
import type { IUniform } from 'three';

export type Uniforms = Record<string, IUniform>;

const canBeCloned = (value: unknown): value is { clone(): unknown } =>
  typeof value === 'object' && value !== null && 'clone' in value && typeof value.clone === 'function';

/**
 * Textures have a `clone` too, so they must be told apart.
 */
const isTexture = (value: object) => 'isTexture' in value;

/** A copy with values of its own, but with the same textures. */
export function copyUniforms<U extends Uniforms>(uniforms: U): U {
  // Arrays have no `clone` and stay shared.
  const copies = Object.entries(uniforms).map(([name, { value }]) => [
    name,
    { value: canBeCloned(value) && !isTexture(value) ? value.clone() : value },
  ]);
  return Object.fromEntries(copies) as U;
}
