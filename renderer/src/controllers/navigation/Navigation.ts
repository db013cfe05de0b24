import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import { History } from './History';
import {
  completeDescriptor,
  type Done,
  type NavAction,
  type NavDescriptor,
  type NavEntry,
} from './NavDescriptor';
import { type LayerKey, ScreenChange } from './ScreenChange';
import { sectionLabel } from './sectionLabel';

/** The only sections that may show a grid and a right-side page at once. */
const GRID_AND_PAGE = ['communityCarDetails', 'communityCarDetailsUser'];

/** Moves the app between its sections. A completion callback asks for an animated change. */
export class Navigation {
  readonly navs = new Map<string, NavEntry>();
  /** Layers that change first, one group after the other. */
  readonly blockingUiKeys: LayerKey[] = ['rightPageOverlay', 'grid'];
  /** Layers that change last, all at once. */
  readonly nonblockingUiKeys: LayerKey[] = ['gui2d', 'fullOverlay2d', 'tutorials'];

  private readonly history = new History(this.navs);
  private current: { name?: string; entry: NavEntry } = { entry: completeDescriptor({}) };
  /** Ends the animated change under way. */
  private underWay?: Done;
  private queued?: { name: string; done?: Done; refused?: Done };
  /** Where the user wanted to go when something had to be done first. */
  private postponed?: string;

  constructor(private readonly controller: ViewsAndUI) {}

  /** From the start of an animated change until its end. */
  get isAnimating(): boolean {
    return this.underWay !== undefined;
  }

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

  /** The record of a section, which may be given other hooks. */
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

  /** Which of the two places the user was in last. */
  fromCustomizerOrGarage(): 'garage' | 'customizer' | null {
    for (const name of this.history.names.toReversed()) {
      if (/^garage|garageUi|garageFullUi$/.test(name)) return 'garage';
      if (/^customizer|customizerUI$/.test(name)) return 'customizer';
    }
    return null;
  }

  /** `refused` is called instead when something must be done first, and the user is led there. */
  go(name: string, done?: Done, refused?: Done): void {
    const entry = this.navs.get(name);
    if (!entry && name !== 'back' && name !== 'close') {
      throw new Error(`NavigationDecorator: alias ${name} does not exist.`);
    }
    if (this.isAnimating) {
      // Pressed twice, a section that only leads on is still on its way there.
      const isLeadingOn = name === this.current.name && typeof entry === 'object' && entry.oneWay;
      if (!isLeadingOn || !this.queued) this.queued = { name, done, refused };
      return;
    }
    if (name === this.current.name) {
      done?.();
      return;
    }
    const finish = done && this.finishOnce(done);
    const needs = this.needsOf(name);
    if (!needs) {
      this.change(name, finish);
      return;
    }
    this.controller.needs.check(needs, `go to ${sectionLabel(name)}`, (error) => {
      if (!error) {
        this.change(name, finish);
        return;
      }
      this.startQueued();
      this.postponed = name;
      refused?.();
    });
  }

  /** What was missing is done: goes on to where the user wanted to go, or back. */
  goOn(done?: Done): void {
    const { postponed } = this;
    // "Back" must not lead to the login or save page again.
    if (postponed) this.forgetLast();
    this.go(postponed ?? 'back', done);
  }

  private finishOnce(done: Done): Done {
    let isDone = false;
    const finish = () => {
      if (isDone) throw new Error('You should not do this twice.');
      isDone = true;
      // An action may take so long that a change is under way, which ends by itself.
      if (this.underWay === finish) this.underWay = undefined;
      done();
      // What `done` began goes first: the request stays in its slot until that has finished.
      if (!this.isAnimating) this.startQueued();
    };
    return finish;
  }

  /** Starts the request that waited, if there is one; `before` ends the change under way. */
  private startQueued(before?: Done): boolean {
    if (!this.queued) return false;
    const { name, done, refused } = this.queued;
    this.queued = undefined;
    this.underWay = undefined;
    before?.();
    this.go(name, done, refused);
    return true;
  }

  private change(to: string, done?: Done): void {
    const { controller } = this;
    const left = this.current.entry;
    if (typeof left === 'object') left.onExit();

    this.postponed = undefined;
    let name: string | undefined = to;
    if (to === 'back' || to === 'close') {
      controller.onSuccessAfterLoginNav = null;
      name = this.history.takeBack(to, this.current.name);
    } else if (typeof left === 'object' && left.leadsTo && left.leadsTo !== to) {
      if (typeof this.navs.get(to) === 'object') this.history.forgetRecord();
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
      // It may load for a while: a second press of the last section's cross would lead back one step more.
      this.bindSideBarButtons({});
      entry(done);
      return;
    }
    if (done) this.underWay = done;
    try {
      this.enter(name, entry, done);
    } catch (error) {
      // A section that fails must not keep the user in it.
      this.underWay = undefined;
      throw error;
    }
  }

  private enter(name: string, record: NavDescriptor, done?: Done): void {
    const { controller } = this;
    controller.setHotSpotsState(record.hotSpots, done && smoothly);
    this.bindSideBarButtons(record);

    const change = new ScreenChange(controller, record, this, done);
    change.moveCamera();
    record.onEnter();
    if (controller.analytics.has(name)) controller.analytics.report(name);
    // Entered at once, it has led on already: the screen belongs to the next one.
    if (this.current.entry !== record) return;
    if (!record.gameUi)
      controller.game?.gameplayModel?.carRaceController.gui?.changeMode('nothing', smoothly);
    change.start();
  }

  private bindSideBarButtons(record: Partial<NavDescriptor>): void {
    const handlerOf = (target?: string, extraCall?: Done) =>
      target === undefined
        ? null
        : () => {
            this.go(target, smoothly);
            extraCall?.();
          };
    const { sideBar } = this.controller;
    sideBar.setOnCloseButtonSelect(handlerOf(record.closeButton, record.closeButtonExtraCall), true, true);
    sideBar.setOnBackButtonSelect(handlerOf(record.backButton, record.backButtonExtraCall), true, true);
  }

  /** What the current section wants: a change that takes long may no longer be asked for. */
  getEntry(): NavEntry {
    return this.current.entry;
  }

  /** Before the last step of a change: a request that came meanwhile takes its place, and `end` runs first. */
  giveWay(end?: Done): boolean {
    if (this.queued?.name === this.current.name) {
      // The user stays: menus ask for their own section so as to be told when it stands.
      const { done } = this.queued!;
      this.queued = undefined;
      done?.();
    }
    // One that will be refused must not cut short what the user then stays in.
    const needs = this.queued && this.needsOf(this.queued.name);
    if (needs && !this.controller.needs.areMet(needs)) return false;
    return this.startQueued(end);
  }

  private needsOf(name: string): NavDescriptor['needs'] {
    const entry = this.navs.get(name);
    return typeof entry === 'object' ? entry.needs : null;
  }
}
