/*
 * Loads the pair of colour tables that belongs to a name and hands it to the registered render
 * targets. Requests pass from load through loadTables to install, and the name asked for last
 * decides which answer counts. A name whose picture cannot be had gives way to the fallback table,
 * while another try for it is left with askAgainLater.
 */
import { LinearFilter, RepeatWrapping, type Texture } from 'three';
import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import { askAgainLater } from '../../util/askAgainLater';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    toneMaps: ToneMaps;
  }
}

const TABLE_OPTIONS = { wrap: RepeatWrapping, filter: LinearFilter, generateMipmaps: false } as const;
const FALLBACK = 'notFound';

/** Colour tables by name, one for the middle of the picture and one for its corners. */
class ToneMaps {
  private readonly targets: PostProcessedRenderTarget[] = [];
  private tables?: { main: Texture; vignette: Texture };
  private wanted = '';
  private waiting: (() => void)[] = [];
  private isLoading = false;

  constructor(private readonly controller: ViewsAndUI) {}

  /** Calls back when the table is in force, or when it turned out that there is none. */
  load(name = FALLBACK, _progress?: (share: number) => void, done: () => void = () => {}): void {
    if (name === this.wanted && !this.isLoading) {
      done();
      return;
    }
    // Callbacks of a name that was overtaken stay in this list and run when the latest load ends.
    this.waiting.push(done);
    if (name === this.wanted) return;
    this.wanted = name;
    this.isLoading = true;
    this.loadTables(name, (tables) => {
      // A table that was asked for earlier and comes later is no longer wanted.
      if (name !== this.wanted) {
        this.release(tables);
        return;
      }
      this.isLoading = false;
      if (tables) this.install(tables);
      const { waiting } = this;
      this.waiting = [];
      for (const callback of waiting) callback();
    });
  }

  registerPostProcessedRenderTarget(target: PostProcessedRenderTarget): void {
    this.targets.push(target);
    // A target that registers late gets the tables in force now; without any, install reaches it
    // later.
    if (this.tables) target.setToneMaps(this.tables.main, this.tables.vignette);
  }

  /** For targets that are made for one capture. */
  unregisterPostProcessedRenderTarget(target: PostProcessedRenderTarget): void {
    const at = this.targets.indexOf(target);
    if (at !== -1) this.targets.splice(at, 1);
  }

  private loadTables(name: string, callback: (tables?: { main: Texture; vignette: Texture }) => void): void {
    const path = `${this.controller.paths.assets}tonemaps/${name}.png`;
    threeLoadTexture(path, TABLE_OPTIONS, (error, main) => {
      if (!main) {
        console.error('Error loading toneMap at', path, error);
        askAgainLater(() => {
          if (name !== this.wanted) return;
          // Without this reset, load would take the name as settled and call back without fetching
          // anything.
          this.wanted = '';
          this.load(name);
        });
        // The fallback has no further fallback: it ends with no tables, so those installed before
        // stay in use.
        if (name === FALLBACK) callback();
        else this.loadTables(FALLBACK, callback);
        return;
      }
      threeLoadTexture(path.replace('.png', '.vig.png'), TABLE_OPTIONS, (missing, vignette) => {
        if (missing) console.error(missing);
        // Where the corners have no table of their own, both entries are the same texture.
        callback({ main, vignette: vignette ?? main });
      });
    });
  }

  private install(tables: { main: Texture; vignette: Texture }): void {
    // The targets get the new tables first, so that none still holds the old ones when these are
    // disposed.
    for (const target of this.targets) target.setToneMaps(tables.main, tables.vignette);
    this.release(this.tables);
    this.tables = tables;
    this.controller._view3dChanged = true;
  }

  private release(tables?: { main: Texture; vignette: Texture }): void {
    tables?.main.dispose();
    tables?.vignette.dispose();
  }
}

export function ToneMapsDecorator(controller: ViewsAndUI): void {
  controller.toneMaps = new ToneMaps(controller);
}
