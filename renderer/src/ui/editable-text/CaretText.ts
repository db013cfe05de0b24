/*
 * Shows a text that can be edited at a caret and gives it a selection, for plain, password and
 * email input. New text runs through setRealText and setText, which mask, disguise or cut it for
 * display, and updateText rebuilds the glyph cache from the layout. The caret and both selection
 * ends point at records of that cache, so a change of text places the caret anew. Edits turn these
 * places into indexes of the real text, splice it, and put the caret back by the number of
 * characters behind it. A module-wide registry hides the other carets when one begins to blink.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { time } from '@talvino/time';
import { MeshBasicMaterial } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { replaceSwearWord } from '../../util/replaceSwearWord';
import { prettyNumberString } from '../../util/text-case';
import { Quad } from '../meshes/Quad';
import { Text, type TextOptions } from '../meshes/Text';
import { Caret, isEmptyPlace, isWrapPoint, type TextPlace, textIndexOf } from './Caret';
import { buildGlyphCache, type GlyphRecord, lineMiddle, nearestGlyph } from './glyph-cache';

export interface CaretTextOptions extends TextOptions {
  renderRegion: InteractiveRenderRegion;
  /** Seconds between two blinks. */
  caretSpeed?: number;
  caretWidth?: number;
  caretOffsetY?: number;
  upperCase?: boolean;
  inputType?: 'text' | 'password' | 'email';
  cutoffLongText?: boolean;
}

const MASK = '#$!&@%';
/** As long as any word that it can stand for, so that caret places stay. */
const LONG_MASK = MASK.repeat(4);
/**
 * A password of 50 characters shows 45 asterisks; realIndexOf adds the 5 that are not shown.
 */
const MAX_ASTERISKS = 45;
/** Pixels that a letter of a cut text counts for. */
const CUT_WIDTH = 11.75;
const SELECTION_OFFSET_Y = 4;

/** Texts whose carets may blink: only one does at a time. */
const registry = new Set<CaretText>();

/** A text with a caret and a selection, and what can be done to it there. */
export class CaretText extends Text {
  readonly caretModes = { HIDDEN: 0, BLINKING: 1, SOLID: 2 } as const;
  caretMode = 0;
  readonly caret: Caret;
  /**
   * In text order, with new objects after each updateText. Records taken earlier keep their old
   * positions and neighbours.
   */
  glyphCache: GlyphRecord[] = [];
  /**
   * An empty place means that nothing is chosen. The start may stand behind the end, after a
   * selection made backwards.
   */
  selectionStart: TextPlace = {};
  selectionEnd: TextPlace = {};
  /**
   * The position in this list is the line number. It stays empty until a selection is first set
   * up.
   */
  readonly selectionQuads: Quad[] = [];
  readonly renderRegion: InteractiveRenderRegion;
  private readonly editOptions: CaretTextOptions;
  private readonly selectionMaterial: MeshBasicMaterial;
  private blinkTimer?: number;

