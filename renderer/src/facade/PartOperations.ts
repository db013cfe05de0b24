import type { SceneNode } from '@talvino/scene-loader';
import type { CarPart, CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { askAgainLater } from '../util/askAgainLater';
import { smoothly } from '../util/smoothly';
import { type Done, runChange } from './transition';

type Progress = (share: number) => void;

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    /** The parts of the car when the last load of parts ended. */
    lastParts?: CarPart[];
    isLoadedPart(parts: CarPart | CarPart[]): boolean;
    loadPart(part: CarPart, progress?: Progress, done?: Done, unloadSiblings?: boolean): void;
    unloadPart(part: CarPart): void;
    unloadSurroundingParts(part: CarPart): void;
    loadParts(parts: CarPart[], progress?: Progress, done?: Done, unloadSiblings?: boolean): void;
    showPart(part: CarPart, unloadSiblings?: boolean): void;
    showParts(parts: CarPart[], unloadSiblings?: boolean): void;
    changeParts(
      parts: CarPart | CarPart[],
      withPreloader?: boolean,
      done?: Done,
      unloadSiblings?: boolean,
    ): void;
    changeRelativePart(category: string, step: number, withPreloader?: boolean, done?: Done): void;
    changeNextPart(category: string, withPreloader?: boolean, done?: Done): void;
    changePreviousPart(category: string, withPreloader?: boolean, done?: Done): void;
    changeDecal(part: CarPart, done?: Done): void;
    /** Parts that could not be had are tried again with the next change. */
    forgetPassedOverParts(): void;
    createCarSnapshotManifest(car?: CarRecord): CarPart[] | undefined;
  }
}

const categoryOf = ({ category, meshId }: CarPart) =>
  category || (meshId ?? '').split('/').slice(0, -1).join('/');

