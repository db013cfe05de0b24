/*
 * Finds the colour of a car at the point where the shared ray meets a triangle. `shade` replaces
 * the colour according to the kind of look, while `addReflection` adds to what is already there.
 * Both begin with `meet`, which leaves the rim, the mirrored direction and the softness in fields
 * that the later steps read. Each sample overwrites `light`, so it must be used before the next
 * one is taken. An instance therefore works on one point at a time.
 */
import { clamp } from '../../geometry/vector';
import { type Color, mix, mixColors, multiplyColor, setColor } from '../reading/Color';
import type { CubeMap } from '../reading/CubeMap';
import type { Geometry } from '../reading/Geometry';
import type { Surrounding } from '../reading/Surrounding';
import type { Texture } from '../reading/Texture';
import type { CarMesh } from '../scene/assemble-cars';
import { type Fresnel, GLASS, type PaintLayer, type PlainLook } from '../scene/car-looks';
import type { Ray } from './Ray';

/** The normal may turn so far within a pixel, in radians, before what it mirrors is read softly. */
const SHARP_BEND = 0.12;
/**
 * Softness grows from 0 at a bend of 0.12 to 1 at 0.52; a bend of 0.32 gives 0.5.
 */
const BEND_RANGE = 0.4;
/** Of light that enters a lamp's crystal. */
const REFRACTION = 0.8;

/**
 * The fresnel of `a` is merely carried along: `shade` mixes the two mirror strengths itself and
 * passes the result separately.
 */
const mixLayers = (a: PaintLayer, b: PaintLayer, share: number): PaintLayer => ({
  even: mixColors(a.even, b.even, share),
  metal: mixColors(a.metal, b.metal, share),
  metalShare: mix(a.metalShare, b.metalShare, share),
  coat: mixColors(a.coat, b.coat, share),
  fresnel: a.fresnel,
});

/** Finds the colours of cars by the rules of the app's materials. */
export class CarShading {
  private readonly light: Color = [0, 0, 0];
  private readonly soft: Color = [0, 0, 0];
  /** 0 where a surface is seen straight on, 1 at its rim. */
  private rim = 0;
  private mirrorX = 0;
  private mirrorY = 0;
  private mirrorZ = 0;
  private softness = 0;

  constructor(
    private readonly ray: Ray,
    private readonly cars: Geometry,
    private readonly cubes: Surrounding['cubes'],
    private readonly tyre: Texture,
  ) {}

  /** The colour that the ray finds on a triangle of a mesh. */
  shade({ look, car }: CarMesh, triangle: number, color: Color): void {
    // Needed for flat looks too: GroundMirror reads `ray.y` after this method returns.
    this.meet(triangle);
    if (look.kind === 'flat') setColor(color, look.color);
    if (look.kind === 'plain') this.shadePlain(look, car, color);
    if (look.kind !== 'paint') return;
    const { ray } = this;
    const { standpoint, decal } = car;
    // The decal is looked up in the car's own x and z, so it stays in place on the body wherever
    // the car stands.
    const covered =
      look.decal && decal
        ? decal(standpoint.toCarX(ray.x, ray.z), ray.y, standpoint.toCarZ(ray.x, ray.z))
        : 0;
    const strength = this.getMirrorStrength(look.layer.fresnel);
    if (covered > 0)
      this.shadePaint(
        mixLayers(look.layer, look.decal!, covered),
        mix(strength, this.getMirrorStrength(look.decal!.fresnel), covered),
        color,
      );
    else this.shadePaint(look.layer, strength, color);
  }

  /** Adds what glass mirrors to what is seen through it. */
  addReflection(triangle: number, color: Color): void {
    this.meet(triangle);
    this.cubes.topCoat.sample(this.mirrorX, this.mirrorY, this.mirrorZ, this.light);
    this.add(color, this.getMirrorStrength(GLASS));
  }

  private meet(triangle: number): void {
    const { ray, cars } = this;
    ray.meet(cars, triangle);
    ray.readSurface(cars);
    // Rolled edges turn so fast that one pixel sees half the sky: lamps would break into white dots there.
    this.softness = clamp((ray.measureBend(cars) - SHARP_BEND) / BEND_RANGE);
    const { normalX, normalY, normalZ } = ray;
    const factor = 1 / ray.length;
    const x = ray.dx * factor;
    const y = ray.dy * factor;
    const z = ray.dz * factor;
    // The cosine between ray and normal: -1 where the surface faces the eye, which gives a rim of
    // 0, and 0 at the edge, which gives 1. The clamp catches normals that point away from the eye.
    const along = x * normalX + y * normalY + z * normalZ;
    this.rim = clamp(1 + along);
    // Turns the ray about the normal. A ray straight down, y = -1, on a level surface has along =
    // -1, so mirrorY = -1 + 2 = 1: straight up.
    this.mirrorX = x - 2 * along * normalX;
    this.mirrorY = y - 2 * along * normalY;
    this.mirrorZ = z - 2 * along * normalZ;
  }

