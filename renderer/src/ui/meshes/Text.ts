import { type BitmapFont, TextGeometry, type TextGeometryOptions, type TextLayout } from '@talvino/bmfont';
import {
  BOTH_SIDES,
  colorWrap,
  getMaterialOpacity,
  InterfaceMesh,
  makeMaterial,
  setMaterialOpacity,
  setMaterialOptions,
} from '@talvino/engine';
import { Signal } from '@talvino/signal';
import {
  Color,
  type Material,
  MeshBasicMaterial,
  OrthographicCamera,
  ShaderMaterial,
  type ShaderMaterialParameters,
  type Texture,
  Vector3,
} from 'three';
import { onLateFileSignal } from '../../util/askAgainLater';
import { type FontChoice, fontCache } from '../../util/font-cache';
import { spriteCache } from '../../util/sprite-cache';
import type { VisibilitySettings, WidgetOptions } from '../controllers/visibility';
import { type SdfShaderOptions, sdfTextShader } from '../shaders/sdf-text';
import { AnimatedObject3D } from './AnimatedObject3D';

export interface TextOptions extends WidgetOptions, FontChoice {
  text?: string;
  /** Stands in for an empty text when `enforceDefaultText` is on. */
  defaultText?: string;
  enforceDefaultText?: boolean;
  align?: 'left' | 'center' | 'right';
  /** Which place of the text stands at the widget's origin: from the upper left corner (0, 0) to the end of the last baseline (1, 1). */
  pivot?: { x: number; y: number; z?: number };
  color?: Color | number;
  opacity?: number;
  /** In units, whatever the font's size; for distance fields, in pixels of the font. */
  letterSpacing?: number;
  lineHeight?: number;
  /** Where lines are broken. */
  width?: number;
  /** Reported in place of the measured height. */
  strictHeight?: number;
  skewAmount?: number;
  italic?: boolean;
  depthTest?: boolean;
  depthWrite?: boolean;
  sdfSmooth?: number;
  sdfShader?: (options: SdfShaderOptions) => ShaderMaterialParameters;
  /** Gets all that the label is given, and takes what it knows. */
  MaterialClass?: new (options: {
    map: Texture;
    color?: Color | number;
  }) => Material;
  material?: ShaderMaterial;
  smooth?: number;
  slideY?: number;
  homeY?: number;
}

const DEFAULT_SIZE = 15;
const ITALIC_SKEW = 0.25;

interface TextMaterial {
  material: Material;
  font: BitmapFont;
  scale: number;
  flipY: boolean;
}

const chooseFont = (options: TextOptions) =>
  fontCache.choose({ ...options, size: options.size ?? DEFAULT_SIZE });

/** Spacing is meant in units: a font with more pixels needs more of them. */
const spacingInFont = ({ letterSpacing = 0 }: TextOptions, { sdf }: BitmapFont, scale: number) =>
  letterSpacing / (sdf ? 1 : scale || 1);

function chooseMaterial(options: TextOptions): TextMaterial {
  const { font, scale } = chooseFont(options);
  const map = spriteCache.get(fontCache.pageOf(font));
  const { color = 0xffffff, opacity = 1, depthTest = false, depthWrite = false } = options;
  const surface = { ...BOTH_SIDES, transparent: true, depthTest, depthWrite };
  let material: Material;
  if (options.material) {
    material = options.material;
    const { uniforms } = options.material;
    uniforms.map!.value = map;
    if (options.color && uniforms.color) uniforms.color.value = colorWrap(options.color);
    if (options.opacity !== undefined) setMaterialOpacity(material, options.opacity);
    setMaterialOptions(material, { depthTest: options.depthTest, depthWrite: options.depthWrite });
  } else if (font.sdf) {
    const smooth = options.smooth ?? options.sdfSmooth ?? (window.devicePixelRatio === 1 ? 1 / 12 : 0.05);
    const makeShader = options.sdfShader ?? sdfTextShader;
    material = new ShaderMaterial({ ...surface, ...makeShader({ map, color, opacity, smooth }) });
  } else if (options.MaterialClass) {
    material = Object.assign(new options.MaterialClass({ ...options, map, color }), surface);
    setMaterialOpacity(material, opacity);
  } else {
    // A copy: to recolour one label must not recolour the palette.
    material = makeMaterial(MeshBasicMaterial, { ...surface, map, opacity, color: new Color(color) });
  }
  return { material, font, scale, flipY: map.flipY };
}

