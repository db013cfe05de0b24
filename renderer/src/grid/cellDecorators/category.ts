import { drawCar, lookAtFocus } from './drawCar';
import { requireKeys, withPicture } from './withPicture';

/** A kind of parts: the car as it is, seen from where they are. */
export const category = withPicture<void>((cell) => ({
  setData: ({ focusName }) => requireKeys({ focusName }),
  load: (done) => done(),
  draw: () => drawCar(cell, () => lookAtFocus(cell)),
}));
