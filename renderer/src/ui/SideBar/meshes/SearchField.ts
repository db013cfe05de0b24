import { expoIn } from '@talvino/eases';
import type { Color } from 'three';
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { EditableText, type EditableTextOptions } from '../../meshes/EditableText';
import { Quad } from '../../meshes/Quad';
import { SlidingText, type SlidingTextOptions } from './SlidingText';

export interface SearchFieldOptions
  extends SlidingTextOptions,
    Pick<
      EditableTextOptions,
      'camera' | 'renderRegion' | 'weight' | 'letterSpacing' | 'align' | 'inputType' | 'forceUppercase'
    > {
  controller: EditableTextOptions['controller'];
  fontSize?: number;
  /** A colour object is followed when it changes. */
  color?: Color | number;
  caretOffsetY?: number;
}

const PLACEHOLDER_OPACITY = 0.5;
const ALIGNMENTS = { left: 0, center: 0.5, right: 1 };
/** How much more than the letters a finger finds. */
const HIT_HEIGHT = 2.5;
/** A text gets the first size with which it stays on its line. Two lines of the last one keep off the rule below. */
const SIZES = [1, 0.8, 0.65];

/** One line to write in; without a text it shows what belongs there. */
export class SearchField extends SlidingText {
  readonly title: EditableText;
  readonly hitAreaBox = new Quad();
  readonly forceUppercase: boolean;
  private readonly alignment: number;
  private readonly fontSize: number;
  private isFitting = false;

  constructor(options: SearchFieldOptions) {
    const filled = withDefaults(options, { text: 'Search', defaultText: 'Search' });
    super(filled);
    const { controller, camera, renderRegion, defaultText, forceUppercase = false } = filled;
    const { fontSize = 10, align = 'left', color = colors.darkGray } = filled;
    this.forceUppercase = forceUppercase;
    this.alignment = ALIGNMENTS[align];
    this.fontSize = fontSize;
    this.title = new EditableText({
      controller,
      camera,
      renderRegion,
      defaultText,
      forceUppercase,
      align,
      color,
      text: this.latestText,
      size: fontSize,
      weight: filled.weight ?? 'extralightitalic',
      letterSpacing: filled.letterSpacing,
      inputType: filled.inputType,
      pivot: { x: this.alignment, y: 0.5 },
      caretWidth: 1,
      caretOffsetY: filled.caretOffsetY,
      // It fades in its own way.
      detachedAnimation: true,
    });
    this.title.color = color;
    this.title.onTextChangeSignal.add(() => {
      this.fit();
      this.animationUpdate();
    });
    this.hitAreaBox.visible = false;
    this.hitAreaBox.scale.set(this.width, HIT_HEIGHT * fontSize, 1);
    this.title.hitTestObjects.push(this.hitAreaBox);
    this.container.add(this.title, this.hitAreaBox);
    this.resetSearchSignal.add(() => this.resetSearch());
    // Hidden, it takes no taps.
    this.title.animationUpdate();
    this.animationUpdate();
  }

  /** Tells what the user has entered. */
  get searchSignal(): EditableText['searchSignal'] {
    return this.title.searchSignal;
  }

  /** Others dispatch it to clear the field. */
  get resetSearchSignal(): EditableText['resetSearchSignal'] {
    return this.title.resetSearchSignal;
  }

  override changeText(text: string | number): void {
    const wanted = String(text);
    super.changeText(this.forceUppercase ? wanted.toUpperCase() : wanted);
  }

  getText(): string {
    return this.title.getText();
  }

  /** Nothing where the user has not written anything. */
  getTextIfUnique(): string | undefined {
    return this.title.getTextIfUnique();
  }

  setEditability(isOn: boolean): void {
    this.title.setEditability(isOn);
  }

  resetSearch(): void {
    this.changeText('Search');
  }

  setWidth(width: number): void {
    this.width = width;
    this.title.setWidth(width);
    this.placeHitArea(0);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const value = expoIn(this.animationValue.value * this.textMask.value);
    this.slideTitle(value);
    this.title.opacity = this.getTextIfUnique() === undefined ? value * PLACEHOLDER_OPACITY : value;
    this.container.visible = value > 1e-6;
  }

  private fit(): void {
    // Another size is told as another text.
    if (this.isFitting) return;
    this.isFitting = true;
    for (const size of SIZES) {
      this.title.setSize(size * this.fontSize);
      if (this.title.layout.linesTotal === 1) break;
    }
    this.isFitting = false;
  }

  protected override get homeX(): number {
    return super.homeX + this.alignment * (this.width - 2 * this.paddingX);
  }

  protected override showText(text: string): void {
    this.title.setRealText(text);
  }

  /** Leaves a gap at the right edge free for something else. */
  protected placeHitArea(gap: number): void {
    this.hitAreaBox.scale.x = this.width - gap;
    this.hitAreaBox.position.x = -gap / 2;
  }
}
