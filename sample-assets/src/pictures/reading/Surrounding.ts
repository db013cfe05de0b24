import type { EnvironmentSettings } from '@talvino/renderer/environments/Manager';
import type { SceneHierarchy } from '../../shared/scene-hierarchy';
import { joinMeshes, type MeshSet } from '../scene/MeshSet';
import { CubeMap } from './CubeMap';
import { decodeGeometry, type Geometry, listMeshesIn, STRIDE } from './Geometry';
import { Texture } from './Texture';
import { ToneMap } from './ToneMap';

export type Read = (path: string) => Buffer;

export interface SurroundingMesh {
  name: string;
  material: string;
}

/** A place that cars stand in, ready to be drawn. */
export interface Surrounding {
  name: string;
  /** Nothing but a flat picture behind the car. */
  isBackdrop: boolean;
  /** The race's road: its picture repeats, and is seen at flat angles. */
  isTrack: boolean;
  /** Its walls are near and have hard edges. */
  isHall: boolean;
  /** The panorama and its smaller copies. */
  pictures: Texture[];
  cubes: Record<'diffuse' | 'metalBase' | 'topCoat' | 'environment', CubeMap>;
  /** Ground that is wet or polished in places. */
  shine?: { cube: CubeMap; strength: number; specular: Texture; normals: Texture };
  toneMap: ToneMap;
  vignette: ToneMap;
  scene: MeshSet<SurroundingMesh>;
}

const HALLS = ['night12', 'garage'];
const TRACK = 'gameRaceTrack';
/** The race's road is 10 cm high. Pictures are taken past the start and the first sign, between two masts. */
const TRACK_PLACE = { x: -240, y: 0.1 };
export const SKY_DOME = 'skyDome';
/** Materials of meshes that show the panorama. All else belongs to the race, or is moved about. */
const SHOWN = ['sky', 'floor'];

function moveToTrack(geometry: Geometry): Geometry {
  for (let at = 0; at < geometry.vertices.length; at += STRIDE) {
    geometry.vertices[at]! -= TRACK_PLACE.x;
    geometry.vertices[at + 1]! -= TRACK_PLACE.y;
  }
  return geometry;
}

export async function readSurrounding(name: string, read: Read): Promise<Surrounding> {
  const readHere = (path: string) => read(`environments/${path}`);
  const settings: EnvironmentSettings = JSON.parse(readHere(`${name}.json`).toString());
  const { texture, mesh = 'basic', cubemaps = texture, tonemap = texture, envMap } = settings;
  const decode = (variant = '') => Texture.decode(readHere(`textures/${texture}${variant}.jpg`));
  const readCube = (kind: string) =>
    new CubeMap((face) => readHere(`cubemaps/${cubemaps}-${kind}.${face}.png`));
  const hierarchy: SceneHierarchy = JSON.parse(readHere(`meshes/${mesh}.hierarchy.json`).toString());
  const meshes = listMeshesIn(hierarchy).filter(({ material }) => SHOWN.includes(material));
  const isTrack = name === TRACK;
  const isHall = HALLS.includes(name);
  const cubes = {
    diffuse: readCube('diffuse'),
    metalBase: readCube('metalBase'),
    topCoat: readCube('topCoat'),
    environment: readCube('environment'),
  };
  return {
    name,
    isBackdrop: meshes.length === 0,
    isTrack,
    isHall,
    pictures: (await decode()).createMipmaps(isTrack ? 9 : isHall ? 2 : 1),
    cubes,
    shine: envMap && {
      cube: cubes[envMap.cubeMap ?? 'metalBase'],
      strength: envMap.strength ?? 1,
      specular: await decode('.specular'),
      normals: await decode('.normals'),
    },
    toneMap: new ToneMap(read(`tonemaps/${tonemap}.png`)),
    vignette: new ToneMap(read(`tonemaps/${tonemap}.vig.png`)),
    scene: joinMeshes(
      meshes.map(({ geometry: file, ...node }) => {
        const geometry = decodeGeometry(readHere(`meshes/geometry/${file}.b3d.dflr`));
        return { ...node, geometry: isTrack && node.name !== SKY_DOME ? moveToTrack(geometry) : geometry };
      }),
    ),
  };
}
