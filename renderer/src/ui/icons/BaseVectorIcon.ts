/*
 * Draws flat icons whose vertices are pixel offsets around a projected anchor point. A subclass
 * builds the geometry from its parameters; the constructor looks it up by a key made from these
 * and builds it just once per key and cache. The material belongs to the single icon, so colour,
 * opacity, animation and growth differ between icons that share a shape.
 */
import { colorWrap, InterfaceMesh } from '@talvino/engine';
import { type BufferGeometry, type Color, ShaderMaterial } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { flatSurface } from '../meshes/pixel-shape';

export interface VectorIconOptions<Params extends object> extends WidgetOptions {
  renderRegion?: InteractiveRenderRegion;
  geometryParams?: Params;
  materialParams?: { renderRegion?: InteractiveRenderRegion; color?: Color | number; opacity?: number };
}

export type GeometryCache = Record<string, BufferGeometry>;

const sharedCache: GeometryCache = {};

/**
 * Nine inputs from 0 to 1 in steps of 0.125. Two functions that agree at all of them get the same
 * key, and thus the same geometry.
 */
const SAMPLES = Array.from({ length: 9 }, (_, i) => i / 8);

/** Curves count by what they do: different ones may have the same text. */
const textOf = (value: unknown) =>
  typeof value === 'function' ? SAMPLES.map((x) => value(x)).join(' ') : value;

/**
 * Sorted by name, so { b: 2, a: 1 } and { a: 1, b: 2 } both give "a:1,b:2".
 */
const keyOf = (params: object) =>
  Object.entries(params)
    .toSorted(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, value]) => `${name}:${textOf(value)}`)
    .join();

/**
 * The offset is multiplied by anchor.w, which the perspective division takes out again, so the
 * size on screen does not depend on distance.
 */
const vertexShader = /* glsl */ `
  uniform float pixelSize;
  uniform float aspectRatio;
  uniform float anim;
  uniform float grow;

  void main() {
    vec4 anchor = projectionMatrix * modelViewMatrix * vec4(0.0, 0.0, 0.0, 1.0);
    anchor.xy += position.xy * pixelSize * grow * anchor.w * anim * vec2(aspectRatio, 1.0);
    gl_Position = anchor;
  }
`;

const fragmentShader = /* glsl */ `
  uniform vec3 color;
  uniform float opacity;

  void main() {
    gl_FragColor = vec4(color, opacity);
  }
`;

/** An icon drawn in pixels around the place of its object; y counts upwards. Equal ones share their geometry. */
export abstract class BaseVectorIcon<Params extends object = object> extends InterfaceMesh<
  BufferGeometry,
  ShaderMaterial
> {
  readonly renderRegion?: InteractiveRenderRegion;
  readonly uniforms: ShaderMaterial['uniforms'];

  constructor(options: VectorIconOptions<Params> = {}) {
    const { geometryParams = {} as Params, materialParams = {} } = options;
    const { renderRegion: region, color = 0xffffff, opacity = 1 } = materialParams;
    if (!region) throw new Error('Needs a renderRegion');
    // The region's uniform objects are passed themselves, not their values, so a new value set in
    // them reaches this icon.
    super(
      undefined,
      new ShaderMaterial({
        ...flatSurface,
        depthTest: false,
        depthWrite: false,
        uniforms: {
          pixelSize: region.uniformPixelSize,
          aspectRatio: region.uniformAspectRatio,
          color: { value: colorWrap(color) },
          opacity: { value: opacity },
          anim: { value: 1 },
          grow: { value: 1 },
        },
        vertexShader,
        fragmentShader,
      }),
    );
    this.renderRegion = options.renderRegion;
    this.uniforms = this.material.uniforms;
    // Its vertices are offsets on screen: the engine cannot tell from them what is in sight.
    this.frustumCulled = false;
    const cache = this.getGeometryCache();
    const key = keyOf(geometryParams);
    cache[key] ??= this.createGeometry(geometryParams);
    this.geometry = cache[key];
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  /**
   * Called from the base constructor, before a subclass has its own fields: work from params
   * alone. The result may be shared, so one icon must not alter it.
   */
  abstract createGeometry(params: Params): BufferGeometry;

  /**
   * Keys hold parameters but no class. A subclass that makes another shape from equal parameters
   * needs a cache of its own.
   */
  getGeometryCache(): GeometryCache {
    return sharedCache;
  }

  /**
   * Multiplies with the animation: a factor of 1.5 at half animation gives 0.75 of the size.
   */
  setGrow(factor: number): void {
    this.uniforms.grow!.value = factor;
    this._changed = true;
  }

  animationUpdate(): void {
    this.uniforms.anim!.value = this.animationValue.value;
    this._changed = true;
  }
}

// biome-ignore lint/correctness/noUnusedVariables: it must repeat the class's own parameters
export interface BaseVectorIcon<Params extends object> extends Widget {}
