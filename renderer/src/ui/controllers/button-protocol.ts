import type { Mesh } from 'three';

/** A mesh, normally unseen, that fingers and mouse find; it knows its button, and the pointer that took it last. */
export type HitArea = Mesh & { button?: ButtonOwner; fingerId?: number };

interface HitTester {
  add(item: never): boolean;
  remove(item: never): boolean;
}

/** Anything that can be pressed. */
export interface ButtonOwner {
  hitArea?: HitArea;
  visible?: boolean;
  isEnabled?(): boolean;
  /** The pointer has come onto the button, or moves over it. */
  onOver?(): void;
  /** The pointer has left, or was released elsewhere. */
  onOut?(): void;
  onDown?(): void;
  onUp?(): void;
  /** Released over the button, before it is chosen. */
  onPress?(): void;
  onSelect?(): void;
  /** A choice this soon after the last press is an accident; milliseconds, 500 unless set. */
  onSelectDelay?: number;
  /** Lets one choice through in every delay, however fast the presses come. */
  rateLimit?: boolean;
  lastClick?: number;
  /** A pointer that slides off keeps holding the button. */
  sticky?: boolean;
  enable?(callback?: () => void): void;
  disable?(callback?: () => void): void;
  hitTester?: HitTester;
  /** Marks a button that has been given its `enable` and `disable`. */
  canBeDisabled?: boolean;
}

const DEFAULT_SELECT_DELAY = 500;

/** Whether enough time has passed since the last press for another choice. */
export function maySelect({ lastClick, onSelectDelay }: ButtonOwner, now: number): boolean {
  return !lastClick || now - lastClick > (onSelectDelay || DEFAULT_SELECT_DELAY);
}

function addSwitches(button: ButtonOwner, hitTester: HitTester, item: HitArea | ButtonOwner): void {
  if (button.canBeDisabled) return;
  if (!button.hitArea) throw new Error('This button is invalid.');
  if (!hitTester) throw new Error('You must provide a hitTester.');
  const { enable, disable } = button;
  button.canBeDisabled = true;
  button.hitTester = hitTester;
  button.enable = (callback) => {
    hitTester.add(item as never);
    enable?.call(button, callback);
  };
  button.disable = (callback) => {
    button.onOut?.();
    hitTester.remove(item as never);
    disable?.call(button, callback);
  };
}

/** Lets a button take itself out of its tester and come back; for testers that know hit areas. */
export const buttonEnableDisableMixin = (button: ButtonOwner, hitTester: HitTester): void =>
  addSwitches(button, hitTester, button.hitArea!);

/** The same for testers that know buttons. */
export const buttonEnableDisableMixin2 = (button: ButtonOwner, hitTester: HitTester): void =>
  addSwitches(button, hitTester, button);
