/*
 * Builds one face of a button from a label, an optional icon, a background and an outline, and
 * lays them out around the face's origin. A face either owns its text or, as a copy, borrows the
 * letter geometry of an original. The constructor records home positions and opacities;
 * animationUpdate then works out what is seen from those homes, the animation value and
 * activeValue. Sizes live in the background's scale, which the outline has to follow.
 */
import { expoOut, quartInOut } from '@talvino/eases';
import { InterfaceMesh, InterfaceObject3D, setMaterialOpacity } from '@talvino/engine';
import { EaseRemapper } from '@talvino/tweener';
import { Color, type Material, type Mesh, type Object3D, Vector3 } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { type StrokeRect, strokeRect } from '../2d/create-line';
import type { PivotedQuad } from '../2d/quad';
import { GsapValue } from '../controllers/GsapValue';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { BasicSpriteUnpremultiplyMaterial } from '../shaders/sprite-materials';
import { Quad } from './Quad';
import { Text, type TextOptions } from './Text';

export interface FaceOptions extends WidgetOptions, Omit<TextOptions, 'material' | 'controller'> {
  controller: ViewsAndUI;
  bgMaterial: Material;
  labelMaterial: Material;
  iconSpriteName?: string;
  iconScale?: number;
  iconSpriteSpacing?: number;
  iconRightSide?: boolean;
  offsetIconY?: number;
  offsetLabelY?: number;
  paddingX?: number;
  paddingY?: number;
  colorIcon?: Color | number;
  opacityText?: number;
  opacityBg?: number;
  colorOutline?: Color | number;
  opacityOutline?: number;
  thicknessOutline?: number;
  /** The face that this one is a copy of: it shares that one's letters and size. */
  original?: RectangularIconTextBar;
}

/** How far icon and label rise into their places. */
const SLIDE = 20;
/**
 * At or below this the whole face is hidden, and its parts keep the opacities and positions they
 * last had.
 */
const LEAST_SHOWN = 0.0001;

const iconWindow = EaseRemapper(0.3, 0.5, expoOut);
const labelWindow = EaseRemapper(0.5, 0.5, expoOut);

/** One face of a button: an outline is drawn, then the icon comes up, then the label. */
export class RectangularIconTextBar extends InterfaceObject3D {
  readonly isRectangularIconTextButton = true;
  readonly label: Object3D;
  readonly labelText: Mesh;
  readonly icon?: PivotedQuad;
  readonly bg: Quad;
  readonly border: StrokeRect;
  readonly activeValue: GsapValue;
  readonly checkedValue: GsapValue;
  readonly labelSlideY = SLIDE;
  readonly iconSlideY = SLIDE;
  readonly labelHomeX: number;
  readonly labelHomeY: number;
  readonly iconHomeY: number = 0;
  bgHomeOpacity: number;
  labelHomeOpacity: number;
  checkmark?: PivotedQuad;
  private readonly textWidget?: Text;
  private readonly controller: ViewsAndUI;

