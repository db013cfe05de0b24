/*
 * Loads the decal that `takeItem` has left in the cell, then applies it and draws the car with it,
 * seen from where the cell's focus is framed.
 */
import { drawCar, lookAtFocus } from './drawCar';
import { requireKeys, withPicture } from './withPicture';

/** The car with a decal that it may get. */
export const decal = withPicture<void>(
  (cell) => {
    const { decals } = cell.controller;
    return {
      setData({ focusName, decal: chosen }) {
        requireKeys({ focusName });
        cell.data = chosen;
      },
      load: (done) => decals.load(cell.decal?.customData, done),
      draw() {
        decals.apply(cell.decal?.customData);
        drawCar(cell, () => lookAtFocus(cell));
      },
    };
  },
  { isStaggered: false },
);
