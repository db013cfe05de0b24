/*
 * Renders a sky panorama from numbered pictures: it loads them one after another, places them as
 * quads inside a coloured sphere, takes that scene with a cube camera and converts the six faces
 * to an equirectangular texture. Settings are checked once the number of pictures is known,
 * because lists need one value for each. Rendering then waits for the controller's exit-frame
 * signal. All randomness comes from one seeded sequence, so the order in which numbers are drawn
 * is part of the result.
 */
import { cubeMapToEquirectangular } from '@talvino/cube-map-tools';
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import type { Signal } from '@talvino/signal';
import {
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  CubeCamera,
  LinearFilter,
  Mesh,
  MeshBasicMaterial,
  Scene,
  SphereGeometry,
  type Texture,
  Vector3,
  WebGLCubeRenderTarget,
  type WebGLRenderer,
} from 'three';
import { GradientTexture } from '../materials/GradientTexture';
import { planeGeometry } from '../util/plane-geometry';
import { threeLoadTexture } from '../util/three-load-texture';

/** One number for all pictures, or one for each. */
type PerKind = number | number[];

/** How pictures are strewn over a sky. */
export interface StickerSettings {
  /** One colour, or several from the bottom up. */
  bgColor?: ColorRepresentation | ColorRepresentation[];
  total?: number;
  importance?: PerKind;
  /** Degrees. */
  angle?: PerKind;
  /**
   * The whole width of the range in degrees: 10 turns a picture by up to 5 either way.
   */
  angleVariation?: PerKind;
  scale?: PerKind;
  scaleVariation?: PerKind;
  /** Greater ones lie above smaller ones. */
  depth?: PerKind;
  depthVariation?: PerKind;
  spread?: PerKind;
  spreadOffset?: PerKind;
  randomSeed?: number;
}

export interface StickerOptions extends StickerSettings {
  controller: { onExitFrameSignal: Signal };
  renderer: WebGLRenderer;
  width?: number;
  height?: number;
  /** Folder of the pictures, which are numbered from 1. */
  texturePathBase?: string;
  onComplete(error?: Error, panorama?: Texture): void;
}

const PER_KIND = {
  importance: 1,
  angle: 0,
  angleVariation: 10,
  scale: 1,
  scaleVariation: 0,
  depth: 1,
  depthVariation: 0,
  spread: 1,
  spreadOffset: 0,
};
type KindValues = Record<keyof typeof PER_KIND, number[]>;

const REFERENCE_SIZE = 512;
const MAX_IMPORTANCE = 200;
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

/**
 * The fraction of a scaled sine lies from 0 up to but not including 1. The counter moves on with
 * each call, so an added or skipped call changes the numbers that follow.
 */
function createRandom(seed: number): () => number {
  let counter = seed;
  return () => {
    const value = 10000 * Math.sin(counter++);
    return value - Math.floor(value);
  };
}

/** Points spread evenly over the unit sphere, always the same for a number. */
const spherePoint = (i: number, total: number) => {
  // The half step keeps points off the poles: of 5, the first has y = 0.8 and radius 0.6, the last
  // y = -0.8.
  const y = 1 - (2 * (i + 0.5)) / total;
  const radius = Math.sqrt(1 - y * y);
  return new Vector3(Math.cos(i * GOLDEN_ANGLE) * radius, y, Math.sin(i * GOLDEN_ANGLE) * radius);
};

/** Loads pictures by number, up to the first that is missing. */
function loadStickers(folder: string, done: (textures: Texture[]) => void, textures: Texture[] = []): void {
  // An error only ends the series: without 3.png, pictures 1 and 2 are used and 4.png is not asked
  // for.
  threeLoadTexture(`${folder}/${textures.length + 1}.png`, (_error, texture) => {
    if (texture) loadStickers(folder, done, [...textures, texture]);
    else done(textures);
  });
}

function readKindValues(settings: StickerSettings, count: number): KindValues {
  const entries = Object.entries(PER_KIND).map(([name, initial]) => {
    const value = settings[name as keyof typeof PER_KIND] ?? initial;
    const values = Array.isArray(value) ? value : new Array<number>(count).fill(value);
    if (values.length !== count)
      throw new Error(`You must specify ${count} values for "${name}", not ${values.length}`);
    return [name, values];
  });
  const kinds = Object.fromEntries(entries) as KindValues;
  // Weights become array lengths in `weightedKinds`; the range gives each picture a place and
  // limits the list.
  if (kinds.importance.some((weight) => weight < 1 || weight > MAX_IMPORTANCE))
    throw new Error(`Importance must be between 1 and ${MAX_IMPORTANCE}.`);
  return kinds;
}

/** Which picture comes at each place: more important ones more often. */
export const weightedKinds = (importance: number[]): number[] =>
  importance.flatMap((weight, kind) => new Array<number>(weight).fill(kind));

