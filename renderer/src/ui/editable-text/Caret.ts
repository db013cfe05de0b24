import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type Color, MeshBasicMaterial } from 'three';
import { Quad } from '../meshes/Quad';
import type { GlyphRecord } from './glyph-cache';

/** A place in the text: between two letters, of which either may be missing. */
export interface TextPlace {
  glyphLeft?: GlyphRecord;
  glyphRight?: GlyphRecord;
  /** Drawn at the right letter's edge, not at the left one's. */
  isAtRightGlyph?: boolean;
}

export const isEmptyPlace = ({ glyphLeft, glyphRight }: TextPlace): boolean => !glyphLeft && !glyphRight;

export const isWrapPoint = ({ glyphLeft, glyphRight }: TextPlace): boolean =>
  glyphLeft !== undefined && glyphRight !== undefined && glyphLeft.line !== glyphRight.line;

/** How many characters stand before a place. Those without a letter belong to the letter behind them. */
export function textIndexOf(place: TextPlace, length: number): number {
  const { glyphLeft, glyphRight, isAtRightGlyph } = place;
  if (!glyphRight) return length;
  if (!glyphLeft) return 0;
  // Blanks that a wrap has swallowed stand between its two stops.
  return isWrapPoint(place) && isAtRightGlyph ? glyphRight.charIndex : glyphLeft.charIndex + 1;
}

/**
 * Stands between two letters. Where a line wraps, that place is drawn at the end of the upper line or at the
 * start of the lower one, and these are two stops.
 */
export class Caret extends Quad<MeshBasicMaterial> implements TextPlace {
  glyphLeft?: GlyphRecord;
  glyphRight?: GlyphRecord;
  isAtRightGlyph = false;

  constructor(
    color: Color | number,
    width: number,
    height: number,
    private readonly offsetY: number,
  ) {
    super(makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color, transparent: true }));
    this.scale.set(width, -height, 1);
    this.visible = false;
  }

  /** Goes between two letters, and shows at the left one where there is a choice. */
  moveTo(glyphLeft?: GlyphRecord, glyphRight?: GlyphRecord, atRight = false): void {
    this.glyphLeft = glyphLeft;
    this.glyphRight = glyphRight;
    this.isAtRightGlyph = !glyphLeft || (atRight && glyphRight !== undefined);
    this.draw();
  }

  stepLeft(): void {
    const { glyphLeft, glyphRight } = this;
    if (isWrapPoint(this) && this.isAtRightGlyph) this.moveTo(glyphLeft, glyphRight);
    else if (glyphLeft) this.arrive(glyphLeft.prev, glyphLeft, true);
  }

  stepRight(): void {
    const { glyphLeft, glyphRight } = this;
    if (isWrapPoint(this) && !this.isAtRightGlyph) this.moveTo(glyphLeft, glyphRight, true);
    else if (glyphRight) this.arrive(glyphRight, glyphRight.next, false);
  }

  private arrive(left: GlyphRecord | undefined, right: GlyphRecord | undefined, atRight: boolean): void {
    this.moveTo(left, right, atRight && isWrapPoint({ glyphLeft: left, glyphRight: right }));
  }

  private draw(): void {
    const glyph = this.isAtRightGlyph ? this.glyphRight : this.glyphLeft;
    if (!glyph) return;
    this.position.x = this.isAtRightGlyph ? glyph.minX : glyph.maxX;
    this.position.y = this.offsetY + glyph.centroidY;
  }
}
