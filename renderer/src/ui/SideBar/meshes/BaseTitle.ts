/*
 * Holds one animated text and gives it the size interface that menus, pages and bars expect. Every
 * width that comes in passes through wrap, which ignores it if the title must stay on one line;
 * setWidth also remembers the room and updates the animation. Subclasses supply the text object
 * and call placeText to position it.
 */
import type { Color } from 'three';
import { colors } from '../../colors';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { AnimatedTextFade, AnimatedTextOptions } from '../../meshes/AnimatedTextFade';
import type { TextOptions } from '../../meshes/Text';

export interface TitleOptions
  extends WidgetOptions,
    Pick<
      TextOptions,
      | 'text'
      | 'defaultText'
      | 'align'
      | 'pivot'
      | 'weight'
      | 'strictHeight'
      | 'letterSpacing'
      | 'lineHeight'
      | 'italic'
    > {
  fontSize?: number;
  color?: Color | number;
  /** The text begins half its room to the left of the widget. */
  recenter?: boolean;
  /** It stays on one line, however narrow its room is. */
  preventWrap?: boolean;
  slideX?: number;
  slideXScale?: number;
}

/**
 * Picks out what concerns the text and renames fontSize to size, so the widget's own visibility
 * options do not reach the text.
 */
export const textOptions = ({
  fontSize = 15,
  weight = 'semibold',
  align = 'center',
  pivot = { x: 0.5, y: 0.5 },
  color = colors.darkGray,
  text,
  defaultText,
  strictHeight,
  letterSpacing,
  lineHeight,
  italic,
}: TitleOptions): AnimatedTextOptions => ({
  size: fontSize,
  weight,
  align,
  pivot,
  color,
  text,
  defaultText,
  strictHeight,
  letterSpacing,
  lineHeight,
  italic,
});

/** One text that can stand in menus, pages and bars of widgets. */
export abstract class BaseTitle extends AnimatedObject3D {
  readonly defaultText?: string;
  readonly recenter: boolean;
  slideX: number;
  slideXScale: number;
  fullWidth = 0;
  private readonly wraps: boolean;

  constructor(
    readonly title: AnimatedTextFade,
    options: TitleOptions,
  ) {
    super(options);
    this.defaultText = options.defaultText;
    this.recenter = options.recenter ?? false;
    this.wraps = !options.preventWrap;
    this.slideX = options.slideX ?? 30;
    this.slideXScale = options.slideXScale ?? 1;
    this.add(title);
  }

  get text(): string {
    return this.title.text;
  }

  set text(text: string) {
    this.title.text = text;
  }

  /**
   * Reads back the text's width plus 2, not the width that was last set. getWidth gives the same
   * measure without the 2.
   */
  get width(): number {
    return this.title.width + 2;
  }

  set width(width: number) {
    this.wrap(width);
  }

  // A bar gives a title the width of its text.
  get sizeMin(): number {
    return this.width;
  }

  set sizeMin(width: number) {
    this.wrap(width);
  }

  get sizeMax(): number {
    return this.width;
  }

  set sizeMax(width: number) {
    this.wrap(width);
  }

  changeText(text: string, immediate?: boolean, callback?: () => void): void {
    this.title.changeText(text, immediate, callback);
  }

  getText(): string {
    return this.title.getText();
  }

  getWidth(): number {
    return this.title.width;
  }

  /**
   * Unlike the width setter, it keeps the room in fullWidth, which placeText needs. It must be
   * stored before animationUpdate, or a recentred text would be placed by the old room.
   */
  setWidth(width: number): void {
    this.fullWidth = width;
    this.wrap(width);
    this.animationUpdate();
  }

  /**
   * Puts the text's pivot at half the height: 20 for a height of 40. The text is centred there
   * with the default pivot of 0.5.
   */
  setHeight(height: number): void {
    this.title.position.y = height / 2;
    this._changed = true;
  }

  protected wrap(width: number): void {
    if (this.wraps) this.title.setWidth(width);
  }

  /**
   * With recenter the slide is ignored, and a room of 200 puts the text at -100.
   */
  protected placeText(slide: number): void {
    this.title.position.x = this.recenter ? -this.fullWidth / 2 : slide;
    this._changed = true;
  }
}
