import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { storage } from '@talvino/host/storage';
import { MeshBasicMaterial, Scene } from 'three';
import { RenderPass } from '../../render/RenderPass';
import { type Done, GuiManager, type GuiView } from '../../ui/controllers/GuiManager';
import { OVERLAY_PRIORITY } from '../../ui/controllers/hit-testing';
import { InteractiveRegionButtonHitTester2 } from '../../ui/controllers/InteractiveRegionButtonHitTester2';
import { Cover } from '../../ui/meshes/Cover';
import { tutorialClasses } from '../../ui/tutorials/tutorials';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import { smoothly } from '../../util/smoothly';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { SceneLayer } from './Gui2dDecorator';

type Finish = (wasShown: boolean) => void;

interface TutorialOptions {
  /** Counts as seen without being shown. */
  skip?: boolean;
  /** Shown even if it was seen before. */
  force?: boolean;
}

interface TutorialMembers {
  /** Shows a first visit's explanation, unless the user has seen it; `done` learns whether it was shown. */
  attempt(name: string | null, done?: Finish, options?: TutorialOptions): void;
  changeTutorial(name: string | null, done?: Finish): void;
  /** The next attempt shows it again. */
  setRevisit(name: string): void;
  visit(name: string | null): void;
  hasVisited(name: string): boolean;
  /** Ends the explanation as if the user had seen all of it; false when none stands on the screen. */
  leave(): boolean;
  coverBlack: Cover;
}

type Manager = GuiManager<typeof tutorialClasses>;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    tutorials: SceneLayer<Omit<Manager, 'showByName'>> &
      TutorialMembers & { showByName: TutorialMembers['attempt'] };
  }
}

const BLANK = 'blank';
/** Frames that the screen gets to settle in. */
const SETTLING_FRAMES = 30;
const COVER_DEPTH = -5;
/** The others ask for touches of what they explain. */
const COVERS_BUTTONS = new Set(['customizer', 'streetView']);
const IDLE_RPM = 900;
const storageKey = (name: string) => `visitedTutorial-${name}`;

export function TutorialDecorator(controller: ViewsAndUI): void {
  const { renderRegionRight: renderRegion, Renderer } = controller;
  const scene = onEnterFrameVisibleAndChangedMixin(new Scene());
  controller.onEnterFrameSignal.add(scene.onEnterFrame, scene);
  const renderPass = new RenderPass({ scene, region: renderRegion, clearColor: false });
  const camera = renderPass.camera as SceneLayer<Manager>['camera'];
  const manager = new GuiManager(scene, tutorialClasses, [{ controller, Renderer, renderRegion, camera }]);
  const coverBlack = new Cover({
    material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0x000000, transparent: true }),
    opacity: 0.75,
    animationDuration: 0.3,
  });
  coverBlack.position.z = COVER_DEPTH;
  scene.add(coverBlack);
  // Below the hints: takes the touches that come while one gives way to the next.
  const shield = new InteractiveRegionButtonHitTester2(
    renderRegion,
    camera,
    [Object.assign(coverBlack, { button: { hitArea: coverBlack } })],
    OVERLAY_PRIORITY - 1,
  );
  renderRegion.listenForChange((x, y, width, height) => {
    coverBlack.position.set(width / 2, height / 2, COVER_DEPTH);
    coverBlack.scale.set(width, height, 1);
    manager.onResize(x, y, width, height);
  });

  const forgetsVisits = hasUrlParameter('debugTutorial');
  const visited = new Set<string>();
  const toRevisit = new Set<string>();
  let framesToWait = SETTLING_FRAMES;
  let wanted = BLANK;
  let shown = BLANK;
  let complete: Done | undefined = () => {};

  const showByName = manager.showByName.bind(manager);
  const getView = (name: string): GuiView & { onComplete?: Done } => manager.getByName(name);
  const getRace = () => controller.game?.gameplayModel?.carRaceController;

  const showTutorial = (name: string) => {
    layer.visit(name);
    showByName(name, smoothly);
    shown = name;
  };
  const begin = (name: string) => {
    showTutorial(name);
    getView(name).onComplete = complete;
    coverBlack.show(smoothly);
    shield.setState(COVERS_BUTTONS.has(name));
  };
  /** Over, or left in the middle, also for another one. */
  const end = () => {
    const ended = shown;
    // The next time it begins with its first step again.
    manager.forget(ended);
    showTutorial(BLANK);
    coverBlack.hide(() => {
      const gui = getRace()?.gui;
      if (ended === 'game' && gui) gui.forceRPM = 0;
      if (shown === BLANK) shield.setState(false);
    });
  };

  const layer: TutorialMembers = {
    coverBlack,
    setRevisit: (name) => toRevisit.add(name),
    hasVisited(name) {
      if (toRevisit.delete(name)) return false;
      return visited.has(name) || (!forgetsVisits && storage.getItem(storageKey(name)) !== null);
    },
    visit(name) {
      const key = name || BLANK;
      if (layer.hasVisited(key)) return;
      storage.setItem(storageKey(key), 'true');
      visited.add(key);
    },
    leave() {
      const view = shown !== BLANK && shown === wanted ? getView(shown) : undefined;
      // Its last hint may be on its way out, and would end it once more.
      if (view) view.onComplete = () => {};
      if (wanted !== BLANK) complete?.();
      return Boolean(view);
    },
    attempt(name, done, { skip, force } = {}) {
      framesToWait = SETTLING_FRAMES;
      if (skip) {
        layer.visit(name);
        done?.(false);
      } else if (name && layer.hasVisited(name) && !force) {
        // One that the user has left in its middle would stand over a section that it does not explain.
        if (wanted !== BLANK && wanted !== name) layer.changeTutorial(BLANK, smoothly);
        done?.(false);
      } else {
        layer.changeTutorial(name, done);
      }
    },
    changeTutorial(name, done) {
      const key = name || BLANK;
      const race = getRace();
      if (key === 'game' && race) {
        if (race.gui) race.gui.forceRPM = IDLE_RPM;
        else race.getGui(() => layer.changeTutorial(name, done));
        if (shown === key && controller.navigation.getCurrentSectionName() === 'gameplay')
          race.gui?.changeMode('starting');
      }
      wanted = key;
      complete = () => {
        layer.changeTutorial(BLANK);
        done?.(true);
      };
      if (key === BLANK && !done) complete = undefined;
    },
  };

  controller.onEnterFrameSignal.add(() => {
    if (shown !== BLANK && wanted !== shown) {
      // What the user has gone on to needs no time to settle.
      end();
    } else if (framesToWait > 0) {
      framesToWait--;
    } else if (wanted === shown) {
      if (wanted !== BLANK || !complete) return;
      const finish = complete;
      complete = undefined;
      finish();
    } else if (!controller.preloaderVisible()) {
      begin(wanted);
    }
  });

  controller.tutorials = Object.assign(manager, layer, {
    scene,
    camera,
    isVisible: scene.isVisible,
    changed: scene.changed,
    showByName: layer.attempt,
  });
  controller.setTutorialsRenderPass(renderPass);
}