function createBackground(colors: ColorRepresentation[]): Mesh {
  // The sky is not marked transparent, so three.js draws it before the stickers, which matters as
  // nothing here writes depth.
  const material = makeMaterial(MeshBasicMaterial, {
    ...BOTH_SIDES,
    map: new GradientTexture(colors.map((color) => new Color(color))),
    depthTest: false,
    depthWrite: false,
  });
  const sphere = new Mesh(new SphereGeometry(100, 32, 8), material);
  sphere.scale.y = 0.5;
  return sphere;
}

function createScene(textures: Texture[], settings: StickerSettings): Scene {
  const { bgColor = 0, total = 100, randomSeed = 0 } = settings;
  const scene = new Scene();
  scene.add(createBackground(Array.isArray(bgColor) ? bgColor : new Array(4).fill(bgColor)));
  // Without pictures the plain sky is the result, and the per-picture settings go unchecked.
  if (!textures.length) return scene;
  const kinds = readKindValues(settings, textures.length);
  // Importance [2, 1] gives [0, 0, 1], so every third place gets the second picture.
  const order = weightedKinds(kinds.importance);
  const random = createRandom(randomSeed);
  // Draws a number even when the variation is 0, so turning one variation on does not shift the
  // others.
  const vary = (value: number, variation: number) => value * (1 + (random() - 0.5) * variation);
  const materials = textures.map((map) =>
    makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      map,
      transparent: true,
      depthTest: false,
      depthWrite: false,
    }),
  );
  for (let i = total - 1; i >= 0; i--) {
    const kind = order[i % order.length]!;
    const { width, height } = textures[kind]!.image as { width: number; height: number };
    const sticker = new Mesh(planeGeometry(), materials[kind]);
    sticker.position.copy(spherePoint(i, total));
    // Spread scales the heights and the offset moves them; normalizing brings the point back to
    // the unit sphere. Height 0.8 with radius 0.6 and spread 0.5 becomes 0.4, then about 0.55.
    sticker.position.y = sticker.position.y * kinds.spread[kind]! + kinds.spreadOffset[kind]!;
    sticker.position.normalize();
    const scale = vary(kinds.scale[kind]!, kinds.scaleVariation[kind]!) / REFERENCE_SIZE;
    sticker.scale.set(width * scale, height * scale, 1);
    // The deeper layer is drawn first, whatever its number.
    sticker.renderOrder = vary(kinds.depth[kind]!, kinds.depthVariation[kind]!);
    sticker.lookAt(0, 0, 0);
    const tilt = kinds.angle[kind]! + (random() - 0.5) * kinds.angleVariation[kind]!;
    // `lookAt` sets the whole rotation, so the tilt must follow it; about the local z axis it
    // leaves the sticker facing the centre.
    sticker.rotateZ((-tilt * Math.PI) / 180);
    scene.add(sticker);
  }
  return scene;
}

/** The quads' common geometry stays. */
function disposeScene({ children }: Scene): void {
  for (const { geometry, material } of children as Mesh<BufferGeometry, MeshBasicMaterial>[]) {
    if (geometry !== planeGeometry()) geometry.dispose();
    // Stickers of one picture share material and texture; disposing of them again does nothing
    // more.
    material.map?.dispose();
    material.dispose();
  }
}

/** Makes a panorama of pictures strewn over a sky. The same settings give the same sky. */
export function buildStickerEnvironment(options: StickerOptions): void {
  const {
    controller,
    renderer,
    onComplete,
    width: wantedWidth = 2048,
    height: wantedHeight = 1024,
  } = options;
  if (!renderer) throw new Error('You must provide a renderer.');
  if (!controller) throw new Error('You must provide a controller.');
  if (!onComplete) throw new Error('You must provide a onComplete.');
  // A limit of 4096 halves a wanted 8192 by 4096 to 4096 by 2048, keeping the proportions.
  const fit = Math.min(1, renderer.capabilities.maxTextureSize / wantedWidth);
  const width = wantedWidth * fit;
  const height = wantedHeight * fit;
  const faceSize = Math.floor(width / 4);

  loadStickers(options.texturePathBase ?? 'path', (textures) => {
    let scene: Scene;
    try {
      scene = createScene(textures, options);
    } catch (error) {
      onComplete(error as Error);
      return;
    }
    controller.onExitFrameSignal.addOnce(() => {
      const target = new WebGLCubeRenderTarget(faceSize, { minFilter: LinearFilter, depthBuffer: false });
      const camera = new CubeCamera(0.1, 200, target);
      const { autoClearColor } = renderer;
      // Each face must start from a cleared colour; the renderer's own setting is put back
      // afterwards.
      renderer.autoClearColor = true;
      camera.update(renderer, scene);
      renderer.autoClearColor = autoClearColor;
      const panorama = cubeMapToEquirectangular({ cubeMap: target.texture, renderer, width, height });
      target.dispose();
      disposeScene(scene);
      // The texture goes like any other picture, and alone it would free nothing.
      panorama.texture.addEventListener('dispose', () => panorama.dispose());
      onComplete(undefined, panorama.texture);
    });
  });
}