  constructor(options: CaretTextOptions) {
    // The text comes later: it may be a secret, or have words to mask.
    super({ ...options, text: '' });
    const { renderRegion, color = 0xffffff, size = 15 } = options;
    if (!renderRegion) throw new Error('You must provide a render region');
    this.editOptions = options;
    this.renderRegion = renderRegion;
    this.inputType = options.inputType ?? 'text';
    this.caret = new Caret(color, options.caretWidth ?? 2, size, options.caretOffsetY ?? 0);
    this.mesh.add(this.caret);
    this.selectionMaterial = makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      color: 0x00ffff,
      opacity: 0.5,
      transparent: true,
    });
    // Registered at once, so that a text without a parent also stops blinking when another one
    // starts. The later 'added' event does no harm, since a Set holds it once.
    registry.add(this);
    this.addEventListener('added', () => registry.add(this));
    this.addEventListener('removed', () => registry.delete(this));
    // Comes last, since setText reads the edit options, the region, the input type and the caret.
    this.setRealText(options.text ?? '');
  }

  /** The letters' mesh, which also carries the caret and the selection. */
  get textMesh(): this['mesh'] {
    return this.mesh;
  }

  // --- Text

  /** For a password this changes only what is shown. */
  override setText(text: string | undefined | null): void {
    // Null, undefined and an empty string become a lone space, which realText turns back into an
    // empty string.
    const value = text || ' ';
    const isNumber = value.trim() !== '' && !Number.isNaN(Number(value));
    // A number that is already shown in its pretty form leaves the text and the caret as they are.
    if (isNumber && this.shownText === prettyNumberString(value)) return;
    super.setText(this.inputType === 'password' ? disguise(value, this.defaultText) : this.filter(value));
    // Masked words in an address would make it another one.
    if (this.inputType === 'email') this.actualText = value.trim() && value;
    // No letter has an index of infinity, so the caret falls back to the last one and stands at
    // the text's end.
    this.setCaretToIndex(
      this.editOptions.cutoffLongText ? this.renderRegion.width / CUT_WIDTH : Number.POSITIVE_INFINITY,
    );
    this.updateSelectionQuads();
  }

  override updateText(): void {
    super.updateText();
    this.glyphCache = buildGlyphCache(this.layout, this.sdfScale);
  }

  override wrap(width: number): void {
    // Taken before the wrap, while the caret's records still belong to the shown text. Counting
    // from the end then finds the same place among the new lines.
    const behind = this.shownText.length - textIndexOf(this.caret, this.shownText.length);
    super.wrap(width);
    this.setCaretBeforeLast(behind);
    this.updateSelectionQuads();
  }

  /** Of a password, too, of which only asterisks are shown. */
  setRealText(text: string): void {
    if (this.inputType === 'password') this.actualText = text;
    this.setText(text);
  }

  /** What editing works on; a lone space stands for nothing. */
  protected get realText(): string {
    // For plain text the shown form is the real one, so masked words, capitals and a cut are what
    // the next edit starts from.
    const text = this.inputType === 'text' ? this.shownText : this.actualText;
    return text === ' ' ? '' : text;
  }

  private filter(value: string): string {
    const { upperCase, cutoffLongText } = this.editOptions;
    let text = value === ' ' ? value : replaceSwearWord(value, this.inputType === 'email' ? LONG_MASK : MASK);
    if (upperCase) text = text.toUpperCase();
    const { width } = this.renderRegion;
    // A region 235 wide keeps 235 / 11.75 = 20 characters, and the three dots come on top of them.
    const longest = Math.floor(width / CUT_WIDTH);
    if (cutoffLongText && this.layout.width >= width && text.length > longest)
      text = `${text.slice(0, longest)}...`;
    return text;
  }

  /**
   * The selection goes first, because that moves the caret from which the index is then read. With
   * "helo" and the caret before the "o", an added "l" goes in at 3 with one character behind it,
   * so in "hello" the caret lands at 5 - 1 = 4.
   */
  insertTextAtCaret(characters: string): void {
    this.deleteSelectedText();
    if (characters === ' ' && isWrapPoint(this.caret)) return;
    const text = this.realText;
    const at = this.realIndexOf(this.caret);
    this.setRealText(text.slice(0, at) + characters + text.slice(at));
    this.setCaretBeforeLast(text.length - at);
    this.clearSelection();
  }

  /**
   * Compares text indexes, not letters, so it can also remove a blank swallowed by a wrap. If "ab
   * cd" wraps after "ab", the lower stop has index 3 and the upper one 2: a step between them
   * deletes the space.
   */
  deleteSelectedText(): void {
    if (isEmptyPlace(this.selectionStart) || isEmptyPlace(this.selectionEnd)) return;
    const ends = [this.realIndexOf(this.selectionStart), this.realIndexOf(this.selectionEnd)];
    const from = Math.min(...ends);
    const to = Math.max(...ends);
    if (from === to) return;
    const text = this.realText;
    this.setRealText(text.slice(0, from) + text.slice(to));
    // What stood behind the removed part is unchanged. Taking 2 to 4 out of "abcdef" leaves "abef"
    // with two characters behind the caret.
    this.setCaretBeforeLast(text.length - to);
    this.clearSelection();
  }

  readonly deleteToTheLeft = (): void => {
    this.selectStep(() => this.moveCaretLeft());
    this.deleteSelectedText();
    this.setCaretMode(this.caretModes.BLINKING);
  };

  /** Where there is no selection yet, selects what one step of the caret passes. */
  protected selectStep(step: () => void): void {
    if (this.isSelection()) return;
    // Puts both ends at the caret, so that the step moves just the end away from the start.
    this.clearSelection();
    step();
    this.updateSelectionToCaret();
  }

  private realIndexOf(place: TextPlace): number {
    const { length } = this.realText;
    // The shown text may be longer than the real one, as with a placeholder or a long mask; the
    // index must not pass the real end.
    const index = Math.min(textIndexOf(place, this.shownText.length), length);
    // Of a password too long to show, the last characters are those shown.
    const hidden = this.inputType === 'password' ? Math.max(0, length - this.shownText.length) : 0;
    // With 50 characters and 45 asterisks, index 1 becomes 6 and 45 becomes 50. Zero stays zero,
    // so the far left still means the start of the whole password.
    return index && index + hidden;
  }

  /** Counted from the end, since a mask may have shortened what stands before the caret. */
  private setCaretBeforeLast(count: number): void {
    // The count comes from the real text and can exceed the shown length, hence the floor at zero.
    const index = Math.max(0, this.shownText.length - count);
    const right = this.glyphCache.find(({ charIndex }) => charIndex >= index);
    const left = right ? right.prev : this.glyphCache.at(-1);
    // A gap in the indexes means blanks without letters. With letters 1 and 3 around a wrap, index
    // 2 stays on the upper line, while 3 > 1 + 1 goes to the lower one.
    this.moveCaretToGlyphs(left, right, left && index > left.charIndex + 1);
  }

  // --- Caret

  setCaretMode(mode: number): void {
    const { BLINKING, HIDDEN } = this.caretModes;
    // Blinking is let through again on purpose: it restarts the timer, so the caret is visible for
    // a full interval after a move.
    if (mode === this.caretMode && mode !== BLINKING) return;
    if (this.blinkTimer !== undefined) time.clearInterval(this.blinkTimer);
    this.blinkTimer = undefined;
    this.caretMode = mode;
    this.caret.visible = mode !== HIDDEN;
    if (mode === BLINKING) {
      const { caretSpeed = 0.4 } = this.editOptions;
      this.blinkTimer = time.setInterval(this.toggleCaretVisibility, caretSpeed * 1000);
      // The nested calls end at once, since this loop runs for BLINKING alone.
      for (const other of registry) if (other !== this) other.setCaretMode(HIDDEN);
    }
    this._changed = true;
  }

  readonly toggleCaretVisibility = (): void => {
    this.caret.visible = !this.caret.visible;
    this._changed = true;
  };

  /**
   * Stands behind the letter found, so index 0 puts the caret after the first letter.
   */
  setCaretToIndex(index: number): void {
    const glyph = this.getClosestGlyphToIndex(index);
    this.moveCaretToGlyphs(glyph, glyph?.next);
    if (glyph) return;
    // Without letters the caret's own drawing leaves its position alone, so it is set here from
    // the alignment: halfway along the layout's width for centred text.
    const share = { left: 0, center: 0.5, right: 1 }[this.align];
    this.caret.position.x = this.layout.width * this.sdfScale * share;
    this.caret.position.y =
      (this.editOptions.caretOffsetY ?? 0) +
      lineMiddle(this.layout, this.layout.linesTotal - 1, this.sdfScale);
  }

  /**
   * Takes the first letter at or behind the index, otherwise the last; undefined means that there
   * are no letters.
   */
  getClosestGlyphToIndex(index: number): GlyphRecord | undefined {
    return this.glyphCache.find(({ charIndex }) => charIndex >= index) ?? this.glyphCache.at(-1);
  }

  moveCaretToGlyphs(left?: GlyphRecord, right?: GlyphRecord, isAtRight = false): void {
    this.caret.moveTo(left, right, isAtRight);
    this._changed = true;
  }

  moveCaretLeft(): void {
    this.caret.stepLeft();
    this._changed = true;
  }

  moveCaretRight(): void {
    this.caret.stepRight();
    this._changed = true;
  }

  moveCaretUp(): void {
    this.moveCaretByLines(-1);
  }

  moveCaretDown(): void {
    this.moveCaretByLines(1);
  }

  private moveCaretByLines(lines: number): void {
    // Lower lines have larger y. The shifted position is just a probe, which the snap replaces
    // with a letter's edge.
    this.caret.position.y += lines * this.layout.lineHeight * this.sdfScale;
    this.snapCaretToNearestGlyph();
  }

  snapCaretToNearestGlyph(): void {
    const { position } = this.caret;
    this.moveCaretToNearestSideOfGlyph(position, this.getNearestGlyph(position.x, position.y), true);
  }

  getNearestGlyph(x: number, y: number): GlyphRecord | undefined {
    return nearestGlyph(this.glyphCache, x, y);
  }

  getCaretDistanceSquaredFrom(x: number, y: number): number {
    return (this.caret.position.x - x) ** 2 + (this.caret.position.y - y) ** 2;
  }

  moveCaretToNearestSideOfGlyph(point: { x: number }, glyph?: GlyphRecord, force = false): void {
    if (!glyph) return;
    const { caret } = this;
    // Read before the caret moves, since the point may be the caret's own position. With a centre
    // of 15, x = 14 goes before the letter and x = 15 behind it.
    const isLeft = point.x < glyph.centroidX;
    const isThere = isLeft ? caret.glyphRight === glyph : caret.glyphLeft === glyph;
    if (isLeft) caret.moveTo(glyph.prev, glyph, true);
    else caret.moveTo(glyph, glyph.next);
    // Staying at the same side does not restart the blinking, unless forced.
    if (isThere && !force) return;
    if (this.caretMode !== this.caretModes.HIDDEN) this.setCaretMode(this.caretModes.BLINKING);
    this._changed = true;
  }

  // --- Selection

  updateSelectionToCaret(): void {
    // Must precede the storing of the end: a changed number of lines empties both ends.
    this.initSelectionQuads();
    const { glyphLeft, glyphRight, isAtRightGlyph } = this.caret;
    // A copy, because the caret itself moves on. Sharing it with the start is fine, as places are
    // replaced and not altered.
    this.selectionEnd = { glyphLeft, glyphRight, isAtRightGlyph };
    if (isEmptyPlace(this.selectionStart)) this.selectionStart = this.selectionEnd;
    this.updateSelectionQuads();
  }

  clearSelection(): void {
    this.selectionStart = {};
    this.selectionEnd = {};
    this.updateSelectionToCaret();
  }

  /**
   * Both neighbours must differ. The two stops of a wrap have the same letters and so count as no
   * selection.
   */
  isSelection(): boolean {
    const { selectionStart: start, selectionEnd: end } = this;
    if (isEmptyPlace(start) || isEmptyPlace(end)) return false;
    // Not the records themselves: those of an older text may still be held.
    return (
      start.glyphLeft?.index !== end.glyphLeft?.index && start.glyphRight?.index !== end.glyphRight?.index
    );
  }

  protected selectAll(): void {
    this.initSelectionQuads();
    // The start needs just its right letter and the end just its left one: selectedRange reads
    // these, and textIndexOf makes them 0 and the full length.
    this.selectionStart = { glyphRight: this.glyphCache[0] };
    this.selectionEnd = { glyphLeft: this.glyphCache.at(-1) };
    this.updateSelectionQuads();
  }

  /** One highlight for each line. */
  initSelectionQuads(): void {
    const { linesTotal } = this.layout;
    if (this.selectionQuads.length === linesTotal) return;
    while (this.selectionQuads.length > linesTotal) this.mesh.remove(this.selectionQuads.pop()!);
    while (this.selectionQuads.length < linesTotal) {
      const quad = new Quad(this.selectionMaterial);
      quad.scale.y = -(this.editOptions.size ?? 15);
      quad.position.z = -0.2;
      quad.visible = false;
      this.selectionQuads.push(quad);
      this.mesh.add(quad);
    }
    // Line positions are counted from the last line, so a new number of lines shifts the old
    // highlights too.
    this.selectionQuads.forEach((quad, line) => {
      quad.position.y = lineMiddle(this.layout, line, this.sdfScale) + SELECTION_OFFSET_Y;
    });
    this.selectionStart = {};
    this.selectionEnd = {};
  }

  updateSelectionQuads(): void {
    // There are none before the first selection.
    if (!this.selectionQuads.length) return;
    this.initSelectionQuads();
    const [first, last] = this.selectedRange();
    this.selectionQuads.forEach((quad, line) => {
      const glyphs = this.glyphCache.slice(first, last + 1).filter((glyph) => glyph.line === line);
      quad.visible = glyphs.length > 0;
      if (!quad.visible) return;
      // Letters of a line stand in order.
      const { minX } = glyphs[0]!;
      const { maxX } = glyphs.at(-1)!;
      // The quad is placed by its centre: edges at 10 and 50 give x = 30 and a width of 40.
      quad.position.x = (minX + maxX) / 2;
      quad.scale.x = maxX - minX;
    });
    this._changed = true;
  }

  /**
   * Tries both directions. Between letters 1|2 and 4|5 the range is 2 to 4, whichever end came
   * first. Equal places give 2 to 1 and fail both ways; the result 0 to -1 then makes an empty
   * slice.
   */
  private selectedRange(): [first: number, last: number] {
    const { selectionStart: start, selectionEnd: end } = this;
    for (const [from, to] of [
      [start, end],
      [end, start],
    ] as const) {
      const first = from.glyphRight?.index;
      const last = to.glyphLeft?.index;
      if (first !== undefined && last !== undefined && first <= last) return [first, last];
    }
    return [0, -1];
  }
}

/** A password is never laid out. */
function disguise(value: string, placeholder: string): string {
  if (value === ' ' || value === placeholder) return value;
  return '*'.repeat(Math.min(MAX_ASTERISKS, value.length));
}
