import { MultiCallback } from '../../util/MultiCallback';
import type { ViewsAndUI } from '../ViewsAndUI';
import { History } from './History';
import {
  completeDescriptor,
  type Done,
  type NavAction,
  type NavDescriptor,
  type NavEntry,
  type NavLayers,
} from './NavDescriptor';
import { sectionLabel } from './sectionLabel';

export type LayerKey = keyof NavLayers;

/** What navigation asks of every layer; showing null hides whatever the layer shows. */
export interface NavigationLayer {
  showByName(name: string | null, done?: Done): void;
  isShowing(name: string | null): boolean;
}

/** The only sections that may show a grid and a right-side page at once. */
const GRID_AND_PAGE = ['communityCarDetails', 'communityCarDetailsUser'];
/** An animated change that some layer never finishes ends after this many seconds. */
const TIMEOUT = 45;
const nothing: Done = () => {};

/** Moves the app between its sections. A completion callback asks for an animated change. */
export class Navigation {
  readonly navs = new Map<string, NavEntry>();
  /** Layers that change first, one group after the other. */
  readonly blockingUiKeys: LayerKey[] = ['rightPageOverlay', 'grid'];
  /** Layers that change last, all at once. */
  readonly nonblockingUiKeys: LayerKey[] = ['gui2d', 'fullOverlay2d', 'tutorials'];
  /** Whether the user has been warned that going on to the race loses changes. */
  continue = false;

  private readonly history = new History(this.navs);
  private current: { name?: string; entry: NavEntry } = { entry: completeDescriptor({}) };
  /** From the start of an animated change until its end. */
  isAnimating = false;
  private queued?: { name: string; done?: Done };

  constructor(private readonly controller: ViewsAndUI) {}

  registerNav(name: string, entry: Partial<NavDescriptor> | NavAction): void {
    if (this.navs.has(name)) throw new Error('This nav alias already exists!');
    if (typeof entry === 'function') {
      this.navs.set(name, entry);
      return;
    }
    if (entry.grid && entry.rightPageOverlay && !GRID_AND_PAGE.includes(name)) {
      throw new Error(`You can't view a grid and a rightPageOverlay at the same time. Please fix ${name}`);
    }
    this.navs.set(name, completeDescriptor(entry));
  }

  /** The record of a section, for whoever gives it hooks of their own. */
  getSection(name: string): NavDescriptor {
    const entry = this.navs.get(name);
    if (typeof entry !== 'object') throw new Error(`There is no section named ${name}.`);
    return entry;
  }

  getCurrentSectionName(): string | undefined {
    return this.current.name;
  }

  getHistory(): string[] {
    return this.history.names;
  }

  hasInHistory(name: string): boolean {
    return this.history.names.includes(name);
  }

  forgetLast(): void {
    this.history.names.pop();
  }

  forgetLastIfMethods(): void {
    this.history.forgetLastActions();
  }

  /** Which of the two places the user was in last. */
  fromCustomizerOrGarage(): 'garage' | 'customizer' | null {
    for (const name of this.history.names.toReversed()) {
      if (/^garage|garageUi|garageFullUi$/.test(name)) return 'garage';
      if (/^customizer|customizerUI$/.test(name)) return 'customizer';
    }
    return null;
  }

  go(name: string, done?: Done): void {
    const entry = this.navs.get(name);
    if (!entry && name !== 'back' && name !== 'close') {
      throw new Error(`NavigationDecorator: alias ${name} does not exist.`);
    }
    if (this.isAnimating) {
      this.queued = { name, done };
      return;
    }
    if (name === this.current.name) {
      done?.();
      return;
    }
    const finish = done && this.finishOnce(done);
    const needs = typeof entry === 'object' ? entry.needs : null;
    if (!needs) {
      this.change(name, finish);
      return;
    }
    this.controller.needs.check(needs, `go to ${sectionLabel(name)}`, (error) => {
      if (error) this.startQueued();
      else this.change(name, finish);
    });
  }

