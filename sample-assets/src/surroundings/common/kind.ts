import type { AssetKind } from '../../AssetKind';
import { pixelsToJpeg } from '../../shared/jpeg';
import type { SceneHierarchy } from '../../shared/scene-hierarchy';
import { pictureFile, recordFile } from '../createSurrounding';
import { encodeToneMap } from '../light/encodeToneMap';
import type { PictureMesh } from '../meshes/panoramaMeshes';
import { carShadow, listSceneFiles, openScene, type SceneParts, writeScene } from '../meshes/scene';

/**
 * Panoramas that the app makes itself, from stickers, begin at -z and run the other way round; and they do not repeat, so
 * the meshes turn instead of their place in the picture.
 */
function turnForStickers({ position, normal, uv, index }: PictureMesh): PictureMesh {
  const swapXAndZ = (values: number[]) => values.map((_, i) => values[i - (i % 3) + (2 - (i % 3))]!);
  return { position: swapXAndZ(position), normal: swapXAndZ(normal), uv, index: index.slice().reverse() };
}
const stickerScene: SceneParts = Object.fromEntries(
  Object.entries(openScene).map(([name, { material, make }]) => [
    name,
    { material, make: () => turnForStickers(make()) },
  ]),
);

const scenes: { name: string; parts: SceneParts; guests?: SceneHierarchy }[] = [
  { name: 'basic', parts: openScene, guests: carShadow },
  { name: 'stickers', parts: stickerScene, guests: carShadow },
  { name: 'empty', parts: {} },
];

const STREET = 'streetView';
/** The street's own panorama comes from outside, and a surrounding must have a picture. */
const blank = { width: 8, height: 4, data: new Uint8Array(8 * 4 * 3).fill(128) };

const toneMaps = {
  original: {},
  notFound: { contrast: 1.06 },
  'notFound.vig': { contrast: 1.06, exposure: 0.72 },
  [STREET]: {},
  [`${STREET}.vig`]: { exposure: 0.8 },
};
const toneMapFile = (name: string) => `tonemaps/${name}.png`;

/** What several surroundings share, and the street, which has nothing of its own. */
export const commonSurroundings: AssetKind = {
  name: 'surroundings-common',
  stage: 'first',
  module: import.meta.url,
  files: () => [
    ...scenes.flatMap(({ name, parts }) => listSceneFiles(name, parts)),
    ...Object.keys(toneMaps).map(toneMapFile),
    recordFile(STREET),
    pictureFile(STREET),
    pictureFile(STREET, true),
  ],
  make(write) {
    for (const { name, parts, guests } of scenes) writeScene(write, name, parts, guests);
    for (const [name, grade] of Object.entries(toneMaps)) write(toneMapFile(name), encodeToneMap(grade));
    const record = { mesh: 'empty', texture: STREET, cubemaps: 'tarmac', tonemap: STREET };
    write(recordFile(STREET), JSON.stringify(record, null, 2));
    for (const isPhone of [false, true]) write(pictureFile(STREET, isPhone), pixelsToJpeg(blank));
  },
};
