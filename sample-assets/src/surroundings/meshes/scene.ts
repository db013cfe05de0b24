import type { Write } from '../../AssetKind';
import { encodeMesh } from '../../shared/mesh';
import { createHierarchy, type SceneHierarchy } from '../../shared/scene-hierarchy';
import { openLand } from './openLand';
import { makeDisc, makeDome, type PictureMesh } from './panoramaMeshes';

/** The meshes of a surrounding by name. The app has a material for each of these names. */
export type SceneParts = Record<
  string,
  { material: 'sky' | 'floor' | 'floorAlpha' | 'platform'; make(): PictureMesh }
>;

const geometryName = (scene: string, part: string) => `${scene}.${part}`;
export const hierarchyFile = (scene: string): string => `environments/meshes/${scene}.hierarchy.json`;
export const geometryFile = (name: string): string => `environments/meshes/geometry/${name}.b3d.dflr`;

export const listSceneFiles = (scene: string, parts: SceneParts): string[] => [
  hierarchyFile(scene),
  ...Object.keys(parts).map((part) => geometryFile(geometryName(scene, part))),
];

/** Writes the meshes and their tree, which may hold objects besides that are written elsewhere. */
export function writeScene(write: Write, scene: string, parts: SceneParts, guests?: SceneHierarchy): void {
  const pieces = Object.entries(parts).map(([part, { material, make }]) => {
    const geometry = geometryName(scene, part);
    write(geometryFile(geometry), encodeMesh(make()));
    return { path: [part], material, geometry };
  });
  write(hierarchyFile(scene), JSON.stringify({ ...createHierarchy(pieces), ...guests }));
}

const { eye, floorRadius, skyRadius } = openLand;

/** Open land under a sky. */
export const openScene: SceneParts = {
  sky: { material: 'sky', make: () => makeDome({ eye, radius: skyRadius }) },
  floor: { material: 'floor', make: () => makeDisc({ eye, radius: floorRadius }) },
};

/** The car's shadow belongs to the ground wherever the car stands still on one. Its geometry follows the car's size. */
export const carShadow = {
  carShadow: { type: 'Object3D', material: 'shadowPlane', geometry: 'carShadow' },
} satisfies SceneHierarchy;