  constructor(private readonly options: FaceOptions) {
    super();
    const { controller, original, iconSpriteName, iconSpriteSpacing = 5, iconScale = 1 } = options;
    const { paddingX = 20, paddingY = 14, opacityBg = 0, opacityText = 1 } = options;
    this.controller = controller;
    this.bgHomeOpacity = opacityBg;
    this.labelHomeOpacity = opacityText;

    if (original) {
      this.label = new InterfaceObject3D();
      // Shares the geometry but not the mesh, so the copy can have its own material and position.
      // It has no textWidget, which is why the text methods below allow for none.
      this.labelText = new InterfaceMesh(original.labelText.geometry, options.labelMaterial);
      this.labelText.position.copy(original.labelText.position);
      this.label.add(this.labelText);
    } else {
      this.textWidget = new Text({ ...options, controller: undefined, material: undefined });
      this.textWidget.material = options.labelMaterial;
      this.label = this.textWidget;
      this.labelText = this.textWidget.mesh;
    }

    let contentWidth = this.getTextWidth();
    if (iconSpriteName) {
      const { width, height } = controller.getSpriteData(iconSpriteName);
      this.icon = controller.createSprite(iconSpriteName, {
        color: options.colorIcon,
        pivot: new Vector3(0.5, 0, 0),
      });
      const half = contentWidth / 2;
      const shift = (width + iconSpriteSpacing) / 2;
      // Centres icon and label as one group. With a label 60 wide, an icon 20 wide and a spacing
      // of 5, shift is 12.5: a left icon goes to -30 - 5 - 20 + 12.5 = -42.5 and the label to
      // 12.5, so the group of 85 spans -42.5 to 42.5.
      this.icon.position.x = options.iconRightSide
        ? half + iconSpriteSpacing + 0.4 * width - shift
        : -half - iconSpriteSpacing - width + shift;
      this.label.position.x = options.iconRightSide ? -shift : shift;
      this.icon.position.y = -height / 4 + (options.offsetIconY ?? 0);
      this.icon.scale.setScalar(iconScale);
      this.iconHomeY = this.icon.position.y;
      this.add(this.icon);
      // Counts the sprite's own width without iconScale, so scaling an icon does not change the
      // size of the face.
      contentWidth += width + iconSpriteSpacing;
    }
    this.label.position.y = options.offsetLabelY ?? 0;
    // Read after icon and offset have moved the label, because the animation puts it back relative
    // to these values.
    this.labelHomeX = this.label.position.x;
    this.labelHomeY = this.label.position.y;

    this.bg = new Quad(options.bgMaterial);
    // Takes over the size as it is now: a later setWidth on either face does not reach the other.
    if (original) this.bg.scale.copy(original.bg.scale);
    else this.bg.scale.set(contentWidth + 2 * paddingX, this.textWidget!.height + 2 * paddingY, 1);
    this.bg.position.z = -1;
    this.border = strokeRect({
      thickness: options.thicknessOutline,
      // A copy: to recolour one button must not recolour the palette.
      color: new Color(options.colorOutline),
      opacity: options.opacityOutline,
    });
    this.border.updateSize(this.getWidth(), this.getHeight());
    this.add(this.label, this.bg, this.border);

    const onUpdate = () => this.animationUpdate();
    this.activeValue = new GsapValue({ onUpdate });
    this.checkedValue = new GsapValue({ onUpdate });
    // Comes last, once the parts and values that animationUpdate reads are in place.
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  /** Another face with the same letters, whatever they change to. */
  makeCopy(overrides: Partial<FaceOptions>): RectangularIconTextBar {
    // Later entries win, so original cannot be overridden. Materials that the overrides leave out
    // are shared with this face, and both faces then write their opacity into the same ones.
    return new RectangularIconTextBar({
      ...this.options,
      // Windows and masks belong to the face that the button hands its own options.
      timeRemapDelay: undefined,
      timeRemapDuration: undefined,
      timeRemapEase: undefined,
      maskValue: undefined,
      ...overrides,
      original: this,
    });
  }

  /** Calls back when letters come that could not be had while the face was made. */
  whenLettersCome(done: () => void): void {
    const text = this.textWidget;
    // Returns without calling done when the letters are already there or the face is a copy, so a
    // caller must not rely on the callback alone.
    if (!text || text.hasLetters) return;
    const check = () => {
      if (!text.hasLetters) return;
      // Removed before done runs, so the callback comes once at most for each registration.
      text.onTextChangeSignal.remove(check);
      text.updatePosition();
      done();
    };
    text.onTextChangeSignal.add(check);
  }

  getWidth(): number {
    return this.bg.getWidth();
  }

  getHeight(): number {
    return this.bg.getHeight();
  }

  getTextWidth(): number {
    // A copy asks its original, and a copy of a copy passes the question on up the chain.
    return this.textWidget?.width ?? this.options.original?.getTextWidth() ?? 0;
  }

  getText(): string {
    return this.textWidget?.getText() ?? '';
  }

  /** Letters keep within the face. */
  setText(text: string): void {
    // Leaves the size of the face as it is and does nothing on a copy, whose letters belong to the
    // original.
    this.textWidget?.setText(text);
    this.textWidget?.setWidth(this.getWidth());
  }

  /**
   * Resizes background and outline only; the icon and the label's home stay where the constructor
   * put them.
   */
  setWidth(width: number): void {
    this.bg.scale.x = width;
    this.border.updateSize(width, this.border.lastHeight);
    // A text that was changed has been broken at the former width.
    if (this.textWidget?.wrapWidth) this.textWidget.setWidth(width);
  }

  getCheckmark(): PivotedQuad {
    // Made on first request and then reused. animationUpdate does not touch it, so showing and
    // placing it is up to the caller.
    if (!this.checkmark) {
      const name = 'checkmark.png';
      this.checkmark = this.controller.createSprite(name, {
        pivot: new Vector3(),
        material: new BasicSpriteUnpremultiplyMaterial({
          map: this.controller.getSpriteTexture(name),
          color: 0xff0000,
        }),
      });
      this.add(this.checkmark);
    }
    return this.checkmark;
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > LEAST_SHOWN;
    const bgMaterial = this.bg.material;
    if (this.visible) {
      this.border.material.uniforms.mask!.value = quartInOut(value);
      const shownIcon = iconWindow(value);
      const shownLabel = labelWindow(value);
      if (this.icon) {
        this.icon.opacity = shownIcon;
        // Starts 20 from home and closes in as the icon appears: at a shown share of 0.25 it is
        // still 15 away.
        this.icon.position.y = this.iconHomeY + SLIDE * (1 - shownIcon);
      }
      // An inactive face has its letters at half strength: with a home opacity of 0.8, fully
      // shown, they have 0.4 at an activeValue of 0 and 0.8 at 1.
      setMaterialOpacity(
        this.labelText.material as Material,
        shownLabel * this.labelHomeOpacity * (0.5 + 0.5 * this.activeValue.value),
      );
      bgMaterial.opacity = shownLabel * this.bgHomeOpacity;
      // Written on each update of a visible face, so a y position set from outside does not last.
      this.label.position.y = this.labelHomeY + SLIDE * (1 - shownLabel);
    }
    // Skips drawing a background that would be fully transparent, as it is with the default
    // opacityBg of 0.
    this.bg.visible = bgMaterial.opacity !== 0;
    this._changed = true;
  }
}

/**
 * Merges with the class of the same name, so that the members the mixin adds at run time are known
 * to the type checker. It produces no code and does not check that they are really there.
 */
export interface RectangularIconTextBar extends Widget {}
