import type { Color } from 'three';
import { eases } from '../../ui/controllers/eases';
import { GsapValue } from '../../ui/controllers/GsapValue';
import type { WidgetOptions } from '../../ui/controllers/visibility';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import { AnimatedQuad } from '../../ui/meshes/AnimatedQuad';
import type { Cell, CellRecord } from '../types';
import type { RowContent } from './RowContent';

interface RowCellOptions extends WidgetOptions {
  /** Of the panel. */
  color?: Color | number;
}

/** The panel comes in this share of the time, and what stands on it in the rest. */
const PANEL_SHARE = 1 / 3;
/** Behind the content. */
const PANEL_DEPTH = -0.25;
/** Of a row: nothing is to be seen in the first third, so that the former list has time to go. */
const ROW_TIMES: WidgetOptions = {
  animationDuration: 2.5,
  timeRemapDelay: PANEL_SHARE,
  timeRemapDuration: 1 - PANEL_SHARE,
};

/** A row: a panel opens from the right edge, then its texts and pictures appear one after the other. */
export class RowCell<Content extends RowContent = RowContent> extends AnimatedObject3D implements Cell {
  readonly states = { HIDDEN: 0, COVERED: 2 / 3, VISIBLE: 1 };
  readonly modes = { NORMAL: 0, GRIDSWAP: 1 };
  mode = this.modes.NORMAL;
  readonly rollOverValue = new GsapValue({
    durationIn: 0.25,
    durationOut: 0.25,
    easeIn: 'easeOutExpo',
    easeOut: 'easeInOutQuart',
    onUpdate: () => this.animationUpdate(),
  });
  /** The panel. */
  readonly coverMesh: AnimatedQuad;

  constructor(
    { controller }: CellRecord,
    readonly content: Content,
    { color = 0xffffff, ...times }: RowCellOptions = ROW_TIMES,
  ) {
    super({ controller, ...times });
    this.coverMesh = new AnimatedQuad({
      width: 1,
      height: 1,
      alignX: 1,
      color,
      opacity: 1,
      timeRemapDuration: PANEL_SHARE,
      timeRemapEase: eases.QUART_OUT,
    });
    this.coverMesh.position.set(0.5, 0, PANEL_DEPTH);
    this.add(this.coverMesh, content);
    this.animationUpdate();
  }

  get actuallyVisible(): boolean {
    return this.content.actuallyVisible;
  }

  /** False leaves the bare panel. */
  set actuallyVisible(isVisible: boolean) {
    this.content.actuallyVisible = isVisible;
    this.content.animationUpdate();
  }

  setState(state: number, callback?: () => void): void {
    this.animationValue.animateTo(state, callback);
  }

  setSize(width: number, height: number): void {
    this.content.setSize(width, height);
  }

  destroy(): void {
    this.dispose();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.visible = this.animationValue.value > 0;
  }
}
