/*
 * Turns pointer and key events into caret moves, selections and edits of one text. The pointer
 * side is a small state machine (disabled, out, over, select): one state at a time is bound to the
 * render region, and hitTestMesh decides whether the pointer moves it to over or out. A press
 * starts the editing through enableKeyboard, which on desktop binds two window listeners. On
 * mobile none are bound, and openDialogAt fetches the text from the host's dialog instead. Losing
 * the editability also ends the keyboard side.
 */
import { pick } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { type Camera, type Object3D, Vector3 } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { prompt } from '../../util/prompt';
import { areHitTestersSupressed } from '../controllers/hit-testers';
import { CaretText, type CaretTextOptions } from '../editable-text/CaretText';
import {
  createPointerStates,
  listen,
  type PointerState,
  type StateName,
} from '../editable-text/pointer-states';

export interface EditableTextOptions extends CaretTextOptions {
  controller: ViewsAndUI;
  camera: Camera;
  /** Asks the host for the text in place of editing it here. */
  useDialogToEdit?: boolean;
  editable?: boolean;
  /** Takes what the host's dialog answers in capitals. */
  forceUppercase?: boolean;
}

const PLACEHOLDER_OPACITY = 0.5;

/**
 * Key codes as keydown reports them. The keypress handler may compare only ENTER and SPACE, which
 * have the same number as character codes; 46, for one, is Delete on keydown but a full stop on
 * keypress.
 */
const keys = { BACKSPACE: 8, ENTER: 13, SPACE: 32, LEFT: 37, UP: 38, RIGHT: 39, DOWN: 40, DELETE: 46 };

/**
 * Scratch vectors shared by all instances. hitTestPlane overwrites them on each call, so they must
 * not be handed out.
 */
const near = new Vector3();
const far = new Vector3();

/** A text that can be edited where it stands, or through the host's own input on phones. */
export class EditableText extends CaretText {
  readonly camera: Camera;
  /** What the pointer finds; owners may add larger meshes. */
  readonly hitTestObjects: Object3D[];
  readonly searchSignal = new Signal<[text: string]>();
  readonly resetSearchSignal = new Signal();
  readonly states: Record<StateName, PointerState>;
  state: PointerState;
  editability = false;
  editing = false;
  /** Milliseconds between two openings of the dialog. */
  onSelectDelay = 500;
  /**
   * Starts at minus infinity so that the first tap never counts as too soon.
   */
  lastClick = Number.NEGATIVE_INFINITY;
  confirmCallback?: (text: string) => void;
  readonly mobile: boolean;
  readonly forceUppercase: boolean;
  private isSwitchedOff = false;
  private isHidden = false;

  constructor(options: EditableTextOptions) {
    super(options);
    const { camera, controller } = options;
    if (!camera) throw new Error('You must provide a camera');
    this.camera = camera;
    this.mobile = controller.mobile;
    this.forceUppercase = options.forceUppercase ?? false;
    this.hitTestObjects = [this.mesh];
    // The handlers written as arrow fields below exist already, since field initialisers run as
    // soon as super returns.
    this.states = createPointerStates(this, options.useDialogToEdit ?? this.mobile);
    this.state = this.states.disabled;
    this.applyEditability(options.editable ?? false);
    this.setState(this.states.out);
  }

  setConfirmCallback(callback: (text: string) => void): void {
    this.confirmCallback = callback;
  }

  confirm(): void {
    // The callback runs while the field is still being edited; if it throws, the steps below are
    // skipped and the keyboard stays on.
    this.confirmCallback?.(this.getText());
    this.clearSelection();
    this.setCaretMode(this.caretModes.HIDDEN);
    this.disableKeyboard();
  }

  // --- Pointer

  setState(next: PointerState, x = 0, y = 0): void {
    if (next === this.state) return;
    // The old handlers go before onEnd and the new ones come after onStart, so no event reaches a
    // state that is half begun. The field changes last: both hooks still find the old state in it.
    listen(this.renderRegion, this.state, false);
    this.state.onEnd(x, y);
    next.onStart(x, y);
    listen(this.renderRegion, next, true);
    this.state = next;
  }

  /** A field that was switched off stays so, however often it is shown. */
  setEditability(on: boolean): void {
    this.isSwitchedOff = !on;
    this.applyEditability(on && !this.isHidden);
  }

  private applyEditability(on: boolean): void {
    // animationUpdate comes here at every step of an animation. Without this check each step would
    // throw the pointer state back to its start.
    if (on === this.editability) return;
    this.editability = on;
    if (on) {
      // On mobile the field rests in over, where duringOverOnOut also keeps it, so a press needs
      // no hover before it.
      this.setState(this.mobile ? this.states.over : this.states.out);
    } else {
      this.setState(this.states.disabled);
      // Else keys would go on changing a text that is not seen.
      this.disableKeyboard();
    }
  }

