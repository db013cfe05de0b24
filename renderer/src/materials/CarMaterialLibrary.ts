/*
 * Makes the car's materials and finds them by name. One function builds them all from the given
 * cube maps and pictures; the library then indexes them under their own keys, their aliases and a
 * few fixed names. Several names can lead to one material, so a changed uniform shows under all of
 * them. The library also remembers which cube maps are in use, because that is how it recognises
 * the uniforms to refill when the surroundings change.
 */
import { useMultiplyBlending } from '@talvino/engine';
import {
  type CubeTexture,
  DoubleSide,
  type Material,
  MeshBasicMaterial,
  RepeatWrapping,
  ShaderMaterial,
  Texture,
} from 'three';
import { threeLoadTexture } from '../util/three-load-texture';
import { getUrlParameter, hasUrlParameter } from '../util/url-parameters';
import {
  type CarMaterialOptions,
  createCarPaint,
  createCarPaintWithDecals,
  createChrome2,
  createCrystal,
  createGlass,
  createGlassTint,
  createLicensePlate,
  createPlastic,
  createRubber,
  createVertexShadow,
} from './factory';
import { materialNameAliases } from './material-names';

/** What the surroundings look like to each layer of a material. */
export type CubeMaps = Record<CubeMapName, CubeTexture>;
/**
 * The type below is derived from this list, and updateCubeMaps searches it in this order. If two
 * names held the same texture, the earlier name would decide what replaces it.
 */
export const cubeMapNames = ['metalBase', 'diffuse', 'environment', 'topCoat'] as const;
export type CubeMapName = (typeof cubeMapNames)[number];

interface LibraryOptions {
  cubeMaps: CubeMaps;
  /** Folder of the pictures, with its slash. */
  texturePath: string;
  useNoise?: boolean;
}

/**
 * A grey as three equal channels. Unlike a hex colour it can go above 1, as the crystal's 3 does.
 */
const dark = (value: number) => [value, value, value] as const;

/** Tells whether a device fails at the paint's program: changes of paint find their uniforms, and do nothing. */
function standInForPaint(material: ShaderMaterial, paint: ShaderMaterial): ShaderMaterial {
  // The material's own uniforms come last and win, so it keeps its look; the paint only adds names
  // that it lacks. Those are the paint's own uniform objects, not copies. The material is changed
  // in place.
  material.uniforms = { ...paint.uniforms, ...material.uniforms };
  return material;
}

