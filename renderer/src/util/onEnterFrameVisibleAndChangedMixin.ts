import type { Object3D, Scene } from 'three';

/** A scene that answers for everything in it. */
export interface Layered {
  onEnterFrame(): void;
  isVisible(): boolean;
  /** Whether anything changed; every child is asked, so that each clears its flag. */
  changed(): boolean;
}

export type LayerScene = Scene & Layered;

type Child = Object3D & Partial<Layered>;

/** Lets a scene or group answer per-frame, visibility and change questions for the children added from now on. */
export function onEnterFrameVisibleAndChangedMixin<T extends Object3D>(container: T): T & Layered {
  const frames: Child[] = [];
  const changing: Child[] = [];
  const answering: Child[] = [];
  const plain: Child[] = [];
  const lists = [frames, changing, answering, plain];
  const { add, remove } = container;
  const target = container as T & Partial<Layered>;

  container.add = (...children: Child[]) => {
    for (const child of children) {
      add.call(container, child);
      if (child.onEnterFrame) file(frames, child);
      if (child.changed) file(changing, child);
      file(child.isVisible ? answering : plain, child);
    }
    return container;
  };
  container.remove = (...children: Child[]) => {
    remove.apply(container, children);
    for (const list of lists) {
      for (const child of children) {
        const at = list.indexOf(child);
        if (at !== -1) list.splice(at, 1);
      }
    }
    return container;
  };

  // From the last child to the first, since a child may take itself out.
  target.onEnterFrame ??= () => {
    for (let i = frames.length - 1; i >= 0; i--) frames[i]?.onEnterFrame?.();
  };
  target.isVisible ??= () => {
    for (let i = answering.length - 1; i >= 0; i--) if (answering[i]!.isVisible!()) return true;
    for (let i = plain.length - 1; i >= 0; i--) if (plain[i]!.visible) return true;
    return false;
  };
  target.changed ??= () => {
    let hasChanged = false;
    for (let i = changing.length - 1; i >= 0; i--) if (changing[i]?.changed?.()) hasChanged = true;
    return hasChanged;
  };
  return target as T & Layered;
}

function file(list: Child[], child: Child): void {
  if (!list.includes(child)) list.push(child);
}