/** Loads and shows the car part by part. */
export function PartOperations(renderer: TalvinoCustomizerRenderer): void {
  /** Parts that will not come, until they are asked for anew: no load waits for them, and they are not shown. */
  const passedOver = new Set<string>();
  /** Something that the car should have is missing. */
  let hasFailed = false;
  /** By part that is on its way, the callbacks of all loads that wait for it. */
  const loading = new Map<string, Done[]>();
  /** What is known of a part ends with the car's tree. */
  const keyInTree = (meshId: string) => `${renderer.controller.car.loadNumber} ${meshId}`;

  const requireHierarchy = (verb: 'load' | 'unload') => {
    if (renderer.carHierarchyReady) return;
    throw new Error(
      `You can't ${verb} parts yet; you don't even have a parts hierarchy scene ready. Init Renderer with a callback property and try again.`,
    );
  };
  const isReady = (meshId: string) =>
    passedOver.has(keyInTree(meshId)) || renderer.controller.car.checkIfLoadedByName(meshId, true);

  /** Ends all loads that wait for a part; the tree that it was to hang in may have given way to another. */
  const endLoad = (meshId: string, hasCome: boolean, key = keyInTree(meshId)) => {
    const waiting = loading.get(key);
    if (!waiting) return;
    loading.delete(key);
    if (!hasCome) passedOver.add(keyInTree(meshId));
    for (const callback of waiting) callback();
  };
  const unload = (name: string) => {
    renderer.controller.car.unloadByName(name, true);
    // It may still have been on its way.
    endLoad(name, false);
  };

  /** False when another part has been chosen in the place of this one, which was still on its way. */
  const isWanted = (part: CarPart) => {
    const wanted = renderer.currentCar?.parts?.current?.[categoryOf(part)];
    return !wanted || wanted.meshId === part.meshId;
  };

  /** Parts that the car should have come after all. */
  const askAgain = () => {
    // The race has joined the parts, and the customiser looks for what is missing itself.
    if (renderer.controller.game.gameplayModel) return;
    const getWanted = () => renderer.createCarSnapshotManifest() ?? [];
    const missing = getWanted().filter(({ meshId }) => meshId && passedOver.delete(keyInTree(meshId)));
    renderer.loadParts(missing, undefined, () => {
      // The user may have chosen others meanwhile.
      const wanted = getWanted();
      renderer.showParts(
        missing.filter((part) => wanted.includes(part) && renderer.isLoadedPart(part)),
        true,
      );
      renderer.controller._view3dChanged = true;
    });
  };

  Object.assign(renderer, {
    isLoadedPart(parts) {
      return [parts].flat().every(({ meshId }) => !meshId || isReady(meshId));
    },

    loadPart(part, progress, done, unloadSiblings) {
      requireHierarchy('load');
      const { meshId } = part;
      if (!meshId) {
        done?.();
        return;
      }
      if (renderer.debugLevel > 0) console.log(`loading part ${meshId}`);
      const { car } = renderer.controller;
      // The race and the customiser have trees of their own: between them there is none to look in.
      car.whenReady(() => {
        const key = keyInTree(meshId);
        const finish = () => {
          // A part that failed to load must not take the old one off the car.
          if (unloadSiblings && !passedOver.has(keyInTree(meshId))) renderer.unloadSurroundingParts(part);
          done?.();
        };
        const others = loading.get(key);
        if (others) {
          others.push(finish);
          return;
        }
        loading.set(key, [finish]);
        car.loadByName(meshId, true, progress, () => {
          const hasCome = car.checkIfLoadedByName(meshId, true);
          if (!hasCome && key === keyInTree(meshId)) {
            console.error(`The part ${meshId} could not be loaded.`);
            if (!hasFailed) renderer.controller.alert('Some parts of your car could not be loaded.');
            hasFailed = true;
            askAgainLater(askAgain);
          }
          endLoad(meshId, hasCome, key);
        });
      });
    },

    unloadPart(part) {
      requireHierarchy('unload');
      if (part.meshId) unload(part.meshId);
      else console.log(`The part ${part.content?.title} you are trying to unload does not have a mesh ID.`);
    },

    unloadSurroundingParts(part) {
      requireHierarchy('unload');
      const { car } = renderer.controller;
      const node = part.meshId ? car.getObjectByName(part.meshId) : undefined;
      const group = node?.parent;
      if (!node || !group) return;
      for (const sibling of group.children) {
        if (sibling === node) continue;
        sibling.visible = false;
        // The race moves the body as a whole and keeps what it has gathered there.
        if (group.name !== 'bodyPivot') unload(car.getNameByPath((sibling as SceneNode).path));
      }
    },

    loadParts(parts, progress, done, unloadSiblings) {
      if (renderer.carefullyLowerCarQuality(parts, progress, done)) return;
      const missing = parts.filter((part) => !renderer.isLoadedPart(part));
      const shares = missing.map(() => 0);
      const report = (i: number, share: number) => {
        shares[i] = share;
        progress?.(shares.reduce((sum, value) => sum + value, 0) / shares.length);
      };
      let waiting = missing.length;
      const finish = () => {
        progress?.(1);
        done?.();
        renderer.lastParts = renderer.createCarSnapshotManifest();
      };
      if (!waiting) {
        finish();
        return;
      }
      missing.forEach((part, i) => {
        const arrive = () => {
          waiting--;
          if (waiting) report(i, 1);
          else finish();
        };
        renderer.loadPart(part, (share) => report(i, share), arrive, unloadSiblings);
      });
    },

    showPart(part, unloadSiblings) {
      if (renderer.carefullyLowerCarQuality(part)) return;
      const { car, dataProvider, currentFocusName, onPartChangedSignal } = renderer.controller;
      const category = categoryOf(part);
      if (!renderer.carHierarchyReady) {
        throw new Error(
          'car heirarchy not loaded. use Renderer.loadPart or Renderer.loadCar first and wait for callback.',
        );
      }
      const { meshId } = part;
      if (!meshId || passedOver.has(keyInTree(meshId))) return;
      if (unloadSiblings) renderer.unloadSurroundingParts(part);
      else car.hideByName(meshId.split('/').slice(0, -1).join('/'), true, true);
      if (!renderer.isLoadedPart(part)) {
        throw new Error(
          `${category} ${meshId} not loaded. use Renderer.loadPart or Renderer.loadCar first and wait for callback.`,
        );
      }
      car.showByName(meshId, true);
      if (category === currentFocusName || currentFocusName === 'mirrors-alternate') {
        onPartChangedSignal.dispatch(category, dataProvider.getPartIndexInCategory(category, part));
      }
    },

    showParts(parts, unloadSiblings) {
      // The first part would take the tree away from the others.
      if (renderer.carefullyLowerCarQuality(parts)) return;
      for (const part of parts) renderer.showPart(part, unloadSiblings);
    },

    changeParts(chosen, withPreloader, done, unloadSiblings) {
      const { pleaseWait2, dataProvider } = renderer.requireController();
      pleaseWait2.show(smoothly);
      const finish = () => {
        done?.();
        pleaseWait2.hide(smoothly);
      };
      if (renderer.carefullyLowerCarQuality(chosen, undefined, finish)) return;
      const parts = dataProvider.preprocessParts(chosen);
      renderer.forgetPassedOverParts();
      runChange(
        renderer,
        {
          isLoaded: renderer.isLoadedPart(parts),
          load: (progress, loaded) => renderer.loadParts(parts, progress, loaded),
          show() {
            // What was given up may have been forgotten by now, when the user has gone on.
            const shown = parts.filter((part) => isWanted(part) && renderer.isLoadedPart(part));
            renderer.showParts(shown, unloadSiblings);
            renderer.renderOneFrame(undefined, true);
          },
        },
        { withPreloader, done: finish },
      );
    },

    changeRelativePart(category, step, withPreloader, done) {
      const { changeRelativePart, deferUntilCarQualityDecreasedAndUnrigged: defer } = renderer;
      if (defer(changeRelativePart, [category, step, withPreloader, done])) return;
      const { dataProvider } = renderer.controller;
      if (category === 'decals') {
        const decal = dataProvider.getRelativeDecal(step);
        if (decal) renderer.changeDecal(decal, done);
        else done?.();
        return;
      }
      const part = dataProvider.getRelativePart(
        category === 'mirrors-alternate' ? 'mirrors' : category,
        step,
      );
      if (part) renderer.changeParts([part], withPreloader, done, true);
      else done?.();
      dataProvider.saveCarSnapshot();
    },
    changeNextPart: (category, withPreloader, done) =>
      renderer.changeRelativePart(category, 1, withPreloader, done),
    changePreviousPart: (category, withPreloader, done) =>
      renderer.changeRelativePart(category, -1, withPreloader, done),

    changeDecal(part, done) {
      const { dataProvider, decals } = renderer.controller;
      dataProvider.commitDecal(part);
      decals.load(part.customData, () => {
        // Another may have been chosen meanwhile: that one shows as soon as its own picture is there.
        const chosen = (renderer.currentCar?.parts?.current?.decals ?? part).customData;
        if (decals.isLoaded(chosen)) decals.apply(chosen);
        done?.();
      });
    },

    forgetPassedOverParts() {
      passedOver.clear();
      hasFailed = false;
    },

    createCarSnapshotManifest(car = renderer.currentCar) {
      const parts = car?.parts?.current;
      if (!parts) return undefined;
      return Object.keys(parts)
        .filter((category) => !renderer.categoriesWithoutMeshes.includes(category))
        .map((category) => parts[category]!);
    },
  } satisfies Partial<TalvinoCustomizerRenderer>);
}