/** Every material that the car can have, by name; they are made once, and shared. */
function createMaterials({ cubeMaps, texturePath, useNoise }: LibraryOptions) {
  const { diffuse, metalBase, topCoat, environment } = cubeMaps;
  const common = { useFakeHDRI: true, useNoise };
  // A material's own options come last, so they can override the common ones.
  const make = <M>(create: (options: CarMaterialOptions) => M, options: CarMaterialOptions) =>
    create({ ...common, ...options });
  const layers = { topCoatEnvMap: topCoat, metalBaseEnvMap: metalBase, cubemapDiffuseEnvMap: diffuse };

  // Made before the list because three keys below lead to this one object: changing it for one of
  // them changes it for all.
  const blackPlasticMaterial = make(createPlastic, {
    topCoatEnvMap: metalBase,
    cubemapDiffuseEnvMap: diffuse,
    diffuse: dark(0.1),
    topCoatFilterColor: dark(0.2),
  });
  const blackClearCoatMaterial = make(createPlastic, {
    topCoatEnvMap: environment,
    cubemapDiffuseEnvMap: diffuse,
    diffuse: dark(0.05),
    topCoatFilterColor: dark(0.5),
    // The far window frames are seen from inside, through the glass.
    side: DoubleSide,
  });
  const glassMaterial = make(createGlass, {
    name: 'glass',
    topCoatEnvMap: topCoat,
    fresnelPower: 3.2,
    fresnelMin: 0.09,
    fresnelRange: 0.91,
  });
  // Loaded once, outside the function below, so that the four tyres share one picture.
  const tyre = threeLoadTexture(`${texturePath}tyre.jpg`, { wrap: RepeatWrapping, isLasting: true });
  // A function, since each wheel gets a material of its own: uniforms set on one tyre leave the
  // other three alone.
  const rubberTire = () =>
    make(createRubber, {
      topCoatEnvMap: metalBase,
      cubemapDiffuseEnvMap: diffuse,
      specularMap: tyre,
      diffuse: dark(0.1),
      topCoatFilterColor: dark(0.4),
      topCoatNoiseStrength: 0.4,
    });
  // Both paints are made, whichever is chosen. In each set the Fresnel minimum and range add up to
  // 1, so the vertex stage goes from the minimum, seen head-on, to 1 at a grazing view. With the
  // first paint, a grazing value of 0.5 gives 0.5^4 * 0.82 + 0.18, about 0.23.
  const carPaintOptions = [
    make(createCarPaintWithDecals, {
      ...layers,
      diffuse: 0xbe1315,
      metalBaseColor: 0xde1212,
      cubemapDiffuseMetalBaseMix: 0.27,
      fresnelPower: 4,
      fresnelMin: 0.18,
      fresnelRange: 0.82,
      diffuse2: dark(0.9),
      metalBaseColor2: dark(0.9),
      cubemapDiffuseMetalBaseMix2: 0.08,
      topCoatFilterColor2: dark(0.6),
      fresnelPower2: 5.4,
      fresnelMin2: 0.11,
      fresnelRange2: 0.89,
    }),
    make(createCarPaintWithDecals, {
      ...layers,
      diffuse: 0xffb20c,
      metalBaseColor: 0xffd024,
      cubemapDiffuseMetalBaseMix: 0.25,
      fresnelPower: 5,
      fresnelMin: 0.15,
      fresnelRange: 0.85,
      diffuse2: 0x141416,
      metalBaseColor2: 0x242428,
      cubemapDiffuseMetalBaseMix2: 0.4,
      fresnelPower2: 3.1,
      fresnelMin2: 0.19,
      fresnelRange2: 0.81,
    }),
  ] as const;
  // Needs its own constant because it may also have to stand in for the paint. Then both keys hold
  // the same object, and what is set on the paint is set on the chrome.
  const chromeMaterial = make(createChrome2, { name: 'chromeBasic', topCoatEnvMap: environment });
  // Only the exact text "1" picks the second paint; another value, or none, gives the first.
  const chosenPaint = carPaintOptions[getUrlParameter('paint') === '1' ? 1 : 0];
  const isQuarantined = hasUrlParameter('webGLQuarentine');

  // Keys must end in "Material": aliases name them without that ending, and the constructor
  // appends it to find them.
  const materials = {
    carPaintMaterial: make(createCarPaint, {
      ...layers,
      diffuse: 0xb01010,
      metalBaseColor: 0xc81410,
      fresnelPower: 3.5,
      fresnelMin: 0.16,
      fresnelRange: 0.84,
    }),
    carPaintWithDecalsMaterial: isQuarantined ? standInForPaint(chromeMaterial, chosenPaint) : chosenPaint,
    carPaint2Material: make(createCarPaint, {
      ...layers,
      diffuse: 0x12280f,
      metalBaseColor: 0x24501f,
      fresnelPower: 3.5,
      fresnelMin: 0.2,
      fresnelRange: 0.8,
    }),
    chromeMaterial,
    brushedMetalMaterial: make(createChrome2, {
      name: 'brushedMetal',
      topCoatEnvMap: metalBase,
      topCoatFilterColor: [0.6, 0.61, 0.63],
      topCoatNoiseStrength: 0.05,
    }),
    blackPlasticMaterial,
    blackClearCoatMaterial,
    licensePlateMaterial: make(createLicensePlate, {
      topCoatEnvMap: environment,
      cubemapDiffuseEnvMap: diffuse,
      map: new Texture(),
      normalMap: new Texture(),
      diffuse: dark(0.9),
      topCoatFilterColor: dark(1.3),
    }),
    crystalMaterial: make(createCrystal, {
      topCoatEnvMap: environment,
      cubemapDiffuseEnvMap: topCoat,
      diffuse: dark(3),
    }),
    blackMattePlasticMaterial: blackPlasticMaterial,
    carPaintMaterialForRims: make(createCarPaint, {
      topCoatEnvMap: topCoat,
      metalBaseEnvMap: metalBase,
      diffuse: 0x000000,
      metalBaseColor: 0x000000,
      fresnelPower: 3.1,
      fresnelMin: 0.19,
      fresnelRange: 0.81,
    }),
    glassTintGrayMaterial: createGlassTint({ name: 'glassTintGray', emissive: 0x3c4650 }),
    glassTintRedMaterial: createGlassTint({ name: 'glassTintRed', emissive: 0xff0000 }),
    glassTintOrangeMaterial: createGlassTint({ name: 'glassTintOrange', emissive: 0xffaf00 }),
    glassMaterial,
    glassReflectionMaterial: glassMaterial,
    glassShinierMaterial: make(createGlass, {
      name: 'glassShinier',
      topCoatEnvMap: topCoat,
      fresnelPower: 2,
      fresnelMin: 0.3,
      fresnelRange: 0.7,
    }),
    bulbMaterial: make(createChrome2, {
      name: 'chromeBulb',
      topCoatEnvMap: environment,
      emissive: 0xffffff,
      topCoatFilterColor: dark(0.2),
    }),
    pitchBlackMaterial: new MeshBasicMaterial({ color: 0x000000, side: DoubleSide }),
    rubberTireFLMaterial: rubberTire(),
    rubberTireFRMaterial: rubberTire(),
    rubberTireBLMaterial: rubberTire(),
    rubberTireBRMaterial: rubberTire(),
    anonymousBlackMaterial: blackPlasticMaterial,
    vertexShadowMaterial: createVertexShadow(),
    notFoundMaterial: new MeshBasicMaterial({ color: 0xaf0000, wireframe: true }),
    fabricBlackMaterial: make(createRubber, {
      topCoatEnvMap: metalBase,
      cubemapDiffuseEnvMap: diffuse,
      diffuse: dark(0.05),
      topCoatNoiseStrength: 0.8,
    }),
    goldMaterial: make(createChrome2, {
      name: 'chromeGold',
      topCoatEnvMap: environment,
      topCoatFilterColor: [1, 0.75, 0.35],
      topCoatNoiseStrength: 0.02,
    }),
    wheelsMaterial: make(createChrome2, {
      name: 'chromeWheels',
      topCoatEnvMap: metalBase,
      diffuse: 0xffffff,
      topCoatFilterColor: [1.05, 1.06, 1.07],
      topCoatNoiseStrength: 0.05,
    }),
    chromeDarkMaterial: make(createChrome2, {
      name: 'chromeDark',
      topCoatEnvMap: environment,
      topCoatFilterColor: [0.34, 0.35, 0.37],
      topCoatNoiseStrength: 0.02,
    }),
    shadowPlaneMaterial: useMultiplyBlending(
      new MeshBasicMaterial({
        map: threeLoadTexture(`${texturePath}shadow.jpg`, { isLasting: true }),
        depthWrite: false,
        // It lies so close above the road that depth alone cannot tell them apart.
        polygonOffset: true,
        polygonOffsetFactor: -1,
        polygonOffsetUnits: -16,
      }),
    ),
    platformMaterial: make(createPlastic, {
      topCoatEnvMap: topCoat,
      cubemapDiffuseEnvMap: diffuse,
      diffuse: dark(0.25),
      topCoatFilterColor: dark(0.25),
    }),
  };
  if (isQuarantined) console.log(Object.keys(materials).join('\n'));
  return materials;
}