/** A label: letters on a plane, broken into lines, placed by their pivot. */
export class Text extends AnimatedObject3D {
  readonly textGeometry: TextGeometry;
  readonly mesh: InterfaceMesh<TextGeometry, Material>;
  font: BitmapFont;
  /** From pixels of the font to units of the interface. */
  sdfScale: number;
  readonly onTextChangeSignal = new Signal<[text: string]>();
  readonly params: TextGeometryOptions;
  readonly skewAmount: number;
  readonly defaultText: string;
  readonly enforceDefaultText: boolean;
  readonly strictHeight?: number;
  slideY?: number;
  homeY?: number;
  wrapWidth?: number;
  /** What was typed, where something else is shown. */
  actualText = '';
  inputType?: string;
  declare pivot: Vector3;
  protected shownText: string;
  private readonly ownMaterial: Material;

  /** The material that a text with these options would get, for labels that share one. */
  static createMaterial(options: TextOptions): Material {
    return chooseMaterial(options).material;
  }

  constructor(options: TextOptions = {}, own?: VisibilitySettings) {
    const { text = '', size = DEFAULT_SIZE, align = 'center', pivot, width, defaultText = 'TEXT' } = options;
    const { material, font, scale, flipY } = chooseMaterial(options);
    const ratio = window.devicePixelRatio;
    super(options, own);
    this.font = font;
    this.sdfScale = scale;
    this.skewAmount = (options.skewAmount ?? 0) + (options.italic ? ITALIC_SKEW : 0);
    this.defaultText = defaultText;
    this.enforceDefaultText = Boolean(options.enforceDefaultText && defaultText);
    this.strictHeight = options.strictHeight;
    this.slideY = options.slideY;
    this.homeY = options.homeY;
    this.wrapWidth = width;
    this.shownText = text;
    this.params = {
      font,
      flipY,
      align,
      size,
      text,
      width: width && width * ratio,
      letterSpacing: spacingInFont(options, font, scale),
      lineHeight: options.lineHeight && options.lineHeight * ratio,
    };
    this.textGeometry = new TextGeometry(this.params);
    this.ownMaterial = material;
    this.mesh = new InterfaceMesh(this.textGeometry, material);
    this.mesh.name = 'text';
    if (!font.sdf) this.keepOnWholePixels();
    this.pivot = new Vector3(pivot?.x ?? 0.5, pivot?.y ?? 0.5, pivot?.z ?? 0);
    this.add(this.mesh);
    this.updatePosition();
    this.morphGeometry();
    this.animationUpdate();
    if (!this.hasLetters) this.awaitFont(options);
  }

  /** False while its font could not be had. */
  get hasLetters(): boolean {
    return this.font.glyphs.size > 0;
  }

  get text(): string {
    return this.getText();
  }

  set text(text: string) {
    this.setText(text);
  }

  get align(): NonNullable<TextOptions['align']> {
    return this.params.align ?? 'center';
  }

  set align(align: NonNullable<TextOptions['align']>) {
    if (align === this.align) return;
    this.params.align = align;
    this.updateText();
  }

  get layout(): TextLayout {
    return this.textGeometry.layout;
  }

  get width(): number {
    return this.layout.width * this.sdfScale;
  }

  /** As wide as the letters really are. */
  get actualWidth(): number {
    if (!this.textGeometry.boundingBox) this.textGeometry.computeBoundingBox();
    const { min, max } = this.textGeometry.boundingBox!;
    return Math.max(0, max.x - min.x);
  }

  /** From the top of the first capitals to the last baseline. */
  get height(): number {
    const { height, baseline, capHeight } = this.layout;
    return this.strictHeight || (height - (baseline - capHeight)) * this.sdfScale;
  }

  get color(): Color {
    const { ownMaterial: material } = this;
    return material instanceof ShaderMaterial
      ? material.uniforms.color!.value
      : (material as MeshBasicMaterial).color;
  }

  /** A plain label takes the very colour object given, so that it follows later changes. */
  set color(color: Color | number) {
    const { ownMaterial: material } = this;
    if (material instanceof ShaderMaterial) material.uniforms.color!.value.set(color);
    else (material as MeshBasicMaterial).color = colorWrap(color);
  }

  get opacity(): number {
    return getMaterialOpacity(this.ownMaterial);
  }