  /** A field that cannot be seen cannot be edited. */
  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before this one has got its states.
    if (!this.states) return;
    this.isHidden = this.animationValue.value === 0;
    this.applyEditability(!this.isHidden && !this.isSwitchedOff);
  }

  /** The place on the text that a point of the region's clip space lies on, between its letters and lines too. */
  hitTestMesh(x: number, y: number): Vector3 | undefined {
    // What has been sent must not change under the veil.
    if (!this.parent || areHitTestersSupressed()) return undefined;
    // The region's y runs down and the camera's runs up, hence the minus sign, here and in
    // hitTestPlane.
    const [hit] = pick(x, -y, this.camera, this.hitTestObjects);
    if (hit) return this.mesh.worldToLocal(hit.point);
    // A ray can pass between the glyphs without meeting a mesh, so the bounding box of the text
    // decides next.
    const point = this.hitTestPlane(x, y);
    return point && this.isInBlock(point) ? point : undefined;
  }

  private isInBlock({ x, y }: Vector3): boolean {
    // The box must have been computed by now, as a null one would throw here. Points on its edges
    // count as inside.
    const { min, max } = this.textGeometry.boundingBox!;
    return min.x <= x && x <= max.x && min.y <= y && y <= max.y;
  }

  /** The same on the endless plane of the text. */
  hitTestPlane(x: number, y: number): Vector3 | undefined {
    // unproject reads the camera's world matrix, which may be older than the camera's last move.
    this.camera.updateMatrixWorld();
    this.mesh.worldToLocal(near.set(x, -y, -1).unproject(this.camera));
    this.mesh.worldToLocal(far.set(x, -y, 1).unproject(this.camera));
    // The text lies at z = 0 of the mesh's own space, and share is how far along the ray that is.
    // With near.z = 2 and far.z = -6 it is 2 / 8 = 0.25, a quarter of the way from near to far. A
    // ray parallel to the text divides by zero, and a negative share means the plane lies before
    // the near point; both give undefined.
    const share = near.z / (near.z - far.z);
    if (!Number.isFinite(share) || share < 0) return undefined;
    return new Vector3().lerpVectors(near, far, share);
  }

  private putCaretAt(x: number, y: number): void {
    // Uses the endless plane, not hitTestMesh, so a drag that leaves the text still moves the
    // caret to the nearest glyph.
    const point = this.hitTestPlane(x, y);
    if (point) this.moveCaretToNearestSideOfGlyph(point, this.getNearestGlyph(point.x, point.y), true);
  }

  readonly onDisabledStart = (): void => this.setCaretMode(this.caretModes.HIDDEN);

  readonly onOverEnd = (): void => this.renderRegion.setCursorState(null);

  readonly onSelectStart = (x: number, y: number): void => {
    if (!this.editability) return;
    this.initSelectionQuads();
    this.putCaretAt(x, y);
  };

  readonly duringOutOnDown = (x: number, y: number): void => {
    if (this.hitTestMesh(x, y)) this.setState(this.states.over, x, y);
  };

  /**
   * Must stay below duringOutOnDown, because fields are initialised in the order they are written.
   */
  readonly duringOutOnOver = this.duringOutOnDown;

  readonly duringOverOnOut = (x: number, y: number): void => {
    if (!this.mobile && !this.hitTestMesh(x, y)) this.setState(this.states.out, x, y);
  };

  readonly duringOverOnDown = (x: number, y: number): void => {
    if (!this.editability) return;
    this.setState(this.states.select, x, y);
    // Comes before enableKeyboard, which on desktop selects the whole text at the first press. At
    // later presses enableKeyboard returns at once, so the selection stays empty and the caret
    // stays where it was put.
    this.clearSelection();
    this.enableKeyboard();
  };

  readonly duringOverOnSelect = (x: number, y: number): void => {
    if (!this.editability) return;
    this.setCaretMode(this.caretModes.BLINKING);
    this.putCaretAt(x, y);
    this.clearSelection();
    // Selects the whole text where an owner begins the editing, without a press before.
    this.enableKeyboard();
  };

  readonly duringSelectOnDrag = (x: number, y: number): void => {
    if (!this.editability) return;
    this.putCaretAt(x, y);
    this.updateSelectionToCaret();
  };

  readonly duringSelectOnUp = (x: number, y: number): void => {
    if (this.hitTestMesh(x, y)) this.setState(this.states.over, x, y);
    else if (!this.mobile) this.setState(this.states.out, x, y);
  };

  // --- Keys

  enableKeyboard(): void {
    // A press during the editing must not select everything again and send the caret back to the
    // start.
    if (this.editing) return;
    this.setKeyboardState(true);
    if (!this.mobile) this.selectAll();
    this.moveCaretToGlyphs(undefined, this.glyphCache[0]);
  }

  disableKeyboard(): void {
    this.setKeyboardState(false);
  }

  setKeyboardState(on: boolean): void {
    if (on === this.editing) return;
    this.editing = on;
    this.externalKeyboardStateControllerMethod(on);
  }

  /** Owners with keys of their own put something else here. */
  externalKeyboardStateControllerMethod(on: boolean): void {
    // The editing flag has changed by now on mobile too; only the window listeners are left out.
    if (this.mobile) return;
    if (on) {
      window.addEventListener('keydown', this.onKeyDownMoveCaret);
      window.addEventListener('keypress', this.onKeyPressTypeSomething);
    } else {
      window.removeEventListener('keydown', this.onKeyDownMoveCaret);
      window.removeEventListener('keypress', this.onKeyPressTypeSomething);
    }
  }

  readonly onKeyDownMoveCaret = (
    event: Pick<KeyboardEvent, 'keyCode' | 'shiftKey' | 'preventDefault'>,
  ): void => {
    // For Backspace and Delete the move is not the whole action: deleteBy uses it to span the
    // glyph that is to go.
    const moves: Record<number, () => void> = {
      [keys.BACKSPACE]: () => this.moveCaretLeft(),
      [keys.DELETE]: () => this.moveCaretRight(),
      [keys.LEFT]: () => this.moveCaretLeft(),
      [keys.UP]: () => this.moveCaretUp(),
      [keys.RIGHT]: () => this.moveCaretRight(),
      [keys.DOWN]: () => this.moveCaretDown(),
    };
    const move = moves[event.keyCode];
    if (!move) return;
    // Cancelling keydown also keeps the browser from sending a keypress. Keys that are not in the
    // table return above and are typed by onKeyPressTypeSomething.
    event.preventDefault();
    if (event.keyCode === keys.BACKSPACE || event.keyCode === keys.DELETE) {
      this.deleteBy(move, event.keyCode === keys.BACKSPACE);
    } else {
      move();
      // With Shift the selection follows the caret; without it a move drops the selection.
      if (event.shiftKey) this.updateSelectionToCaret();
      else this.clearSelection();
    }
    this.setCaretMode(this.caretModes.BLINKING);
  };

  readonly onKeyPressTypeSomething = (event: Pick<KeyboardEvent, 'charCode' | 'preventDefault'>): void => {
    const { charCode } = event;
    // Space would otherwise scroll the page.
    if (charCode === keys.ENTER || charCode === keys.SPACE) event.preventDefault();
    if (charCode === keys.ENTER) this.confirm();
    else this.insertTextAtCaret(String.fromCodePoint(charCode));
  };

  private deleteBy(step: () => void, isToTheLeft: boolean): void {
    const { glyphLeft, glyphRight } = this.caret;
    const isLast = this.realText.trim().length <= 1 || !this.glyphCache.length;
    // Removes the last character by emptying the text outright. With "A" and the caret behind it,
    // Backspace finds a trimmed length of 1, no glyph on the right and no selection, so the text
    // becomes empty. With the caret before the "A" there is a glyph on the right, and the usual
    // path below is taken.
    if (isLast && !(isToTheLeft ? glyphRight : glyphLeft) && !this.isSelection()) {
      this.setRealText('');
      this.clearSelection();
      return;
    }
    this.selectStep(step);
    this.deleteSelectedText();
  }

  // --- The host's own input

  /** Of two taps soon after each other the second one opens nothing. */
  openDialogAt(x: number, y: number): void {
    if (!this.editability || !this.hitTestMesh(x, y)) return;
    const now = time.now();
    const isSoon = now - this.lastClick <= this.onSelectDelay;
    // Set even by a tap that is refused, so quick taps keep the dialog shut: at 0, 400 and 800 ms
    // only the first opens it, as the third is measured from the second.
    this.lastClick = now;
    if (!isSoon) this.editTextWithDialog();
  }

  editTextWithDialog(): void {
    const text = this.getText();
    // A password is never put back into the dialog, and the default text is left out so that it
    // need not be erased first.
    const isSecret = this.inputType === 'password';
    this.setCaretMode(this.caretModes.BLINKING);
    prompt({
      type: this.inputType as EditableTextOptions['inputType'],
      message: this.defaultText,
      defaultText: isSecret || text === this.defaultText ? '' : text.trim(),
      onFinish: (entry) => this.takeEntry(entry),
    });
  }

  private takeEntry(answer: string): void {
    // Keyboards of phones put a blank behind an address.
    const typed = this.inputType === 'text' ? answer : answer.trim();
    const entry = this.forceUppercase ? typed.toUpperCase() : typed;
    const isKept = this.enforceDefaultText && !entry.trim();
    // Suppose the default is "Name" and the answer is empty. If the default is enforced, "Name" is
    // kept at full opacity and no signal goes out. If not, "Name" is shown at half opacity as a
    // placeholder, and searchSignal sends the empty string, so listeners learn that the search was
    // emptied.
    const wanted = isKept ? this.defaultText : entry;
    this.setRealText(wanted || this.defaultText || '');
    this.opacity = entry || this.enforceDefaultText ? 1 : PLACEHOLDER_OPACITY;
    this.setCaretToIndex(Number.POSITIVE_INFINITY);
    if (wanted !== this.defaultText) this.searchSignal.dispatch(wanted);
    this.setCaretMode(this.caretModes.HIDDEN);
  }
}
