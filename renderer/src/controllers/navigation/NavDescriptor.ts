import type { fullOverlayClasses, guiClasses, guiTopClasses } from '../../ui/2d/views';
import type { pageClasses } from '../../ui/rightPageOverlays/pages';
import type { sideBarContentClasses } from '../../ui/SideBar/menus';
import type { tutorialClasses } from '../../ui/tutorials/tutorials';
import type { Grid } from '../grid/Grid';
import type { Need } from './NeedsController';

export type Done = () => void;

/** Runs in place of a screen change, and usually ends by going to a section. */
export type NavAction = (done?: Done) => void;

/** Some tables write their names with a capital, and most sections with a small letter: both are found. */
type NameIn<Classes> = (keyof Classes & string) | Uncapitalize<keyof Classes & string>;
/** Those of parts follow the catalogue. */
export type ListName =
  | { [K in keyof Grid]: K extends `show${infer Name}` ? Uncapitalize<Name> : never }[keyof Grid]
  | `parts${string}`
  | `gameParts${string}`;
export type PageName = NameIn<typeof pageClasses>;
export type MenuName = NameIn<typeof sideBarContentClasses>;

/** A view for each layer of the interface; null for none. */
export interface NavLayers {
  grid: ListName | null;
  rightPageOverlay: PageName | null;
  guiTop2d: NameIn<typeof guiTopClasses> | null;
  gui2d: NameIn<typeof guiClasses> | null;
  fullOverlay2d: NameIn<typeof fullOverlayClasses> | null;
  tutorials: NameIn<typeof tutorialClasses> | null;
}

/** What the screen shows, and where its buttons lead, while a section is entered. */
export interface NavDescriptor extends NavLayers {
  needs: Need | null;
  sideBar: MenuName | null;
  /** Picture shown in place of the car. */
  splash: string | (() => string) | null;
  hotSpots: boolean;
  focus?: string;
  view?: string;
  /** Runs after the camera is set and before the layers change. */
  onEnter: Done;
  /** Runs first when the section is left. */
  onExit: Done;
  /** Not recorded, so that "back" and "close" pass it by. */
  skipHistory: boolean;
  /** Not recorded, but a screen of its own: from there "back" and "close" lead to the one before it. */
  overlay?: boolean;
  /** "Back" passes it by, since it goes on by itself, or asks what has been answered. */
  oneWay?: boolean;
  /** Where it goes on to: left for anywhere else before that, it was never reached, and is not recorded. */
  leadsTo?: string;
  /** The camera moves even where its move cannot be seen. */
  alwaysAnimateCamera: boolean;
  /** The race's interface keeps its mode. */
  gameUi: boolean;
  /** Section that the side bar's close button leads to, or "back" or "close". */
  closeButton?: string;
  closeButtonExtraCall?: Done;
  backButton?: string;
  backButtonExtraCall?: Done;
  /** Recorded again even when the history already holds it. */
  repeatable?: boolean;
  category?: string;
}

export type NavEntry = NavDescriptor | NavAction;

const DEFAULTS = {
  needs: null,
  sideBar: null,
  grid: null,
  rightPageOverlay: null,
  guiTop2d: null,
  gui2d: null,
  fullOverlay2d: null,
  tutorials: null,
  splash: null,
  hotSpots: false,
  skipHistory: false,
  alwaysAnimateCamera: false,
  gameUi: false,
};

/** Fills in what the record leaves out, in place: other modules hold it and change it later. */
export function completeDescriptor(record: Partial<NavDescriptor>): NavDescriptor {
  return Object.assign(record, {
    ...DEFAULTS,
    onEnter: () => {},
    onExit: () => {},
    ...record,
  });
}
