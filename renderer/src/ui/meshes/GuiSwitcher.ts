/*
 * Wraps a GuiManager in an animated object, so that a set of views can be shown, hidden and
 * resized as one widget. The switcher's animationValue drives its own visibility and is passed to
 * the views as maskValue, unless classArgs replaces the default arguments. Changes, frames, sizes
 * and disposal are handed on to the manager. The first show or setAnimationValue also picks a view
 * if there is none yet.
 */
import type { Signal } from '@talvino/signal';
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { eases } from '../controllers/eases';
import {
  type Done,
  type GuiAccess,
  type GuiClasses,
  GuiManager,
  type GuiView,
} from '../controllers/GuiManager';
import { type WidgetOptions, withDefaults } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';

export interface GuiSwitcherOptions<Classes extends GuiClasses> extends WidgetOptions {
  guiClasses: Classes;
  /** What each view is made of; otherwise the controller, the region and the switcher's own value. */
  classArgs?: object[];
  renderRegion?: InteractiveRenderRegion;
  /** The one that looks at the switcher; otherwise the car's. */
  camera?: Camera;
}

type ViewOf<Classes extends GuiClasses> = InstanceType<Classes[keyof Classes]>;

/**
 * Kept apart from the exported name because this class's type lacks the functions copied in the
 * constructor.
 */
class Switcher<Classes extends GuiClasses> extends AnimatedObject3D {
  readonly guiManager: GuiManager<Classes>;
  readonly onShowGuiSignal: Signal<[view: GuiView]>;
  readonly onHideGuiSignal: Signal<[view: GuiView]>;

  constructor(options: GuiSwitcherOptions<Classes>) {
    super(withDefaults(options, { easeIn: eases.QUART_OUT, easeOut: eases.QUART_IN_OUT }));
    const { guiClasses, controller, renderRegion } = options;
    if (!guiClasses) throw new Error('You must provide an object of key/value pairs of Classes');
    const classArgs = options.classArgs ?? [
      {
        controller,
        Renderer: controller?.Renderer,
        renderRegion,
        maskValue: this.animationValue,
        camera: options.camera ?? controller?.view.camera,
      },
    ];
    this.guiManager = new GuiManager(this, guiClasses, classArgs);
    this.onShowGuiSignal = this.guiManager.onShowGuiSignal;
    this.onHideGuiSignal = this.guiManager.onHideGuiSignal;
    // Takes only the manager's own enumerable functions. A name such as showMap passes the test,
    // while plain show does not, so the switcher's show is not replaced. The functions are copied
    // unbound and must not count on being called on the manager.
    for (const [name, member] of Object.entries(this.guiManager)) {
      if (typeof member === 'function' && /^(get|show)[A-Z]/.test(name))
        Object.assign(this, { [name]: member });
    }
  }

  override show(callback?: Done): void {
    const isFirst = !this.getCurrent();
    if (isFirst) this.showNextGui(callback);
    // On the first show the callback has gone to the manager already; an empty function stands in
    // here so that it does not run twice.
    this.animationValue.show(isFirst && callback ? () => {} : callback);
  }

  override setAnimationValue(value: number, callback?: Done): void {
    if (!this.getCurrent()) this.showNextGui();
    this.animationValue.setValue(value, callback);
  }

  showNextGui(callback?: Done): void {
    this.guiManager.showNextGui(callback);
  }

  getCurrent(): ViewOf<Classes> | null {
    return this.guiManager.getCurrent() as ViewOf<Classes> | null;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.visible = this.animationValue.value > 0;
    // An update that comes while the super constructor is still running finds no manager yet.
    this.guiManager?.animationUpdate();
    super.animationUpdate();
  }

  override changed(): boolean {
    return this.guiManager.changed();
  }

  override onEnterFrame(): void {
    this.guiManager.onEnterFrame();
  }

  /** The views that are not shown stand outside the scene: only their manager finds them. */
  override dispose(): void {
    // Goes first, while the manager still has its views to dispose of.
    this.guiManager.dispose();
    super.dispose();
  }

  onResize(x: number, y: number, width: number, height: number): void {
    this.guiManager.onResize(x, y, width, height);
  }
}

/** Shows one of several widgets at a time, none more than itself. */
export type GuiSwitcher<Classes extends GuiClasses = GuiClasses> = Switcher<Classes> & GuiAccess<Classes>;

// The constructor takes over the manager's functions named for the views.
export const GuiSwitcher = Switcher as unknown as new <Classes extends GuiClasses>(
  options: GuiSwitcherOptions<Classes>,
) => GuiSwitcher<Classes>;
