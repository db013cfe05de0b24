import { disposeTree, InterfaceObject3D } from '@talvino/engine';
import type { Object3D } from 'three';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type VisibilitySettings,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';

/** What a child may answer; a parent asks it only for what it has. */
type Child = Object3D &
  Partial<Pick<Widget, 'setAnimationValue' | 'changed' | 'detachedAnimation'>> & { onEnterFrame?(): void };

/**
 * Base of all widgets that are made of others. Its value is pushed into its children, each of which plays its
 * own window of it, so that they appear one after the other.
 *
 * The way to write a widget:
 *
 *     interface DialOptions extends WidgetOptions { radius?: number }
 *
 *     export class Dial extends AnimatedObject3D {
 *       constructor({ radius = 30, ...options }: DialOptions = {}) {
 *         super(options, { animationDurationIn: 0.5 });   // the class's own settings, which win over the options
 *         this.add(new Ring({ ... }));                    // then its children
 *       }
 *     }
 *
 * A base constructor may run `animationUpdate` before the fields of a subclass are set. A class that has its own
 * `show`, `hide` or `setAnimationValue` defines the method and moves `this.animationValue` in it: there is none
 * to call through `super`.
 */
export class AnimatedObject3D extends InterfaceObject3D {
  readonly animatedItems: (Child & Pick<Widget, 'setAnimationValue'>)[] = [];
  readonly changeableItems: (Child & Pick<Widget, 'changed'>)[] = [];
  readonly onEnterFrameItems: (Child & { onEnterFrame(): void })[] = [];

  constructor(options: WidgetOptions = {}, own: VisibilitySettings = {}) {
    super();
    if (options.controller) options.tweener ??= options.controller.tweener;
    animatedMeshVisibilityStateCallbacksMixin2(this, options, own);
  }

  override add(...children: Object3D[]): this {
    for (const child of children as Child[]) {
      super.add(child);
      if (hasValue(child) && !child.detachedAnimation) file(this.animatedItems, child);
      if (hasChanged(child)) file(this.changeableItems, child);
      if (hasFrame(child)) file(this.onEnterFrameItems, child);
    }
    return this;
  }

  override remove(...children: Object3D[]): this {
    super.remove(...children);
    for (const list of [this.animatedItems, this.changeableItems, this.onEnterFrameItems] as Object3D[][]) {
      for (const child of children) {
        const at = list.indexOf(child);
        if (at !== -1) list.splice(at, 1);
      }
    }
    return this;
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    const { animatedItems } = this;
    // A child's waiting callbacks run here and may take it out: then the next one stands in its place.
    for (let i = 0; i < animatedItems.length; ) {
      const item = animatedItems[i]!;
      item.setAnimationValue(value);
      if (animatedItems[i] === item) i++;
    }
    this._changed = true;
  }

  /** Asks every child, so that one question clears all that is below. */
  changed(): boolean {
    let result = this._changed;
    this._changed = false;
    for (const item of this.changeableItems) if (item.changed()) result = true;
    return result;
  }

  onEnterFrame(): void {
    for (const item of this.onEnterFrameItems) item.onEnterFrame();
  }

  /** Frees what it has on the GPU; for widgets that are thrown away, not for those that are only hidden. */
  override dispose(): void {
    disposeTree(this);
  }
}

export interface AnimatedObject3D extends Widget {}

const hasValue = (child: Child): child is Child & Pick<Widget, 'setAnimationValue'> =>
  Boolean(child.setAnimationValue);
const hasChanged = (child: Child): child is Child & Pick<Widget, 'changed'> => Boolean(child.changed);
const hasFrame = (child: Child): child is Child & { onEnterFrame(): void } => Boolean(child.onEnterFrame);

function file<T>(list: T[], item: T): void {
  if (!list.includes(item)) list.push(item);
}
