import type { Need } from './NeedsController';

export type Done = () => void;

/** Runs in place of a screen change, and usually ends by going to a section. */
export type NavAction = (done?: Done) => void;

/** A view for each layer of the interface; null for none. */
export interface NavLayers {
  grid: string | null;
  rightPageOverlay: string | null;
  guiTop2d: string | null;
  gui2d: string | null;
  fullOverlay2d: string | null;
  tutorials: string | null;
}

/** What the screen shows, and where its buttons lead, while a section is entered. */
export interface NavDescriptor extends NavLayers {
  needs: Need | null;
  sideBar: string | null;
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
  /** "Back" passes it by, since it goes on by itself, or asks what has been answered. */
  oneWay?: boolean;
  /** The camera moves even where nobody could see it move. */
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

/** Fills in what the record leaves out, in place: whoever holds it may change it later. */
export function completeDescriptor(record: Partial<NavDescriptor>): NavDescriptor {
  return Object.assign(record, {
    ...DEFAULTS,
    onEnter: () => {},
    onExit: () => {},
    ...record,
  });
}