  private finishOnce(done: Done): Done {
    let isDone = false;
    return () => {
      if (isDone) throw new Error('You should not do this twice.');
      isDone = true;
      this.isAnimating = false;
      done();
      // What `done` began goes first: the request stays in its slot until that has finished.
      if (!this.isAnimating) this.startQueued();
    };
  }

  /** Starts the request that waited, if there is one; `before` ends the change under way. */
  private startQueued(before?: Done): boolean {
    if (!this.queued) return false;
    const { name, done } = this.queued;
    this.queued = undefined;
    this.isAnimating = false;
    before?.();
    this.go(name, done);
    return true;
  }

  private change(to: string, done?: Done): void {
    const { controller } = this;
    if (typeof this.current.entry === 'object') this.current.entry.onExit();

    let name: string | undefined = to;
    if (to === 'back' || to === 'close') {
      controller.onSuccessAfterLoginNav = null;
      name = this.history.takeBack(to);
    }
    const entry = name === undefined ? undefined : this.navs.get(name);
    if (name === undefined || !entry) {
      console.warn('Navigation: No more history to go back on.');
      this.current = { entry: completeDescriptor({}) };
      return;
    }
    this.history.record(name);
    this.current = { name, entry };

    if (typeof entry === 'function') {
      entry(done);
      return;
    }
    if (done) this.isAnimating = true;
    this.enter(name, entry, done);
  }

  private enter(name: string, record: NavDescriptor, done?: Done): void {
    const { controller } = this;
    controller.setHotSpotsState(record.hotSpots, done && nothing);
    this.bindSideBarButtons(record);

    const groups = this.sortBlockingLayers(record);
    const lateKeys = this.nonblockingUiKeys.filter((key) => !this.layer(key).isShowing(record[key]));

    this.moveCamera(record);
    record.onEnter();
    if (!record.gameUi) controller.game?.gameplayModel?.carRaceController.gui?.changeMode('nothing', nothing);
    if (controller.analytics.has(name)) controller.analytics.report(name);

    this.changeScreen(record, groups, lateKeys, done);
  }

  private bindSideBarButtons(record: NavDescriptor): void {
    const handlerOf = (target?: string, extraCall?: Done) =>
      target === undefined
        ? null
        : () => {
            this.go(target, nothing);
            extraCall?.();
          };
    const { sideBar } = this.controller;
    sideBar.setOnCloseButtonSelect(handlerOf(record.closeButton, record.closeButtonExtraCall), true, true);
    sideBar.setOnBackButtonSelect(handlerOf(record.backButton, record.backButtonExtraCall), true, true);
  }

  private layer(key: LayerKey): NavigationLayer {
    return this.controller[key];
  }

  private sortBlockingLayers(record: NavDescriptor) {
    const groups = { toHide: [] as LayerKey[], toShow: [] as LayerKey[], toSwitch: [] as LayerKey[] };
    for (const key of this.blockingUiKeys) {
      const layer = this.layer(key);
      const isEmpty = layer.isShowing(null);
      if (record[key] === null) {
        if (!isEmpty) groups.toHide.push(key);
      } else if (isEmpty) {
        groups.toShow.push(key);
      } else if (!layer.isShowing(record[key])) {
        groups.toSwitch.push(key);
      }
    }
    return groups;
  }

  /** Moves the camera where the section looks; it cuts there when the car is hidden anyway. */
  private moveCamera({ focus, view, alwaysAnimateCamera }: NavDescriptor): void {
    if (!view && (!focus || focus === 'wheels')) return;
    const { rightPageOverlay, grid } = this.controller;
    const isHidden = rightPageOverlay.isOpaque() || grid.isVisible();
    this.controller.changeFocusAndView(focus, view, isHidden && !alwaysAnimateCamera ? undefined : true);
  }

