/*
 * Tries the layer mixin on bare three.js objects: that frames and change questions reach each
 * child, and that visibility is gathered from the children.
 */
import { Object3D } from 'three';
import { expect, test } from 'vitest';
import { onEnterFrameVisibleAndChangedMixin } from './onEnterFrameVisibleAndChangedMixin';

/** Tells once that it changed. */
class Widget extends Object3D {
  private isNew = true;
  frames = 0;

  changed(): boolean {
    const { isNew } = this;
    this.isNew = false;
    return isNew;
  }

  onEnterFrame(): void {
    // Leaves in the middle of the layer's own loop, which must still reach the other widget in
    // that frame.
    if (++this.frames === 2) this.removeFromParent();
  }
}

test('every child is asked, and one that leaves is not asked any more', () => {
  const layer = onEnterFrameVisibleAndChangedMixin(new Object3D());
  const widgets = [new Widget(), new Widget()];
  layer.add(...widgets);
  // Added twice but filed once, or it would be called twice in a frame.
  layer.add(widgets[0]!);
  expect([layer.changed(), layer.changed()]).toEqual([true, false]);
  for (let i = 0; i < 4; i++) layer.onEnterFrame();
  expect(widgets.map(({ frames }) => frames)).toEqual([2, 2]);
  expect([layer.children.length, layer.isVisible()]).toEqual([0, false]);
});

test('a layer is seen while any child is, by its own answer where it has one', () => {
  const layer = onEnterFrameVisibleAndChangedMixin(new Object3D());
  let isShown = false;
  // Its `visible` stays true, so the false below can only come from its own `isVisible`.
  layer.add(Object.assign(new Object3D(), { isVisible: () => isShown }));
  expect(layer.isVisible()).toBe(false);
  isShown = true;
  expect(layer.isVisible()).toBe(true);
  isShown = false;
  layer.add(new Object3D());
  expect(layer.isVisible()).toBe(true);
});
