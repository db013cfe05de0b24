import { BOTH_SIDES, decodeReflections, useMultiplyBlending } from '@talvino/engine';
import { time } from '@talvino/time';
import {
  AdditiveBlending,
  AddOperation,
  BackSide,
  Color,
  type CubeTexture,
  MeshBasicMaterial,
  MeshPhongMaterial,
  ShaderMaterial,
  type ShaderMaterialParameters,
  type Side,
  type Texture,
} from 'three';
import { hasUrlParameter } from '../util/url-parameters';
import { type ShaderDefinition, shaders } from './shaders';
import { type ColorValue, prepare, readColor } from './uniforms';

/** Settings of a material; every key that names a uniform sets it. */
export interface CarMaterialOptions {
  name?: string;
  /** Cube maps hold colours above 1 in their alpha. */
  useFakeHDRI?: boolean;
  useNoise?: boolean;
  topCoatEnvMap?: CubeTexture;
  metalBaseEnvMap?: CubeTexture;
  cubemapDiffuseEnvMap?: CubeTexture;
  specularMap?: Texture;
  diffuse?: ColorValue;
  emissive?: ColorValue;
  topCoatFilterColor?: ColorValue;
  side?: Side;
  [uniformOrSetting: string]: unknown;
}

/** Settings of the engine's that every kind takes. */
const engineSettings = [
  'transparent',
  'blending',
  'depthTest',
  'depthWrite',
  'side',
  'wireframe',
  'vertexColors',
] as const;

/** Steps of the program by what they need. */
const optionalSteps = {
  USE_FAKE_HDRI: 'useFakeHDRI',
  USE_NOISE: 'useNoise',
  USE_CUBEMAP_DIFFUSE: 'cubemapDiffuseEnvMap',
  USE_SPECULARMAP: 'specularMap',
} as const;
type OptionalStep = keyof typeof optionalSteps;
const allSteps = Object.keys(optionalSteps) as OptionalStep[];

/** What sets one kind of material apart from another. */
interface Kind {
  name: string;
  shader: ShaderDefinition;
  values: Readonly<Record<string, unknown>>;
  /** Steps of the program that this kind always has. */
  defines: readonly string[];
  /** Steps that it has when its settings ask for them; all, unless said. */
  optional?: readonly OptionalStep[];
  settings?: ShaderMaterialParameters;
}

const coatNoise = { topCoatNoiseStrength: 0.1, topCoatNoiseScale: 1000 };
const paintNoise = {
  metalBaseNoiseStrength: 0.2,
  metalBaseNoiseScale: 800,
  topCoatNoiseStrength: 0.02,
  topCoatNoiseScale: 800,
};
const paintDefines = ['USE_ENVMAP', 'USE_FRESNEL', 'USE_FRESNEL_INVERSE'];
const coatDefines = ['USE_ENVMAP', 'USE_FRESNEL'];
/** Shines on what lies behind it. */
const glassSettings: ShaderMaterialParameters = {
  transparent: true,
  blending: AdditiveBlending,
  depthWrite: false,
  vertexColors: false,
};

const WAVE_INTERVAL = 30;
const WAVE_STEP = 0.1;

/** A joke of the workshop: the car ripples. */
function ripple(material: ShaderMaterial): void {
  material.defines.USE_WAVE = '';
  time.setInterval(() => {
    material.uniforms.time!.value += WAVE_STEP;
  }, WAVE_INTERVAL);
}

function build(kind: Kind, options: CarMaterialOptions): ShaderMaterial {
  const values: Record<string, unknown> = { ...kind.values };
  // What is left out by being undefined takes no default away.
  for (const [key, value] of Object.entries(options)) if (value !== undefined) values[key] = value;
  const wanted = (kind.optional ?? allSteps).filter((step) => values[optionalSteps[step]]);
  const defines = [...kind.defines, ...wanted];
  const { uniforms } = prepare({ ...values, uniforms: kind.shader.createUniforms() });
  return new ShaderMaterial({
    vertexShader: kind.shader.vertexShader,
    fragmentShader: kind.shader.fragmentShader,
    uniforms,
    vertexColors: true,
    defines: Object.fromEntries(defines.map((name) => [name, ''])),
    name: options.name ?? kind.name,
    ...kind.settings,
    ...Object.fromEntries(engineSettings.filter((key) => key in values).map((key) => [key, values[key]])),
  });
}

const kind = (definition: Kind) => (options: CarMaterialOptions) => build(definition, options);

const paintKind = (definition: Kind) => (options: CarMaterialOptions) => {
  const material = build(definition, options);
  material.wireframe = hasUrlParameter('wireframe');
  if (hasUrlParameter('blobular')) ripple(material);
  return material;
};

export const createCarPaint = paintKind({
  name: 'carPaint',
  shader: shaders.carPaint,
  values: { diffuse: [1, 0, 0], metalBaseColor: 0xff0000, ...paintNoise },
  defines: paintDefines,
});

