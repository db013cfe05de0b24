/*
 * Draws the rows of an open drop-down and reports its progress to the owner through onUpdate. A
 * backdrop unfolds downwards while the rows' titles appear one after another over it. The list
 * handles no input: highlight is told which row to mark.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { Color, MeshBasicMaterial } from 'three';
import { colors } from '../../colors';
import { eases } from '../../controllers/eases';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import { AnimatedTextFade, type AnimatedTextOptions } from '../../meshes/AnimatedTextFade';

export interface DropDownListOptions {
  texts: readonly string[];
  textOptions: AnimatedTextOptions;
  rowHeight: number;
  paddingX: number;
  /** Told how far it is open. */
  onUpdate: (value: number) => void;
}

/**
 * Shared by the backdrop and the rows, which are given this very object, so it must not be changed
 * in place.
 */
const WHITE = new Color(0xffffff);
const flat = { alignY: 0, opacity: 1, color: WHITE, animationMode: 'scaleY' } as const;

/** The rows of a drop-down, the first of which lies over its title. */
export class DropDownList extends AnimatedObject3D {
  readonly rowHeight: number;
  private readonly paddingX: number;
  private readonly onUpdate: (value: number) => void;
  private readonly backdrop: AnimatedQuad;
  private readonly rows: { title: AnimatedTextFade; background: AnimatedQuad }[];

  constructor({ texts, textOptions, rowHeight, paddingX, onUpdate }: DropDownListOptions) {
    // It stays while its owner's title fades to the new text.
    super({ animationDuration: 0.3, detachedAnimation: true });
    this.onUpdate = onUpdate;
    this.rowHeight = rowHeight;
    this.paddingX = paddingX;
    this.backdrop = new AnimatedQuad({
      ...flat,
      height: texts.length * rowHeight,
      timeRemapEase: eases.EXPO_OUT,
    });
    // The first row is centred on 0, so the backdrop starts half a row above it. The depths put it
    // at 3, behind the row backgrounds at 4.5 and the titles at 5.
    this.backdrop.position.set(0, -rowHeight / 2, 3);
    this.add(this.backdrop);
    this.rows = texts.map((text, i) => {
      // The delays spread over the first half of the animation. With four rows they are 0, 0.125,
      // 0.25 and 0.375, and as each title takes 0.5, the last is complete at 0.875.
      const title = new AnimatedTextFade({
        ...textOptions,
        text,
        timeRemapDelay: (i / texts.length) * 0.5,
        timeRemapDuration: 0.5,
      });
      // Each row has its own material, since highlight colours one row without the others.
      const background = new AnimatedQuad({
        height: rowHeight,
        animationMode: 'fade',
        opacity: 1,
        material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, transparent: true }),
      });
      title.position.set(0, i * rowHeight, 5);
      background.position.set(0, i * rowHeight, 4.5);
      this.add(background, title);
      return { title, background };
    });
  }

  setWidth(width: number): void {
    this.backdrop.setWidth(width);
    for (const { title, background } of this.rows) {
      // Rows are centred on 0, so the left edge is at -width / 2: a width of 100 and a padding of
      // 10 put the text at -40.
      title.position.x = this.paddingX - width / 2;
      background.setWidth(width);
    }
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.onUpdate(this.animationValue.value);
  }

  /**
   * An index outside the list, such as -1, leaves no row marked.
   */
  highlight(index: number): void {
    this.rows.forEach(({ background }, i) => {
      (background.material as MeshBasicMaterial).color = i === index ? colors.yellow : WHITE;
    });
    this._changed = true;
  }
}
