/*
 * Reads both finished cars back and throws at the first geometry that lacks an attribute or that
 * two painted panels share. It only checks: `make` ignores its writer and `files` names no output.
 */
import { readGeometry } from '@talvino/binary-geometry';
import type { AssetKind } from '../AssetKind';
import type { SceneHierarchy, SceneRecord } from '../shared/scene-hierarchy';
import { car, folders } from './kind';

const listNodes = (hierarchy: SceneHierarchy): SceneRecord[] =>
  Object.values(hierarchy).flatMap((node) => [node, ...listNodes(node.children ?? {})]);

/** Fails when a car does not hold together. */
export const carCheck: AssetKind = {
  name: 'car-check',
  stage: 'later',
  module: import.meta.url,
  needs: car,
  files: () => [],
  make(_, { read }) {
    for (const folder of Object.values(folders)) {
      const hierarchy: SceneHierarchy = JSON.parse(read(`${folder}/parts.hierarchy.json`).toString());
      // Kept per folder, because the fine and the coarse car use the same geometry names.
      const painted = new Set<string>();
      for (const { geometry, material } of listNodes(hierarchy)) {
        // Nodes that merely group others have nothing to read.
        if (!geometry) continue;
        const mesh = readGeometry(read(`${folder}/geometry/${geometry}.b3d.dflr`));
        // An attribute that is there but empty fails as well as a missing one.
        for (const attribute of ['index', 'position', 'normal', 'uv', 'color'])
          if (!mesh.get(attribute)?.length) throw new Error(`${folder}: ${geometry} has no ${attribute}`);
        if (material !== 'carPaint') continue;
        // Decals are written into the geometry of painted panels.
        if (painted.has(geometry)) throw new Error(`${folder}: two painted panels share ${geometry}`);
        painted.add(geometry);
      }
    }
  },
};
