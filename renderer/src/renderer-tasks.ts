import { time } from '@talvino/time';
import { LinearFilter, Texture } from 'three';
import type { SceneSettings } from './controllers/loading/DataDecorator';
import type { ViewsAndUI } from './controllers/ViewsAndUI';
import { PAUSE } from './util/fetchFile';
import { fontCache } from './util/font-cache';
import { loadJson } from './util/loadJson';
import { spriteCache } from './util/sprite-cache';
import { threeLoadTexture } from './util/three-load-texture';

type Done = () => void;

const FONT_PAGES = ['mobile/fonts.png', 'ui/fonts/DINCondensedBold.png'];
/** Nothing on the first screens is written with these. */
const LATER_FONT_PAGES = ['mobile/VellisScript.png', 'ui/fonts/VoskSemiBold.png'];
const PAGE_OPTIONS = { filter: LinearFilter, generateMipmaps: true };
const PAGE_ATTEMPTS = 3;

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

  return {
    setup(done: Done): void {
      waitForHierarchy(() => {
        loadJson<SceneSettings>(`${paths.assets}data/viewsAndUISettings.json`, (error, settings) => {
          if (error) console.warn('failed to load data. Using defaults.');
          controller.setData(settings ?? {});
          done();
        });
      });
    },

    /** All at once; one that fails counts as done, since the app can do without it. */
    assets(done: Done): void {
      type Task = (next: (error?: Error) => void) => void;
      const loadFonts =
        (file: string, sdf?: boolean): Task =>
        (next) =>
          controller.loadFonts({ url: paths.assets + file, sdf }, (error, fonts) => {
            if (fonts) fontCache.fonts = fonts;
            else fontCache.isIncomplete = true;
            next(error);
          });
      const loadPage =
        (page: string, attempt = 1): Task =>
        (next) =>
          spriteCache.load(paths.assets + page, PAGE_OPTIONS, (error) => {
            if (error && attempt < PAGE_ATTEMPTS) {
              time.setTimeout(() => loadPage(page, attempt + 1)(next), PAUSE);
              return;
            }
            // Texts look their page up here, and must find one.
            if (error) spriteCache.set(paths.assets + page, new Texture());
            next(error);
          });
      const tasks = [
        loadFonts('mobile/fonts.bin'),
        loadFonts('ui/fonts/sdf-fonts.bin', true),
        ...FONT_PAGES.map((page) => loadPage(page)),
      ];
      const loadLater = (page: string) => {
        const redraw = () => controller.renderOnce();
        spriteCache.set(paths.assets + page, threeLoadTexture(paths.assets + page, PAGE_OPTIONS, redraw));
      };
      let finished = 0;
      for (const task of tasks) {
        task((error) => {
          if (error) console.error(error);
          finished++;
          // First `done`: progress 1 opens the curtain.
          if (finished === tasks.length) {
            LATER_FONT_PAGES.forEach(loadLater);
            done();
          }
          progress?.(finished / tasks.length);
        });
      }
    },
  };
}
