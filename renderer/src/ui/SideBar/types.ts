import type { Ease } from '@talvino/eases';
import type { TimeRemapper } from '@talvino/tweener';
import type { Color, Object3D } from 'three';
import type { HitArea } from '../controllers/button-protocol';
import type { EaseName } from '../controllers/eases';
import type { ViewOptions } from '../controllers/GuiManager';
import type { VisibilitySettings, Widget } from '../controllers/visibility';

export interface Margin {
  x: number;
  y: number;
}

/** What the side bar makes its menus of; each gets a margin of its own. */
export interface MenuParams extends ViewOptions, VisibilitySettings {
  margin: Margin;
  /** Where the first child begins. */
  initY?: number;
  /** Of its buttons, among all in the region. */
  priority?: number;
}

/** What decides how high a child of a menu or page is. */
export interface SideBarChildOptions extends VisibilitySettings {
  /** Both limits at once. */
  height?: number;
  heightMin?: number;
  heightMax?: number;
  /** Its weight when spare height is shared out. */
  heightPriority?: number;
  /** When in the child's own coming its room opens, in 0..1 of the way. */
  heightDelay?: number;
  heightDuration?: number;
  heightEase?: Ease | EaseName;
  /** Above and below the content, within the child's height. */
  marginTop?: number;
  marginBottom?: number;
  startClosed?: boolean;
  /** While it is hidden, its room stays open. */
  keepsRoom?: boolean;
  /** Tints the child's room. */
  debug?: boolean;
  debugColor?: Color | number;
}

/** What stands in a menu: it takes a width, and lays itself out in the height that it is given. */
export interface SideBarChild extends Widget {
  heightMin: number;
  heightMax: number;
  heightRange: number;
  heightPriority: number;
  /** The limits when fully shown. */
  _heightMinFull: number;
  _heightMaxFull: number;
  marginTop: number;
  marginBottom: number;
  startClosed: boolean;
  /** Set by the menu, from the child's upper edge to the next one's. */
  height: number;
  /** What it got of the spare height. */
  fairShare: number;
  /** The height without the margins. */
  subHeight: number;
  /** From the child's own coming to how far its room is open. */
  heightEaseRemapper: TimeRemapper;
  /** Asks the menu for a new layout in the next frame. */
  _changedHeight: boolean;
  /** It comes and goes with the menu at once. */
  absolute?: boolean;
  /** Keeps its room, but is not seen. */
  hidden?: boolean;
  setWidth(outerWidth: number, innerWidth: number): void;
  updateLayout(): void;
  /** What is not given stays; a greatest height of 0 takes the least one. */
  setNewHeightParams(
    marginTop?: number,
    marginBottom?: number,
    heightMinFull?: number,
    heightMaxFull?: number,
  ): void;
  getNewHeightParams(): HeightParams;
}

/** What the column adds to a widget that brings its own ways of coming and going. */
export type ColumnPlace = Omit<SideBarChild, keyof Widget>;

export type HeightParams = Pick<
  SideBarChild,
  'marginTop' | 'marginBottom' | '_heightMinFull' | '_heightMaxFull'
>;

/** What else a menu or page heeds in its children. */
interface ChildExtras {
  hitArea?: HitArea;
  onEnterFrame?(): void;
  reset?(): void;
  /** Told the menu's size before every layout. */
  onResize?(width: number, height: number): void;
  /** An extra gap below, which is not taken from the spare height. */
  padding?: number;
  /** For buttons of its own. */
  interactiveHitTester?: { setState(isOn: boolean): void };
}

export type MenuItem = Object3D & SideBarChild & ChildExtras;
/** Pages also take what is not stacked. */
export type ColumnItem = Object3D & Partial<SideBarChild> & ChildExtras;
