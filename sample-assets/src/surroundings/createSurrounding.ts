import type { AssetKind, Write } from '../AssetKind';
import { encodeJpeg, pixelsToJpeg } from '../shared/jpeg';
import type { Pixels } from '../shared/png';
import type { SceneHierarchy } from '../shared/scene-hierarchy';
import { addGlare, type Glare } from './light/addGlare';
import { developPicture, type Film } from './light/develop';
import { encodeCubeFace } from './light/encodeCubeFace';
import { encodeToneMap, type Grade } from './light/encodeToneMap';
import type { LightPicture } from './light/LightPicture';
import { listSceneFiles, type SceneParts, writeScene } from './meshes/scene';
import { drawThumbnail, scaleDown, toCanvas } from './pictures';
import { blurCube } from './tracing/blurCube';
import { faceNames } from './tracing/cubeFaces';
import { drawFloorMaps } from './tracing/drawFloorMaps';
import type { PlaceOrder } from './tracing/Place';
import { traceCube } from './tracing/traceCube';
import { tracePanorama } from './tracing/tracePanorama';

export interface SurroundingSettings extends Film {
  /** Height of the eye that the panorama is seen from. */
  eye: number;
  glare?: Glare;
  /** Levels what paint shows of its surroundings, so that one set of paints serves all. */
  paintGain?: number;
  /** How strongly the ground mirrors the sky where it is wet or polished. Phones go without. */
  floorReflection?: number;
}

export interface GradeSettings {
  tone: Grade;
  /** Laid over `tone` towards the picture's corners. */
  vignette: Grade;
}

/** Reflections and grading are either its own, or those of another surrounding. */
type Look = { grade: GradeSettings } | { looksLike: string };

export type Surrounding = Look & {
  name: string;
  stage: AssetKind['stage'];
  /** `import.meta.url` of the module that exports the kind. */
  module: string;
  settings: SurroundingSettings;
  /** Runs once, before anything is drawn. */
  preparePlace(): PlaceOrder | Promise<PlaceOrder>;
  /** Its meshes; without them it shares those of open land. */
  scene?: SceneParts;
  /** Objects in that scene whose geometry another kind writes. */
  guests?: SceneHierarchy;
  /** For a picture that holds more than a panorama. */
  drawPicture?(): Promise<LightPicture>;
  /** What can be seen through, for meshes of the material `floorAlpha`. */
  drawAlpha?(): Pixels;
  width?: number;
  /** Where its thumbnail looks, in degrees; most thumbnails are drawn elsewhere, with a car. */
  thumbnail?: number;
};

const WIDTH = 4096;
const PHONE_WIDTH = 2048;
const CUBE_SIZE = 128;
/** The cosine's power by which metal spreads light. */
const METAL_LOBE = 60;
const reflectionKinds = ['environment', 'topCoat', 'metalBase', 'diffuse'] as const;

export const pictureFile = (name: string, isPhone = false): string =>
  `environments/textures${isPhone ? 'Mobile' : ''}/${name}.jpg`;
const faceFile = (name: string, kind: string, face: string) =>
  `environments/cubemaps/${name}-${kind}.${face}.png`;
export const thumbnailFile = (name: string): string => `environments/thumbnails/${name}.jpg`;
export const recordFile = (name: string): string => `environments/${name}.json`;

export const lookFiles = (name: string): string[] => [
  ...reflectionKinds.flatMap((kind) => faceNames.map((face) => faceFile(name, kind, face))),
  `tonemaps/${name}.png`,
  `tonemaps/${name}.vig.png`,
];

/** Writes what the car reflects in a place, and how the finished picture is graded. */
export async function writeLook(
  write: Write,
  name: string,
  place: PlaceOrder,
  { exposure, knee, paintGain = 1 }: SurroundingSettings,
  { tone, vignette }: GradeSettings,
): Promise<void> {
  write(`tonemaps/${name}.png`, encodeToneMap(tone));
  write(`tonemaps/${name}.vig.png`, encodeToneMap({ ...tone, ...vignette }));
  const sharp = await traceCube(place, CUBE_SIZE);
  const cubes = {
    environment: sharp,
    topCoat: sharp,
    metalBase: await blurCube(sharp, METAL_LOBE),
    diffuse: await blurCube(sharp, 1),
  };
  for (const kind of reflectionKinds)
    faceNames.forEach((face, i) => {
      // Chrome shows the very colours behind it; the others are multiplied by small factors before they are seen.
      const how = kind === 'environment' ? { exposure, knee } : { exposure, gain: paintGain };
      write(faceFile(name, kind, face), encodeCubeFace(cubes[kind], i, how));
    });
}

async function writePictures(write: Write, surrounding: Surrounding, place: PlaceOrder): Promise<void> {
  const { name, settings, drawPicture, drawAlpha, thumbnail, width = WIDTH } = surrounding;
  const light =
    (await drawPicture?.()) ?? (await tracePanorama(place, { eye: settings.eye, width, height: width / 2 }));
  if (settings.glare) addGlare(light, settings.glare);
  const canvas = toCanvas(await developPicture(light, settings));
  const small = width > PHONE_WIDTH ? scaleDown(canvas, PHONE_WIDTH) : canvas;
  write(pictureFile(name, true), encodeJpeg(small, 94));
  // At less quality, dark skies show patches.
  write(pictureFile(name), encodeJpeg(canvas, 96));
  if (thumbnail !== undefined) write(thumbnailFile(name), encodeJpeg(drawThumbnail(canvas, thumbnail), 88));
  if (drawAlpha) {
    const alpha = pixelsToJpeg(drawAlpha(), 90);
    for (const isPhone of [false, true]) write(pictureFile(`${name}.alpha`, isPhone), alpha);
  }
  if (settings.floorReflection) {
    const { specular, normals } = await drawFloorMaps(place, settings.eye);
    write(pictureFile(`${name}.specular`), pixelsToJpeg(specular, 85));
    write(pictureFile(`${name}.normals`), pixelsToJpeg(normals, 88));
  }
}

/** Everything that the app loads for one surrounding of the car. */
export function createSurrounding(surrounding: Surrounding): AssetKind {
  const { name, stage, module, settings, scene, drawAlpha, thumbnail, preparePlace } = surrounding;
  const look = 'looksLike' in surrounding ? surrounding.looksLike : name;
  const record = {
    mesh: scene ? name : 'basic',
    texture: name,
    cubemaps: look,
    tonemap: look,
    envMap: settings.floorReflection && { cubeMap: 'metalBase', strength: settings.floorReflection },
  };
  return {
    name: `surroundings-${name}`,
    stage,
    module,
    files: () => [
      recordFile(name),
      pictureFile(name),
      pictureFile(name, true),
      ...(settings.floorReflection
        ? [`${name}.specular`, `${name}.normals`].map((file) => pictureFile(file))
        : []),
      ...(drawAlpha ? [false, true].map((isPhone) => pictureFile(`${name}.alpha`, isPhone)) : []),
      ...(thumbnail === undefined ? [] : [thumbnailFile(name)]),
      ...(scene ? listSceneFiles(name, scene) : []),
      ...('grade' in surrounding ? lookFiles(name) : []),
    ],
    async make(write) {
      write(recordFile(name), JSON.stringify(record, null, 2));
      if (scene) writeScene(write, name, scene, surrounding.guests);
      const place = await preparePlace();
      await writePictures(write, surrounding, place);
      if ('grade' in surrounding) await writeLook(write, name, place, settings, surrounding.grade);
    },
  };
}
