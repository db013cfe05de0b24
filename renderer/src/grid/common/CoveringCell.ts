/*
 * Derives a cell's look from one animated value: `setState` moves it between 0 and 1, and
 * `animationUpdate` turns it into the cover's place and into what is visible behind it. Content
 * and empty block appear from the half-way point on, where the cover fills the cell, so a change
 * there is not seen. Sizes, picture updates and roll-over are passed on to the content.
 */
import { cubicInOut } from '@talvino/eases';
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';
import { colors } from '../../ui/colors';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import { Quad } from '../../ui/meshes/Quad';
import { TriangleBlock } from '../../ui/meshes/TriangleBlock';
import type { Cell, CellRecord } from '../types';
import { BasicContent } from './BasicContent';

/** In front of everything in the cell. */
const COVER_DEPTH = 10;
const coverSurface = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: colors.redDark });
const EMPTY = { color: 0x2f2f2f, color2: 0x000000, style: 'gradient2' } as const;

/**
 * A cell whose content changes out of sight: a cover wipes over it from the left, and off it to the right. An empty
 * place shows a folded block.
 */
export class CoveringCell extends AnimatedObject3D implements Cell {
  readonly states = { HIDDEN: 0, COVERED: 0.5, VISIBLE: 1 };
  readonly modes = { NORMAL: 0, GRIDSWAP: 1 };
  mode = this.modes.NORMAL;
  readonly rollOverValue = new GsapValue({
    durationIn: 0.25,
    durationOut: 0.5,
    easeIn: 'easeOutExpo',
    easeOut: 'easeInOutQuart',
    onUpdate: (value) => this.content.onRollOverValueChange(value),
  });
  readonly coverMesh = new Quad(coverSurface);
  private triangleBlock?: TriangleBlock;
  private isEmpty = false;

  constructor(
    cell: CellRecord,
    readonly content = new BasicContent(cell),
  ) {
    super({ controller: cell.controller });
    this.coverMesh.position.z = COVER_DEPTH;
    this.add(content, this.coverMesh);
    this.animationUpdate();
  }

  setState(state: number, callback?: () => void): void {
    this.animationValue.animateTo(state, callback);
  }

  update(): void {
    this.content.update();
  }

  setSize(width: number, height: number): void {
    this.content.setSize(width, height);
  }

  setResolution(width: number, height: number): void {
    this.content.setResolution(width, height);
  }

  setTriangleBlock(isOn: boolean): void {
    if (isOn === this.isEmpty) return;
    this.isEmpty = isOn;
    // Made for the first empty place, then kept and only shown or hidden.
    if (!this.triangleBlock) {
      this.triangleBlock = new TriangleBlock(EMPTY);
      this.add(this.triangleBlock);
    }
    // The animated value has not moved, so what is visible must be worked out again here.
    this.animationUpdate();
  }

  destroy(): void {
    this.content.destroy();
    this.dispose();
  }

  override animationUpdate(): void {
    const { coverMesh, content, triangleBlock, isEmpty, states } = this;
    const { value } = this.animationValue;
    // At 0.25 the eased place is 0.0625: the cover's middle is at -0.4375 and its width 0.125, so
    // it spans the left eighth. At 0.5 it fills the square, and at 0.75 it spans the right eighth.
    const place = cubicInOut(value % 1);
    coverMesh.position.x = place - 0.5;
    coverMesh.scale.x = 1 - 2 * Math.abs(place - 0.5);
    coverMesh.visible = value > states.HIDDEN && value < states.VISIBLE;
    const isOpen = value >= states.COVERED;
    content.visible = isOpen && !isEmpty;
    if (triangleBlock) triangleBlock.visible = isOpen && isEmpty;
    this.visible = value > states.HIDDEN;
    this._changed = true;
  }
}
