/*
 * Checks picking with real three.js meshes and cameras: the direction of y, the search through
 * children, and the map that is logged for debugging.
 */
import { createPixelCamera } from '@talvino/engine';
import {
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
} from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { HitTest, testGrid } from './HitTest';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function makeArea(x: number, y: number): Mesh {
  const area = new Mesh(new PlaneGeometry(), new MeshBasicMaterial({ side: DoubleSide }));
  area.position.set(x, y, 0);
  // Nothing is rendered here, so the world matrix that picking relies on has to be brought up to
  // date by hand.
  area.updateMatrixWorld();
  return area;
}

test('the top of the view is at -1, and children are found when asked for', () => {
  const camera = new PerspectiveCamera(90, 1);
  camera.position.z = 5;
  // At a distance of 5, a view of 90 degrees reaches up to y = 5, which this area covers from 4.3
  // to 5.3.
  const above = makeArea(0, 4.8);
  const hits = (y: number, objects: Object3D[], recursive?: boolean) =>
    HitTest(0, y, camera, objects, recursive).map(({ object }) => object);
  expect(hits(-1, [above])).toEqual([above]);
  expect(hits(1, [above])).toEqual([]);
  const group = new Group().add(above);
  expect([hits(-1, [group]), hits(-1, [group], true)]).toEqual([[], [above]]);
});

test('the map of hits marks the point of the page', () => {
  vi.stubGlobal('window', { innerWidth: 4, innerHeight: 2 });
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  // With 4 x 2 cells on a 4 x 2 page each cell is one pixel, so (2.5, 1.5) marks column 2 of row
  // 1.
  testGrid(2.5, 1.5, createPixelCamera(4, 2), [makeArea(1, 0), makeArea(2, 1)], 4, 2);
  expect(log.mock.calls.flat()).toEqual(['  0░▓░░', '  1░░●░']);
});
