import type { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from './sideBarChildMixin';

export interface SideBarTitleOptions extends SideBarChildOptions {
  fontSize?: number;
  align?: 'left' | 'center' | 'right';
}

export interface SideBarTitle extends SideBarChild {
  /** Where the text stands in the column: 0 is its left edge, 1 its right one. */
  alignment: number;
  homeX: number;
  slideX: number;
}

type Target = AnimatedObject3D & {
  title: AnimatedTextFade;
  slideX: number;
  setWidth(outerWidth: number, innerWidth: number): void;
  updateLayout?(): void;
};

const ALIGNMENTS = { left: 0, center: 0.5, right: 1 };

/** Lets a widget stand in a menu whose text, its `title`, is aligned to the menu's column. */
export function sideBarTitleMixin(target: Target, options: SideBarTitleOptions = {}): void {
  const { marginTop = 5, marginBottom = 5, heightDuration = 0.8, fontSize = 15 } = options;
  const { height = fontSize + marginTop + marginBottom } = options;
  const child = target as Target & SideBarTitle;
  child.alignment = ALIGNMENTS[options.align ?? 'center'] ?? ALIGNMENTS.center;
  child.homeX = 0;

  const { setWidth, animationUpdate } = target;
  child.setWidth = (outerWidth, innerWidth) => {
    child.slideX = outerWidth / 10;
    child.homeX = (outerWidth - innerWidth) / 2 + innerWidth * child.alignment;
    child.animationUpdate();
    setWidth.call(child, outerWidth, innerWidth);
  };
  child.animationUpdate = () => {
    animationUpdate.call(child);
    child.title.position.x += child.homeX;
  };
  child.updateLayout ??= () => {
    child.title.position.y = child.marginTop + child.subHeight / 2;
  };
  sideBarChildMixin(child, { ...options, marginTop, marginBottom, heightDuration, height });
}

/** Makes a title's room as high as its text, however many lines that has. */
export function fitHeightToTitle(child: SideBarChild & { title: AnimatedTextFade }): void {
  const height = child.title.height + child.marginTop + child.marginBottom;
  child.height = height;
  child.setNewHeightParams(undefined, undefined, height, height);
  child.updateLayout();
}