  private getMirrorStrength({ power, min }: Fresnel): number {
    // Runs from `min` seen straight on to 1 at the rim. With power 5, min 0.04 and rim 0.5 it is
    // 0.031 * 0.96 + 0.04, about 0.07.
    return Math.min(1, this.rim ** power * (1 - min) + min);
  }

  private readMirror(cube: CubeMap): void {
    const { light, soft, softness, mirrorX, mirrorY, mirrorZ } = this;
    cube.sample(mirrorX, mirrorY, mirrorZ, light);
    if (!softness) return;
    this.cubes.diffuse.sample(mirrorX, mirrorY, mirrorZ, soft);
    for (let c = 0; c < 3; c++) light[c] = mix(light[c]!, soft[c]!, softness);
  }

  private add(color: Color, strength: number, filter?: Color): void {
    const { light } = this;
    // This changes `light` itself, so it has to be sampled anew before it is added with another
    // filter.
    if (filter) multiplyColor(light, filter);
    color[0] += light[0] * strength;
    color[1] += light[1] * strength;
    color[2] += light[2] * strength;
  }

  private shadePaint({ even, metal, metalShare, coat }: PaintLayer, strength: number, color: Color): void {
    const { ray, cubes, light } = this;
    // What the coat mirrors is taken from the layers below. With strength 0.2, metalShare 0.25 and
    // shade 1, the even colour weighs 0.6, the metal 0.2 and the coat 0.2.
    const base = (1 - strength) * ray.shade;
    color[0] = color[1] = color[2] = 0;
    // The even colour is lit from where the surface faces; metal and coat are read in the mirrored
    // direction.
    cubes.diffuse.sample(ray.normalX, ray.normalY, ray.normalZ, light);
    this.add(color, (1 - metalShare) * base, even);
    this.readMirror(cubes.metalBase);
    this.add(color, metalShare * base, metal);
    this.readMirror(cubes.topCoat);
    this.add(color, strength * ray.shade, coat);
  }

  private shadePlain(look: PlainLook, car: CarMesh['car'], color: Color): void {
    const { ray, cubes, light } = this;
    const { emissive, base, mirror, coat, fresnel, picture } = look;
    color[0] = color[1] = color[2] = 0;
    if (emissive) setColor(color, emissive);
    if (base) {
      if (base.isRefracting) this.readThrough(cubes[base.cube]);
      else cubes[base.cube].sample(this.mirrorX, this.mirrorY, this.mirrorZ, light);
      this.add(color, ray.shade, base.color);
    }
    let strength = (fresnel ? this.getMirrorStrength(fresnel) : 1) * ray.shade;
    if (picture) {
      ray.readUV(this.cars);
      (picture === 'tyre' ? this.tyre : car.plate).sample(ray.u, ray.v, light);
      // The tyre's picture weakens only the reflection, by its red channel. A plate's picture
      // colours what has been gathered so far and leaves the reflection alone. Either must happen
      // before readMirror overwrites `light`.
      if (picture === 'tyre') strength *= light[0];
      else multiplyColor(color, light);
    }
    this.readMirror(cubes[mirror]);
    this.add(color, strength, coat);
  }

  /** Reads what lies behind a surface that bends light. */
  private readThrough(cube: CubeMap): void {
    const { ray } = this;
    // Undoes the sum in `meet`, where the rim was set to 1 + along.
    const along = this.rim - 1;
    const factor = REFRACTION / ray.length;
    // Snell's law for a ratio of 0.8. Straight on, along is -1 and bend is -0.8 + 1 = 0.2, so the
    // ray passes on without turning. The root stays real, as at most 0.64 is taken from 1.
    const bend = REFRACTION * along + Math.sqrt(1 - REFRACTION ** 2 * (1 - along * along));
    cube.sample(
      ray.dx * factor - bend * ray.normalX,
      ray.dy * factor - bend * ray.normalY,
      ray.dz * factor - bend * ray.normalZ,
      this.light,
    );
  }
}
