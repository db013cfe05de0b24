/*
 * Lays three tinted quads over a menu child's room and wraps three of the child's methods, so that
 * the quads follow its width, its layout and its coming and going. The quads also go into a list
 * for the whole module, through which one function on `window` switches them together.
 */
import type { Color } from 'three';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import type { MenuItem } from '../types';

declare global {
  interface Window {
    /** For the browser's console: shows or hides the rooms of all widgets in menus. */
    toggleUiHelpers?(): void;
  }
}

const quads: AnimatedQuad[] = [];
let isShown = true;

function toggleUiHelpers(): void {
  isShown = !isShown;
  // Goes by the material, because `visible` of the quad itself is set anew by `showTints`.
  for (const { material } of quads) material.visible = isShown;
}

type DebugQuads = [marginTop: AnimatedQuad, content: AnimatedQuad, marginBottom: AnimatedQuad];

/** Tints a child's room: its margin above, its content, and its margin below. */
export function addDebugQuads(child: MenuItem, color: Color | number = 0xff0000): DebugQuads {
  window.toggleUiHelpers = toggleUiHelpers;
  const tint = (opacity: number) => new AnimatedQuad({ color, opacity, alignY: 0, animationMode: 'fade' });
  const tints: DebugQuads = [tint(0.2), tint(0.5), tint(0.3)];
  // Rays pass through the tints to what lies under them.
  for (const quad of tints) quad.raycast = () => {};
  quads.push(...tints);
  child.add(...tints);

  // The last two are called without a `this` below, so the child's mixin must have put its
  // closures in place before.
  const { setWidth, updateLayout, animationUpdate } = child;
  const showTints = () => {
    const isSeen = child.animationValue.value !== 0;
    for (const quad of tints) {
      quad.setAnimationValue(1);
      quad.visible = isSeen && quad.height !== 0;
    }
  };
  child.setWidth = (outerWidth, innerWidth) => {
    setWidth.call(child, outerWidth, innerWidth);
    for (const quad of tints) {
      quad.position.x = outerWidth / 2;
      quad.setWidth(innerWidth);
    }
    showTints();
  };
  child.updateLayout = () => {
    updateLayout();
    const { height, marginTop, marginBottom, subHeight } = child;
    const margins = marginTop + marginBottom;
    // With a height of 5 and margins of 5 and 5 this is 0.5, which gives rows of 2.5, 0 and 2.5.
    const squeeze = height < margins ? height / margins : 1;
    const content = Math.max(0, subHeight);
    const rows = [
      [0, marginTop * squeeze],
      [marginTop * squeeze, content],
      [marginTop * squeeze + content, marginBottom * squeeze],
    ] as const;
    tints.forEach((quad, i) => {
      const [y, rowHeight] = rows[i]!;
      quad.position.y = y;
      quad.setHeight(rowHeight);
    });
    showTints();
  };
  child.animationUpdate = () => {
    animationUpdate();
    showTints();
  };
  return tints;
}
