import type { CarPart } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import type { Done } from './transition';

type Defer = <Args extends unknown[]>(operation: (...args: Args) => void, args: Args) => boolean;

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    wouldPartsMessUpGameRiggedCar(parts: CarPart | CarPart[]): boolean;
    carefullyLowerCarQuality(
      parts: CarPart | CarPart[],
      progress?: (share: number) => void,
      done?: Done,
    ): boolean;
    /** Runs the operation after the car has been loaded anew; false when it need not be. */
    deferUntilCarQualityDecreasedAndUnrigged: Defer;
    deferUntilCarQualityIncreasedAndUnrigged: Defer;
  }
}

/** Keeps changes of parts from a car whose meshes the race has joined. */
export function RigOperations(renderer: TalvinoCustomizerRenderer): void {
  const isRigged = () => Boolean(renderer.requireController().car.root?.userData.riggedForGame);

  /** The race changes the meshes that it drives: an ordinary change needs them as they were. */
  const unrigAnd =
    (quality: 'low' | 'high'): Defer =>
    (operation, args) => {
      if (!isRigged()) return false;
      renderer.controller.car.changeQuality(quality, () => operation(...args), true);
      return true;
    };

  Object.assign(renderer, {
    wouldPartsMessUpGameRiggedCar(parts) {
      if (!isRigged()) return false;
      const list = [parts].flat();
      renderer.lastParts ??= [...list];
      const { lastParts } = renderer;
      // The car has copies of its own.
      const isWorn = (part: CarPart) =>
        lastParts.some((last) => last === part || (part._id !== undefined && last._id === part._id));
      return !list.every(isWorn);
    },

    carefullyLowerCarQuality(parts, progress, done) {
      if (!renderer.wouldPartsMessUpGameRiggedCar(parts)) return false;
      const { alert, car } = renderer.controller;
      alert('Temporarily unavailable. The car is already rigged for game.');
      alert('Please restart app to choose different car.');
      alert('Sorry for the trouble.');
      car.changeQuality(
        'low',
        () => {
          progress?.(1);
          done?.();
        },
        true,
      );
      return true;
    },

    deferUntilCarQualityDecreasedAndUnrigged: unrigAnd('low'),
    deferUntilCarQualityIncreasedAndUnrigged: unrigAnd('high'),
  } satisfies Partial<TalvinoCustomizerRenderer>);
}