  set opacity(opacity: number) {
    setMaterialOpacity(this.ownMaterial, opacity);
  }

  get material(): Material {
    return this.mesh.material;
  }

  set material(material: Material) {
    this.mesh.material = material;
  }

  getText(): string {
    return this.actualText || this.shownText;
  }

  /** Nothing where only the default text stands. */
  getTextIfUnique(): string | undefined {
    const text = this.getText();
    return text === this.defaultText ? undefined : text;
  }

  setText(text: string | undefined | null): void {
    let wanted = text ?? '';
    if (this.enforceDefaultText && (wanted === '' || wanted === ' ')) wanted = this.defaultText;
    if (wanted === this.shownText) return;
    this.shownText = wanted;
    if (this.inputType !== 'password') this.actualText = wanted;
    this.updateText();
  }

  wrap(width: number): void {
    if (width === this.wrapWidth) return;
    this.wrapWidth = width;
    this.updateText();
  }

  /** Breaks lines at a width in units of the interface. */
  setWidth(width: number): void {
    this.wrap(width / this.sdfScale / window.devicePixelRatio);
  }

  /** Writes the same letters larger or smaller. */
  setSize(size: number): void {
    const scale = size / this.font.info.size;
    if (scale === this.sdfScale) return;
    if (this.wrapWidth) this.wrapWidth *= this.sdfScale / scale;
    this.sdfScale = scale;
    this.updateText();
  }

  updateText(): void {
    this.params.text = this.shownText;
    this.params.width = this.wrapWidth && this.wrapWidth * window.devicePixelRatio;
    this.textGeometry.update(this.params);
    this.morphGeometry();
    this.onTextChangeSignal.dispatch(this.shownText);
    this.updatePosition();
    this._changed = true;
  }

  /** Brings the letters to their size, and leans them. */
  morphGeometry(): void {
    const position = this.textGeometry.getAttribute('position');
    const { sdfScale, skewAmount } = this;
    for (let i = 0; i < position.count; i++)
      position.setXY(i, position.getX(i) * sdfScale, position.getY(i) * sdfScale);
    this.textGeometry.computeBoundingBox();
    if (skewAmount) {
      const { min, max } = this.textGeometry.boundingBox!;
      const middle = (min.y + max.y) / 2;
      for (let i = 0; i < position.count; i++) {
        position.setX(i, position.getX(i) - (position.getY(i) - middle) * skewAmount);
      }
      this.textGeometry.computeBoundingBox();
    }
    this.textGeometry.computeBoundingSphere();
  }

  updatePosition(): void {
    this.mesh.position.x = -this.width * this.pivot.x;
    this.mesh.position.z = this.pivot.z;
    this.updatePositionY();
  }

  updatePositionY(): void {
    const { linesTotal, lineHeight, baseline } = this.layout;
    this.mesh.position.y = ((linesTotal - 1) * lineHeight + baseline) * this.sdfScale * (1 - this.pivot.y);
  }

  resetScale(): void {
    this.scale.set(1, 1, 1);
  }

  /** A plain text neither fades nor hides. */
  override animationUpdate(): void {}

  /** The font could not be had yet. */
  private awaitFont(options: TextOptions): void {
    onLateFileSignal.addOnce(() => {
      const { font, scale } = chooseFont(options);
      // The material is made for one kind of letters.
      if (!font.glyphs.size || Boolean(font.sdf) !== Boolean(this.font.sdf)) {
        this.awaitFont(options);
        return;
      }
      // A width that was set later is kept in pixels of the font.
      if (this.wrapWidth && this.wrapWidth !== options.width) this.wrapWidth *= this.sdfScale / scale;
      this.font = font;
      this.sdfScale = scale;
      Object.assign(this.params, { font, letterSpacing: spacingInFont(options, font, scale) });
      this.updateText();
    });
  }

  /** Letters are drawn for the screen's pixels: between two of them they would blur. */
  private keepOnWholePixels(): void {
    const { mesh } = this;
    const ratio = window.devicePixelRatio;
    mesh.onBeforeRender = (_renderer, _scene, camera) => {
      if (!(camera instanceof OrthographicCamera)) return;
      const { elements } = mesh.matrixWorld;
      elements[12] = Math.round(elements[12]! * ratio) / ratio;
      elements[13] = Math.round(elements[13]! * ratio) / ratio;
    };
  }
}
