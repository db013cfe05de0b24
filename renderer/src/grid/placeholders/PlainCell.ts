/*
 * Draws a cell as one flat quad with centred text on it, and carries the states, modes and content
 * that the grid's cells share. Text arrives through the content object and size through setSize,
 * while setState hands its target to the inherited animation value. Text and size mark the object
 * as changed themselves.
 */
import { setRenderDepth } from '@talvino/engine';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import { AnimatedQuad } from '../../ui/meshes/AnimatedQuad';
import { Text } from '../../ui/meshes/Text';
import type { Cell, CellRecord } from '../types';

const SHADES = [0x2f2f2f, 0x3f3f3f, 0x4f4f4f];

/** A grey field with its labels, for every kind of cell that is not built yet. */
export class PlainCell extends AnimatedObject3D implements Cell {
  readonly states = { HIDDEN: 0, COVERED: 0.5, VISIBLE: 1 };
  readonly modes = { NORMAL: 0, GRIDSWAP: 1 };
  mode = this.modes.NORMAL;
  readonly rollOverValue = new GsapValue({ durationIn: 0.25, durationOut: 0.5 });
  private readonly label: Text;
  private readonly ground: AnimatedQuad;

  readonly content = {
    setLabels: (labels: readonly (string | number | boolean)[] = []) => {
      this.label.setText(labels.filter((label) => label !== '').join('\n'));
      this._changed = true;
    },
  };

  constructor({ controller, name }: CellRecord) {
    super({ controller, animationDuration: 1 });
    // The name must have a number after its first four characters: 7 there gives 7 % 3 = 1, the
    // middle shade.
    const color = SHADES[Number(name.slice(4)) % SHADES.length];
    this.ground = new AnimatedQuad({ width: 1, height: 1, color, opacity: 1 });
    this.label = new Text({ align: 'center', pivot: { x: 0.5, y: 0.5 }, size: 10, weight: 'bold' });
    this.label.position.z = 0.2;
    setRenderDepth(this.label, -1);
    this.add(this.ground, this.label);
  }

  setState(state: number, callback?: () => void): void {
    this.setAnimationValue(state, callback);
  }

  setSize(width: number, height: number): void {
    // Undoes the cell's own scaling, so that letters keep their size: 200 by 100 gives 0.005 and
    // -0.01. The minus turns the text upright.
    this.label.scale.set(1 / width, -1 / height, 1);
    this._changed = true;
  }

  destroy(): void {
    this.ground.material.dispose();
    this.dispose();
  }
}
