import { MultiCallback } from '../../util/MultiCallback';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { Done, NavDescriptor, NavLayers } from './NavDescriptor';
import type { Navigation } from './Navigation';

export type LayerKey = keyof NavLayers;

/** What navigation asks of every layer; showing null hides whatever the layer shows. */
export interface NavigationLayer {
  showByName(name: string | null, done?: Done): void;
  isShowing(name: string | null): boolean;
}

/** An animated change that some layer never finishes ends after this many seconds. */
const TIMEOUT = 45;
const nothing: Done = () => {};

/**
 * Brings onto the screen what a section shows, layer by layer. A caller that waits for the end asks for an animated
 * change, in which the next step starts when the layers of the last one have finished moving.
 */
export class ScreenChange {
  private readonly toHide: LayerKey[] = [];
  private readonly toShow: LayerKey[] = [];
  private readonly toSwitch: LayerKey[] = [];
  /** Layers that change last. */
  private readonly lateKeys: LayerKey[];

  constructor(
    private readonly controller: ViewsAndUI,
    private readonly record: NavDescriptor,
    private readonly navigation: Navigation,
    private readonly done?: Done,
  ) {
    this.lateKeys = navigation.nonblockingUiKeys.filter((key) => !this.layer(key).isShowing(record[key]));
    for (const key of navigation.blockingUiKeys) {
      const layer = this.layer(key);
      const isEmpty = layer.isShowing(null);
      if (record[key] === null) {
        if (!isEmpty) this.toHide.push(key);
      } else if (isEmpty) {
        this.toShow.push(key);
      } else if (!layer.isShowing(record[key])) {
        this.toSwitch.push(key);
      }
    }
  }

  /** Moves the camera where the section looks; it cuts there when the car is hidden anyway. */
  moveCamera(): void {
    const { splash, view, alwaysAnimateCamera } = this.record;
    const { rightPageOverlay, grid, currentPartWidgetData } = this.controller;
    // News can lead away from a part: its name and arrows must not stand before a picture.
    const leavesPart = splash && currentPartWidgetData?.a;
    const focus = this.record.focus ?? (leavesPart ? 'default' : undefined);
    if (!view && (!focus || focus === 'wheels')) return;
    const isHidden = rightPageOverlay.isOpaque() || grid.isVisible();
    this.controller.changeFocusAndView(focus, view, isHidden && !alwaysAnimateCamera ? undefined : true);
  }

  start(): void {
    const { record, done, navigation, controller } = this;
    const finish = new MultiCallback(this.findEnd(), TIMEOUT).another();
    const clearStage = (next: Done) =>
      this.changeBlockingLayers(this.toSwitch, () => this.changeBlockingLayers(this.toHide, next));
    const setStage = () => {
      // The picture came so late that the user has gone on.
      if (done && navigation.getEntry() !== record) return;
      this.changeSideBar(() =>
        this.changeBlockingLayers(this.toShow, () => {
          if (!navigation.giveWay(finish)) this.changeTogether(this.lateKeys, finish, finish ?? nothing);
        }),
      );
    };

    const picture = record.splash;
    if (picture) clearStage(() => controller.splash.showImage(picture, undefined, setStage));
    else clearStage(setStage);
  }

  /** A section without a picture gives its place back to the car: at once, under the curtain, or at the end. */
  private findEnd(): Done | undefined {
    const { record, done, navigation } = this;
    const { splash, preloaderVisible, whenPreloaderCovered } = this.controller;
    if (record.splash) return done;
    const retire = () => {
      // The user may have gone on to a section that has one.
      const entry = navigation.getEntry();
      if (typeof entry === 'function' || !entry.splash) splash.retire();
    };
    if (done && !preloaderVisible()) {
      return () => {
        retire();
        done();
      };
    }
    if (done) whenPreloaderCovered(retire);
    else retire();
    return done;
  }

  private changeBlockingLayers(keys: LayerKey[], next: Done): void {
    const { record, done } = this;
    const { grid, rightPageOverlay: page } = this.controller;
    if (done) {
      const appearTogether =
        grid.isShowing(null) && page.isShowing(null) && record.grid && record.rightPageOverlay;
      const isOther = (layer: NavigationLayer, wanted: string | null) =>
        !layer.isShowing(null) && !layer.isShowing(wanted);
      // The page covers the grid, so the grid can change behind it unseen.
      if (appearTogether) {
        this.changeLayer('rightPageOverlay', () => {
          this.changeLayer('grid');
          next();
        });
        return;
      }
      // Behind a page that stands already its cells would not even begin.
      if (keys.join() === 'grid' && record.rightPageOverlay && !page.isShowing(null)) {
        this.changeLayer('grid');
        next();
        return;
      }
      if (isOther(grid, record.grid) && isOther(page, record.rightPageOverlay)) {
        this.changeLayer('grid');
        this.changeLayer('rightPageOverlay', next);
        return;
      }
    }
    this.changeTogether(keys, done, next);
  }

  private changeTogether(keys: LayerKey[], animated: Done | undefined, next: Done): void {
    if (!animated || !keys.length) {
      for (const key of keys) this.changeLayer(key);
      next();
      return;
    }
    const joiner = new MultiCallback(next, TIMEOUT);
    joiner.reserveMany(keys.length);
    for (const key of keys) this.changeLayer(key, joiner.another());
  }

  private changeLayer(key: LayerKey, done?: Done): void {
    const { controller, record } = this;
    // A section with a focus of its own has moved the camera already.
    if (key === 'grid' && !record.focus && controller.grid.isShowing('categories')) {
      controller.changeFocus('default', undefined, true);
    }
    if (key === 'gui2d' && !controller.grid.isShowing(null)) {
      // It comes back by itself when the grid has gone.
      controller.gui2d.showByName(record.gui2d);
      done?.();
      return;
    }
    this.layer(key).showByName(record[key], done);
  }

  private changeSideBar(next: Done): void {
    const { sideBar: menu, gui2d } = this.record;
    const { sideBar, gui2d: layer } = this.controller;
    if (this.done && sideBar.willOpen(menu)) {
      sideBar.showBlank(() => {
        next();
        // The user may have gone on while the bar opened.
        if (this.navigation.getEntry() === this.record) sideBar.showByName(menu, smoothly);
      });
    } else if (this.done && sideBar.willOpenOrClose(menu)) {
      if (!layer.isShowing(gui2d)) layer.showByName(null);
      sideBar.showByName(null, next);
    } else {
      sideBar.showByName(menu, this.done && smoothly);
      next();
    }
  }

  private layer(key: LayerKey): NavigationLayer {
    return this.controller[key];
  }
}
