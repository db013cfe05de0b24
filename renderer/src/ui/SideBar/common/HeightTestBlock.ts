/*
 * Makes a menu's sharing of height visible by filling a row with three debug quads, for the top
 * margin, the content and the bottom margin. Its own layout hooks do nothing.
 */
import type { Color } from 'three';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { AnimatedQuad } from '../../meshes/AnimatedQuad';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { addDebugQuads } from '../util/debugQuads';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface HeightTestBlockOptions extends SideBarChildOptions {
  color?: Color | number;
}

/** Shows nothing but the room that a menu gives it. */
export class HeightTestBlock extends AnimatedObject3D {
  readonly marginTopQuad: AnimatedQuad;
  readonly contentQuad: AnimatedQuad;
  readonly marginBottomQuad: AnimatedQuad;

  constructor({ color, ...options }: HeightTestBlockOptions = {}) {
    super(options);
    // Comes after the spread, so it overrules a debug option from the caller: the block adds its
    // quads itself.
    sideBarChildMixin(this, { ...options, debug: false });
    // The order counts: top margin, content, bottom margin. The colour goes to the quads alone, as
    // it was split off from the other options.
    [this.marginTopQuad, this.contentQuad, this.marginBottomQuad] = addDebugQuads(this, color);
  }

  setWidth(_outerWidth: number, _innerWidth: number): void {}

  updateLayout(): void {}
}

export interface HeightTestBlock extends SideBarChild {}