export const createCarPaintWithDecals = paintKind({
  name: 'carPaintWithDecals',
  shader: shaders.carPaintWithDecals,
  values: {
    diffuse: [0, 1, 0.5],
    metalBaseColor: 0xff5555,
    ...paintNoise,
    metalBaseNoiseStrength2: 0.2,
    metalBaseNoiseScale2: 800,
    topCoatNoiseStrength2: 0.02,
    topCoatNoiseScale2: 800,
  },
  defines: [...paintDefines, 'USE_DECALSMASK'],
});

const plasticKind: Kind = {
  name: 'plastic',
  shader: shaders.plastic,
  values: { diffuse: 0x000000, ...coatNoise },
  defines: coatDefines,
};

export const createPlastic = kind(plasticKind);
export const createCrystal = kind({
  ...plasticKind,
  name: 'crystal',
  defines: [...coatDefines, 'REFRACT_DIFFUSE'],
});
export const createLicensePlate = kind({
  ...plasticKind,
  name: 'license-plates',
  shader: shaders.licensePlate,
  defines: [...coatDefines, 'USE_PLATE'],
});
export const createRubber = kind({
  ...plasticKind,
  name: 'rubber',
  values: {
    diffuse: [0.2, 0.2, 0.2],
    topCoatFilterColor: [0.15, 0.15, 0.15],
    fresnelPower: 0.5,
    ...coatNoise,
  },
});
export const createPlasticXray = kind({
  ...plasticKind,
  name: 'plasticXray',
  values: { diffuse: [0.5, 0.5, 0.5] },
  defines: ['USE_ENVMAP'],
  optional: [],
  settings: { ...glassSettings, depthTest: false },
});
export const createChrome2 = kind({
  ...plasticKind,
  name: 'chrome2',
  values: { topCoatNoiseStrength: 0.06, topCoatNoiseScale: 800 },
  defines: ['USE_ENVMAP'],
  optional: ['USE_FAKE_HDRI', 'USE_NOISE'],
});
export const createGlass = kind({
  ...plasticKind,
  name: 'glass',
  values: { diffuse: 0x000000, topCoatNoiseStrength: 0.02, topCoatNoiseScale: 1000 },
  settings: glassSettings,
});

/** Black from everywhere. */
export const createAnonymousBlack = ({ name = 'AnonymousBlack' }: CarMaterialOptions = {}) =>
  new MeshBasicMaterial({ name, color: 0x000000 });

/** A mirror of the engine's own, for meshes that need none of the car's programs. */
export function createChrome({ name = 'chrome', envMap }: { name?: string; envMap?: CubeTexture } = {}) {
  decodeReflections();
  return new MeshBasicMaterial({
    name,
    color: 0x000000,
    vertexColors: true,
    envMap,
    combine: AddOperation,
    reflectivity: 1,
  });
}

/** Coloured glass darkens what lies behind it; its shine is a second mesh. */
export const createGlassTint = ({ name = 'glassTint', emissive = 0x557799 }: CarMaterialOptions) =>
  useMultiplyBlending(
    new MeshBasicMaterial({ name, color: readColor(emissive), ...BOTH_SIDES, depthWrite: false }),
  );

/** Darkens by the colours of its vertices. */
export const createVertexShadow = ({ name = 'vertexShadow' }: CarMaterialOptions = {}) =>
  useMultiplyBlending(new MeshBasicMaterial({ name, vertexColors: true, depthWrite: false }));

let skyUniforms: ReturnType<typeof shaders.cubeGamma.createUniforms> | undefined;

/** All skies show the cube map that was given last. */
export function createSkyBox(cube: CubeTexture): ShaderMaterial {
  const { cubeGamma } = shaders;
  skyUniforms ??= cubeGamma.createUniforms();
  skyUniforms.tCube!.value = cube;
  return new ShaderMaterial({
    vertexShader: cubeGamma.vertexShader,
    fragmentShader: cubeGamma.fragmentShader,
    uniforms: skyUniforms,
    depthWrite: false,
    side: BackSide,
  });
}

export interface ReflectiveFloorOptions {
  map: Texture;
  normalMap?: Texture | null;
  specularMap?: Texture | null;
  envMap?: CubeTexture | null;
  reflectivity?: number;
}

const FLOOR_RELIEF = 0.3;

/** A floor that shows its picture, and the surroundings where its specular map lets it shine. */
export function createReflectiveFloorEnvironment(options: ReflectiveFloorOptions): MeshPhongMaterial {
  decodeReflections();
  const { map, normalMap = null, specularMap = null, envMap = null, reflectivity = 1 } = options;
  const material = new MeshPhongMaterial({
    name: 'ReflectiveFloorEnvironment',
    // Without lamps, only what shines by itself is seen.
    color: 0x000000,
    emissive: new Color(1, 1, 1),
    emissiveMap: map,
    specular: 0xffffff,
    specularMap,
    normalMap,
    envMap,
    combine: AddOperation,
    reflectivity,
    shininess: 0,
  });
  material.normalScale.set(FLOOR_RELIEF, FLOOR_RELIEF);
  return material;
}
