import { Signal } from '@talvino/signal';
import type { Camera, Color, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { carefulClone } from '../../util/carefulClone';
import { capitalizeFirstLetter } from '../../util/text-case';

export type Done = () => void;

/** What every layer makes its views of. */
export interface ViewOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

/** A screen of a layer, of which one shows at a time. */
export interface GuiView extends Object3D {
  show(done?: Done): void;
  hide(done?: Done): void;
  setAnimationValue(value: number): void;
  animationUpdate(): void;
  changed(): boolean;
  /** Back to how it was at first. */
  reset?(): void;
  /** A box, or only a width and a height: what the view's layer hands on. */
  onResize?(...box: number[]): void;
  onEnterFrame?(): void;
  /** It is placed by the middle of its box. */
  centerOrigin?: boolean;
  /** Of the cover behind it; none without an opacity. */
  bgColor?: Color;
  bgOpacity?: number;
  /** The car shows no hot spots behind it. */
  hotSpotsProhibited?: boolean;
  /** Its place among the layer's views. */
  classIndex?: number;
}

// Views differ in what they want to be made of; the layer that lists them knows.
export type GuiClass = new (...classArguments: never[]) => GuiView;
export type GuiClasses = Record<string, GuiClass>;
type KeyOf<Classes extends GuiClasses> = keyof Classes & string;
type ShowGui = (done?: Done, keepState?: boolean) => void;

/** For each view of a layer the functions that fetch and show it. */
export type GuiAccess<Classes extends GuiClasses> = {
  [K in KeyOf<Classes> as `get${Capitalize<K>}`]: () => InstanceType<Classes[K]>;
} & { [K in KeyOf<Classes> as `show${Capitalize<K>}`]: ShowGui };

type GuiReplacement<Classes extends GuiClasses> = {
  [K in KeyOf<Classes> as `set${Capitalize<K>}`]: (view: InstanceType<Classes[K]>) => void;
};

class Manager<Classes extends GuiClasses> {
  currentGui: GuiView | null = null;
  currentGuiName: string | null = null;
  readonly onShowGuiSignal = new Signal<[view: GuiView]>();
  readonly onHideGuiSignal = new Signal<[view: GuiView]>();
  readonly showMethods: ShowGui[] = [];
  private readonly views = new Map<string, GuiView>();
  private readonly byName = new Map<string, ShowGui>();
  private lastResize?: number[];
  private leaving: GuiView | null = null;
  /** Counts what was asked for: a view that waits for the one before it to go comes only if it is still wanted. */
  private requests = 0;

  constructor(
    readonly guiParent: Object3D,
    readonly guiClasses: Classes,
    private readonly classArguments: object[],
  ) {
    if (!Array.isArray(classArguments)) throw new Error('classArguments should be an array of arguments.');
    for (const key of Object.keys(guiClasses)) {
      const name = capitalizeFirstLetter(key);
      const show: ShowGui = (done, keepState) => this.showView(key, done, keepState);
      this.showMethods.push(show);
      this.byName.set(name, show);
      Object.assign(this, {
        [`get${name}`]: () => this.getView(key),
        [`show${name}`]: show,
        [`set${name}`]: (view: GuiView) => this.keepView(key, view),
      });
    }
  }

  showByName(name?: string | null, done?: Done, keepState?: boolean): void {
    if (!name) {
      this.hide(done);
      return;
    }
    const show = this.byName.get(capitalizeFirstLetter(name));
    if (!show) throw new Error(`There is no view named ${name}.`);
    show(done, keepState);
  }

  /** The view of this name, which is made when it is first asked for. */
  getByName(name: string): GuiView {
    const key = Object.keys(this.guiClasses).find(
      (candidate) => capitalizeFirstLetter(candidate) === capitalizeFirstLetter(name),
    );
    if (!key) throw new Error(`There is no view named ${name}.`);
    return this.getView(key);
  }

  /** The next one who asks for this view gets a new one; this one is freed when it is off the screen. */
  forget(key: string): void {
    const view = this.views.get(key);
    this.views.delete(key);
    if (view && view === this.currentGui) this.onHideGuiSignal.addOnce(() => view.dispose());
    else view?.dispose();
  }

  dispose(): void {
    for (const view of this.views.values()) view.dispose();
  }

  hide(done?: Done): void {
    this.requests++;
    this.takeAway(done);
  }

  private takeAway(done?: Done): void {
    const view = this.currentGui;
    if (!view) {
      if (this.currentGuiName) throw new Error('BUT HOW!?');
      done?.();
      return;
    }
    this.leaving = view;
    const finish = () => {
      // A view that was shown again meanwhile stays.
      if (this.leaving === view) {
        this.leaving = null;
        this.guiParent.remove(view);
        this.onHideGuiSignal.dispatch(view);
        view.setAnimationValue(0);
        this.currentGui = null;
        this.currentGuiName = null;
      }
      done?.();
    };
    if (done) {
      view.hide(finish);
    } else {
      view.hide();
      finish();
    }
  }

  isShowing(name?: string | null): boolean {
    return (name || null) === this.currentGuiName;
  }

  getCurrent(): GuiView | null {
    return this.currentGui;
  }

  showNextGui(done?: Done): void {
    const next = this.currentGui ? this.currentGui.classIndex! + 1 : 0;
    this.showMethods[next % this.showMethods.length]!(done);
  }

  animationUpdate(): void {
    this.currentGui?.animationUpdate();
  }

  setAnimationValue(value: number): void {
    this.currentGui?.setAnimationValue(value);
  }

  onEnterFrame(): void {
    this.currentGui?.onEnterFrame?.();
  }

  changed(): boolean {
    return this.currentGui?.changed() ?? false;
  }

  onResize(...box: number[]): void {
    this.lastResize = box;
    if (this.currentGui) this.layOut(this.currentGui);
  }

  private layOut(view: GuiView): void {
    if (!this.lastResize) return;
    const [x = 0, y = 0, width = 0, height = 0] = this.lastResize;
    if (view.centerOrigin) view.onResize?.(x + width / 2, y + height / 2, width, height);
    else view.onResize?.(...this.lastResize);
  }

  private getView(key: string): GuiView {
    const known = this.views.get(key);
    if (known) return known;
    const View = this.guiClasses[key] as new (...classArguments: object[]) => GuiView;
    return this.keepView(key, new View(...this.classArguments.map(copyOfOptions)));
  }

  private keepView(key: string, view: GuiView): GuiView {
    view.name = key;
    view.classIndex = Object.keys(this.guiClasses).indexOf(key);
    this.views.set(key, view);
    return view;
  }

  private showView(key: string, done?: Done, keepState?: boolean): void {
    const view = this.getView(key);
    const isCurrent = view === this.currentGui;
    const request = ++this.requests;
    if (isCurrent) this.leaving = null;
    if (done) {
      const conclude = () => {
        if (request === this.requests) this.conclude(key, view, done, keepState);
        else done();
      };
      if (isCurrent) view.show(conclude);
      else this.takeAway(conclude);
    } else if (isCurrent) {
      view.show();
      this.conclude(key, view);
    } else {
      this.takeAway();
      this.conclude(key, view, undefined, keepState);
    }
  }

  private conclude(key: string, view: GuiView, done?: Done, keepState?: boolean): void {
    // Who waited for the last view to go may have brought another one.
    if (this.currentGui && this.currentGui !== view) this.takeAway();
    this.leaving = null;
    this.guiParent.add(view);
    this.currentGui = view;
    this.currentGuiName = key;
    this.onShowGuiSignal.dispatch(view);
    if (!keepState) view.reset?.();
    this.layOut(view);
    view.show(done);
  }
}

const copyOfOptions = (argument: object): object =>
  Object.getPrototypeOf(argument) === Object.prototype ? carefulClone(argument) : argument;

/** Shows one of several views at a time, each built when it is first needed. */
export type GuiManager<Classes extends GuiClasses = GuiClasses> = Manager<Classes> &
  GuiAccess<Classes> &
  GuiReplacement<Classes>;

// The constructor makes the functions named for the views.
export const GuiManager = Manager as new <Classes extends GuiClasses>(
  guiParent: Object3D,
  guiClasses: Classes,
  classArguments: object[],
) => GuiManager<Classes>;
