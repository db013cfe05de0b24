import { time } from '@talvino/time';
import { LinearFilter } from 'three';
import type { SceneSettings } from './controllers/loading/DataDecorator';
import type { ViewsAndUI } from './controllers/ViewsAndUI';
import { askAgainLater, onLateFileSignal } from './util/askAgainLater';
import { fontCache } from './util/font-cache';
import { loadJson } from './util/loadJson';
import { smoothly } from './util/smoothly';
import { spriteCache } from './util/sprite-cache';
import { threeLoadTexture } from './util/three-load-texture';

type Done = () => void;
type Answer = (error?: Error) => void;

const FONT_PAGES = ['mobile/fonts.png', 'ui/fonts/DINCondensedBold.png'];
/** Nothing on the first screens is written with these. */
const LATER_FONT_PAGES = ['mobile/VellisScript.png', 'ui/fonts/VoskSemiBold.png'];

/** A hierarchy that has not come by then is asked for again, in milliseconds; in the end the app goes on without. */
const HIERARCHY_PATIENCE = 15_000;
const HIERARCHY_ATTEMPTS = 3;

/** The two steps of start-up: what the car's scene needs, then what the interface is drawn with. */
export function rendererTasks({
  controller,
  progress,
}: {
  controller: ViewsAndUI;
  progress?: (share: number) => void;
}) {
  const { car, paths } = controller;

  const waitForHierarchy = (done: Done, attempt = 1) => {
    let hasEnded = false;
    const end = (then: Done) => {
      if (hasEnded) return;
      hasEnded = true;
      time.clearTimeout(timer);
      then();
    };
    const timer = time.setTimeout(
      () =>
        end(() => {
          if (attempt < HIERARCHY_ATTEMPTS) {
            car.reload();
            waitForHierarchy(done, attempt + 1);
            return;
          }
          controller.alert('Could not load the car. Please check your connection.');
          done();
        }),
      HIERARCHY_PATIENCE,
    );
    car.whenReady(() => end(done));
  };

  const loadSettings = (done: (settings?: SceneSettings) => void) =>
    loadJson<SceneSettings>(`${paths.assets}data/viewsAndUISettings.json`, (error, settings) => {
      if (error) askAgainLater(loadLateSettings);
      done(settings);
    });
  const loadLateSettings = () =>
    loadSettings((settings) => {
      if (!settings) return;
      controller.setData(settings);
      controller.changeFocusAndView(undefined, undefined, smoothly, true);
    });

  const loadFonts = (file: string, sdf: boolean, done: Answer) =>
    controller.loadFonts({ url: paths.assets + file, sdf }, (error, fonts) => {
      if (fonts) {
        fontCache.fonts = fonts;
      } else {
        fontCache.isIncomplete = true;
        askAgainLater(() =>
          loadFonts(file, sdf, (stillMissing) => {
            if (stillMissing) return;
            onLateFileSignal.dispatch();
            // Lets every screen lay itself out again.
            controller.setRenderRegionRightSquare(controller.getRenderRegionRightSquare());
          }),
        );
      }
      done(error);
    });
  const loadPage = (page: string, done: Answer) => {
    const options = { filter: LinearFilter, generateMipmaps: true, isLasting: true };
    // Texts look their page up here, and must find one.
    spriteCache.set(paths.assets + page, threeLoadTexture(paths.assets + page, options, done));
  };

  return {
    setup(done: Done): void {
      waitForHierarchy(() =>
        loadSettings((settings) => {
          if (!settings) console.warn('failed to load data. Using defaults.');
          controller.setData(settings ?? {});
          done();
        }),
      );
    },

    /** All at once; one that fails counts as done, since the app can do without it until it comes. */
    assets(done: Done): void {
      const tasks = [
        (next: Answer) => loadFonts('mobile/fonts.bin', false, next),
        (next: Answer) => loadFonts('ui/fonts/sdf-fonts.bin', true, next),
        ...FONT_PAGES.map((page) => (next: Answer) => loadPage(page, next)),
      ];
      let finished = 0;
      for (const task of tasks) {
        task((error) => {
          if (error) console.error(error);
          finished++;
          // First `done`: progress 1 opens the curtain.
          if (finished === tasks.length) {
            for (const page of LATER_FONT_PAGES) loadPage(page, controller.renderEverything);
            done();
          }
          progress?.(finished / tasks.length);
        });
      }
    },
  };
}
