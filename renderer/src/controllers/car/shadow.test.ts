/*
 * Drives `showShadow` and `hideShadow` against a real scene loader whose requests are answered by
 * hand, so that the hiding can fall between the request for the geometry and its arrival.
 */
import { JitGeometrySceneLoader } from '@talvino/scene-loader';
import { expect, test } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { hideShadow, showShadow } from './shadow';

test('a shadow that comes when the user has left the place stays hidden', () => {
  let answer = (_body: object) => {};
  JitGeometrySceneLoader.setXhrModule(({ uri }, end) => {
    answer = (body) => end(null, { statusCode: 200 }, JSON.stringify(body));
    return { url: uri, readyState: 1, status: 0, onprogress: null, abort() {}, fail() {} };
  });
  const car = new JitGeometrySceneLoader({ path: 'car', geometryPath: 'car' });
  answer({ shadowPlane: { type: 'Object3D', geometry: 'shadow' } });
  const controller = { car } as unknown as ViewsAndUI;

  showShadow(controller);
  hideShadow(controller);
  // Each request replaces `answer`, so this one delivers the geometry that `showShadow` asked for,
  // after the shadow was hidden.
  answer({ data: { attributes: {} } });
  const shadow = car.getObjectByName('shadowPlane');
  expect([car.checkIfLoadedByName('shadowPlane'), shadow?.visible]).toEqual([true, false]);
  showShadow(controller);
  expect(shadow?.visible).toBe(true);
});