/**
 * Follows from what the function returns, so a material added there is known here without further
 * typing.
 */
export type NamedMaterials = ReturnType<typeof createMaterials>;

export class CarMaterialLibrary {
  readonly materials: NamedMaterials;
  /** Every material under each name that a mesh may carry. */
  readonly byName: Record<string, Material>;
  /** The paint that the user changes. */
  carPaint: ShaderMaterial;
  /**
   * The maps that the uniforms hold now. It must stay in step with them, or the next exchange
   * finds nothing to replace.
   */
  private cubeMaps: CubeMaps;

  constructor(options: LibraryOptions) {
    const materials = createMaterials(options);
    this.materials = materials;
    // A copy, so that a caller who later changes the record does not spoil the comparison with the
    // uniforms.
    this.cubeMaps = { ...options.cubeMaps };
    this.carPaint = materials.carPaintWithDecalsMaterial;
    // Later entries win: an alias replaces a key of the same name, and the fixed names at the end
    // replace both.
    this.byName = {
      ...materials,
      ...Object.fromEntries(
        Object.entries(materialNameAliases).map(([name, key]) => [name, materials[`${key}Material`]]),
      ),
      carPaint: this.carPaint,
      plasticBlack: materials.blackPlasticMaterial,
      metalChrome: materials.chromeMaterial,
      glassClear: materials.glassMaterial,
      glassTinted: materials.glassTintGrayMaterial,
      vertexShadow: materials.vertexShadowMaterial,
      default: new MeshBasicMaterial({ color: 0x0000ff }),
    };
  }

  /** The shader material of a name such as "wheels", if the car has one. */
  getMaterial(name: string): ShaderMaterial | undefined {
    // Names that lead to a basic material, such as "default", give undefined just as unknown names
    // do.
    const material = this.byName[name];
    return material instanceof ShaderMaterial ? material : undefined;
  }

  /** Lets every material reflect new surroundings in the places of the old ones. */
  updateCubeMaps(next: CubeMaps): void {
    // Kept before the field is overwritten, since the old maps are what the uniforms are compared
    // with.
    const before = this.cubeMaps;
    this.cubeMaps = { ...next };
    // The set visits a shared material once. A second visit could take a map just put in for an
    // old one, if the old and new maps have a texture in common under different names.
    for (const material of new Set(Object.values(this.byName))) {
      if (!(material instanceof ShaderMaterial)) continue;
      for (const uniform of Object.values(material.uniforms)) {
        // Compares by identity, so numbers, colours and other textures match no name and stay as
        // they are.
        const name = cubeMapNames.find((key) => before[key] === uniform.value);
        if (name) uniform.value = next[name];
      }
    }
  }
}