  /**
   * Changes the splash picture and the layers, step by step: the next step starts when the layers of the last
   * one have finished moving.
   */
  private changeScreen(
    record: NavDescriptor,
    { toHide, toShow, toSwitch }: Record<'toHide' | 'toShow' | 'toSwitch', LayerKey[]>,
    lateKeys: LayerKey[],
    done?: Done,
  ): void {
    const { splash } = this.controller;
    const finish = new MultiCallback(this.endOf(record, done), TIMEOUT).another();
    const clearStage = (next: Done) =>
      this.changeBlockingLayers(toSwitch, record, done, () =>
        this.changeBlockingLayers(toHide, record, done, next),
      );
    const setStage = () => {
      // The picture came so late that the user has gone on.
      if (done && this.current.entry !== record) return;
      this.changeSideBar(record, done, () =>
        this.changeBlockingLayers(toShow, record, done, () =>
          this.changeLateLayers(lateKeys, record, finish),
        ),
      );
    };

    const picture = record.splash;
    if (picture) clearStage(() => splash.showImage(picture, undefined, setStage));
    else clearStage(setStage);
  }

  /** A section without a picture gives its place back to the car: at once, under the curtain, or at the end. */
  private endOf(record: NavDescriptor, done?: Done): Done | undefined {
    const { splash, preloaderVisible, whenPreloaderCovered } = this.controller;
    if (record.splash) return done;
    if (!done) {
      splash.retire();
      return undefined;
    }
    if (preloaderVisible()) {
      whenPreloaderCovered(() => splash.retire());
      return done;
    }
    return () => {
      const { entry } = this.current;
      if (typeof entry === 'function' || !entry.splash) splash.retire();
      done();
    };
  }

  private changeBlockingLayers(
    keys: LayerKey[],
    record: NavDescriptor,
    animated: Done | undefined,
    next: Done,
  ): void {
    const { grid, rightPageOverlay: page } = this.controller;
    if (animated) {
      const appearTogether =
        grid.isShowing(null) && page.isShowing(null) && record.grid && record.rightPageOverlay;
      const isOther = (layer: NavigationLayer, wanted: string | null) =>
        !layer.isShowing(null) && !layer.isShowing(wanted);
      // The page covers the grid, so the grid can change behind it unseen.
      if (appearTogether) {
        this.changeLayer('rightPageOverlay', record, () => {
          this.changeLayer('grid', record);
          next();
        });
        return;
      }
      if (isOther(grid, record.grid) && isOther(page, record.rightPageOverlay)) {
        this.changeLayer('grid', record);
        this.changeLayer('rightPageOverlay', record, next);
        return;
      }
    }
    this.changeTogether(keys, record, animated, next);
  }

  private changeTogether(
    keys: LayerKey[],
    record: NavDescriptor,
    animated: Done | undefined,
    next: Done,
  ): void {
    if (!animated || !keys.length) {
      for (const key of keys) this.changeLayer(key, record);
      next();
      return;
    }
    const joiner = new MultiCallback(next, TIMEOUT);
    joiner.reserveMany(keys.length);
    for (const key of keys) this.changeLayer(key, record, joiner.another());
  }

  private changeLayer(key: LayerKey, record: NavDescriptor, done?: Done): void {
    const { controller } = this;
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

  private changeSideBar(
    { sideBar: menu, gui2d }: NavDescriptor,
    animated: Done | undefined,
    next: Done,
  ): void {
    const { sideBar, gui2d: layer } = this.controller;
    if (animated && sideBar.willOpen(menu)) {
      sideBar.showBlank(() => {
        next();
        sideBar.showByName(menu, nothing);
      });
    } else if (animated && sideBar.willOpenOrClose(menu)) {
      if (!layer.isShowing(gui2d)) layer.showByName(null);
      sideBar.showByName(null, next);
    } else {
      sideBar.showByName(menu, animated && nothing);
      next();
    }
  }

  /** The last step; a request that came meanwhile takes its place. */
  private changeLateLayers(keys: LayerKey[], record: NavDescriptor, finish?: Done): void {
    if (this.queued?.name === this.current.name) {
      // Nobody leaves: menus ask for their own section so as to be told when it stands.
      const { done } = this.queued!;
      this.queued = undefined;
      done?.();
    }
    if (this.startQueued(finish)) return;
    this.changeTogether(keys, record, finish, finish ?? nothing);
  }
}
