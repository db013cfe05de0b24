import type { CarPart } from '../../car-types';
import { drawCar, lookAtFocus } from './drawCar';
import { requireKeys, withPicture } from './withPicture';

/** Too large to keep one for every cell. */
const HEAVY = 'body-kits';

/**
 * The car with a part that it may get. Only the car in the scene wears it: its record stays as it is, so that there
 * is nothing to take back when nothing is chosen.
 */
export const JitGeometry = withPicture<CarPart[]>((cell) => {
  const { Renderer, dataProvider } = cell.controller;
  let part: CarPart;

  /** With the car's own parts, since it still wears what the cell before has tried on. */
  const chooseOutfit = () => {
    const tried = dataProvider.getAssociatedParts(part);
    const own = Renderer.createCarSnapshotManifest() ?? [];
    return [...own.filter(({ category }) => !tried.some((other) => other.category === category)), ...tried];
  };

  return {
    setData({ part: chosen, focusName, meshId }) {
      requireKeys({ part: chosen, focusName });
      part = chosen!;
      part.meshId ??= meshId;
    },
    load(done) {
      const outfit = chooseOutfit();
      if (Renderer.isLoadedPart(outfit)) done(outfit);
      else Renderer.loadParts(outfit, undefined, () => done(outfit));
    },
    isStillLoaded: (outfit) => Renderer.isLoadedPart(outfit),
    draw(outfit) {
      Renderer.showParts(outfit);
      drawCar(cell, () => lookAtFocus(cell));
      const own = Renderer.currentCar?.parts?.current?.[part.category];
      if (part.category === HEAVY && own?.meshId !== part.meshId) Renderer.unloadPart(part);
    },
  };
});
