/*
 * Checks that the backdrop covers the camera's view, and a shifted view as well. The corners are
 * projected back through the same camera and compared with the view's sides at -1 and 1.
 */
import { PerspectiveCamera, Texture } from 'three';
import { expect, test } from 'vitest';
import { AbsoluteBackgroundSprite } from './index';

// Shifts are shares of a view 2 wide: 0.1 moves the right side to 1.2, and -0.2 moves the top to
// 1.4.
test.each([
  ['the view', undefined, [-1, -1, 1, 1]],
  ['also a view further right and up', { x: 0.1, y: -0.2 }, [-1, -1, 1.2, 1.4]],
  ['also a view further left and down', { x: -0.1, y: 0.2 }, [-1.2, -1.4, 1, 1]],
])('a backdrop fills %s', (_what, shift, sides) => {
  const camera = new PerspectiveCamera(55, 14 / 12, 1, 100);
  camera.position.set(3, 2, 9);
  camera.lookAt(0, 0, 0);
  // Moving and turning the camera leaves its matrices as they were, and the backdrop reads them
  // when it is made.
  camera.updateMatrixWorld();
  const { geometry } = new AbsoluteBackgroundSprite(new Texture(), camera, { shift });
  geometry.applyMatrix4(camera.matrixWorldInverse).applyMatrix4(camera.projectionMatrix);
  geometry.computeBoundingBox();
  const { min, max } = geometry.boundingBox!;
  [min.x, min.y, max.x, max.y].forEach((side, i) => {
    expect(side).toBeCloseTo(sides[i]!);
  });
});
