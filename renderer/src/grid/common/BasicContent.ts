import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import type { Text } from '../../ui/meshes/Text';
import type { CellContent, CellLabels, CellRecord } from '../types';
import { CellPicture } from './CellPicture';
import { CellPictureMaterial } from './CellPictureMaterial';
import { keepPixelSize } from './keepPixelSize';

/** What a picture is multiplied by in its lower right corner, until the pointer comes. */
export const TINTS = { dark: 0xaaaaaa, light: 0xeeeeee };

/** In front of the picture. */
export const LABEL_DEPTH = 0.2;

/** How much larger than a label the shade behind it is. */
const SHADE_MARGIN = { width: 96, height: 72 };

/**
 * A picture with labels. All that is in it has its place in the cell's unit square, whose y points upwards; what is
 * measured in pixels gets its size through `keepPixelSize`.
 */
export class BasicContent extends AnimatedObject3D implements CellContent {
  protected readonly picture: CellPictureMaterial;
  private readonly imageMesh: CellPicture;
  protected readonly controller: ViewsAndUI;
  protected width = 10;
  protected height = 10;
  protected readonly labels: Text[] = [];

  constructor({ controller, renderer }: CellRecord, tint = TINTS.dark) {
    super({ detachedAnimation: true });
    this.controller = controller;
    this.picture = new CellPictureMaterial(tint);
    this.imageMesh = new CellPicture(renderer, this.picture);
    this.add(this.imageMesh);
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    for (const label of this.labels) keepPixelSize(label, width, height);
    this._changed = true;
  }

  setResolution(width: number, height: number): void {
    this.imageMesh.changeResolution(width, height);
  }

  /** Copies what is ready to be transferred. */
  update(): void {
    this.imageMesh.update();
    this._changed = true;
  }

  setLabels(texts: CellLabels = []): void {
    this.labels.forEach((label, i) => {
      label.visible = Boolean(texts[i]);
      label.setText(String(texts[i] || ''));
    });
    this._changed = true;
  }

  onRollOverValueChange(value: number): void {
    this.picture.setBrightness(value);
    this._changed = true;
  }

  destroy(): void {
    this.imageMesh.destroy();
    this.dispose();
  }

  /** White letters need a darker ground than some pictures have. The label's middle lies at x and y. */
  protected shadeBehind(label: Text, x: number, y: number): void {
    this.picture.setShade(
      { x, y },
      {
        x: Math.min(1, (label.actualWidth + SHADE_MARGIN.width) / this.width) / 2,
        y: Math.min(1, (label.height + SHADE_MARGIN.height) / this.height) / 2,
      },
    );
  }

  protected addLabel(label: Text): Text {
    label.position.z = LABEL_DEPTH;
    this.labels.push(label);
    this.add(label);
    return label;
  }
}
