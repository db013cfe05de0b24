/*
 * Mixes a colour from three upright sliders and tells listeners about it. A drag changes one of
 * the `components`, from which the shared `color` is computed, the bars are repainted and the
 * signal is sent. From outside, `copyColor` goes the other way, splitting a colour into components
 * in silence, and `setHex` does the same but tells the listeners. For the layout, `updateLayout`
 * works out places and bar length from the height the menu grants, and `animationUpdate` then
 * scales the bars by how far the widget has opened.
 */
import { Signal } from '@talvino/signal';
import { type Camera, Color } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { colors } from '../../colors';
import { InteractiveRegionButtonDragger } from '../../controllers/InteractiveRegionButtonDragger';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { Slider } from '../common/Slider';
import type { Margin, SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface CustomColorSlidersOptions extends WidgetOptions, SideBarChildOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  /** Of the menu. */
  margin: Margin;
}

/** Hue, saturation and lightness, each from 0 to 1. */
type Components = Record<'hue' | 'sat' | 'val', number>;
type Name = keyof Components;

/** What each slider shows: its own component, and those to its left. */
const COLOR_OF: Record<Name, (color: Color, components: Components) => void> = {
  // Fixed saturation and lightness keep this bar in full colours: hue 0 shows pure red, even while
  // the mixed colour is nearly black.
  hue: (color, { hue }) => color.setHSL(hue, 1, 0.5),
  sat: (color, { hue, sat }) => color.setHSL(hue, sat, 0.5),
  val: (color, { hue, sat, val }) => color.setHSL(hue, sat, val),
};

/** As far as a finger can go. Both ends of the hue are the same red; black and white would lose the rest. */
const RANGES: Record<Name, [least: number, most: number]> = {
  hue: [0, 0.99],
  sat: [0.05, 1],
  val: [0.05, 0.98],
};
/**
 * The order ties each slider to its component by index, and it is also the order from left to
 * right.
 */
const NAMES: Name[] = ['hue', 'sat', 'val'];

const WIDTH = 20;
/** Room for the round ends. */
const ENDS = 20;

/**
 * Shared by all instances and overwritten at each use, so neither this nor `hsl` may be kept
 * beyond a call.
 */
const scratch: Components = { hue: 0, sat: 0, val: 0 };
const hsl = { h: 0, s: 0, l: 0 };

/** Three upright sliders that mix a colour. */
export class CustomColorSliders extends AnimatedObject3D {
  /** The result; it changes in place. */
  readonly color = new Color(0.75, 0.45, 0.35);
  readonly sliders: Slider[];
  readonly interactiveHitTester: InteractiveRegionButtonDragger;
  /**
   * Hands out the one `color` object that later drags change in place; a listener that wants to
   * keep the value must copy it.
   */
  readonly onColorUpdateSignal = new Signal<[color: Color]>();
  readonly margin: Margin;
  /** The length of the bars; below 0, since they point upwards. */
  sliderSize = 0;
  widthOuter = 0;
  private readonly components: Components = { hue: 0, sat: 0, val: 0 };

  constructor(options: CustomColorSlidersOptions) {
    super(options);
    const { margin, renderRegion, camera, controller } = options;
    if (!margin) throw new Error('You must provide a margin {x:_,y:_} object from the containing view.');
    this.margin = margin;
    this.sliders = NAMES.map((name) => {
      const slider = new Slider({
        renderRegion,
        width: WIDTH,
        color: new Color(),
        fadeColor: colors.grayLight,
        indicatorScale: 0.7,
        indicatorScaleCover: controller.mobile ? 1 : 2,
        // Gives the colour at any place of the bar, not just at the handle, without touching
        // `components`. With a hue of 0.6, the place 0.2 on the saturation bar shows `setHSL(0.6,
        // 0.2, 0.5)`.
        colorRemapper: (color, value) =>
          COLOR_OF[name](color, Object.assign(scratch, this.components, { [name]: value })),
        onSliderUpdate: (value) => this.drag(name, value),
      });
      slider.name = name;
      return slider;
    });
    this.interactiveHitTester = new InteractiveRegionButtonDragger({
      renderRegion,
      camera,
      hitAreas: this.sliders.map(({ hitArea }) => hitArea),
    });
    this.add(...this.sliders);
    // The components are all 0 until this fills them from the initial colour; it needs the sliders
    // to exist.
    this.copyColor(this.color);
    sideBarChildMixin(this, options);
    this.animationUpdate();
  }

  /** Takes a colour over without telling the listeners. */
  copyColor(color: Color): void {
    // Nothing is clamped here, as `RANGES` applies to drags alone: white comes in with a lightness
    // of 1.
    this.color.copy(color);
    color.getHSL(hsl);
    Object.assign(this.components, { hue: hsl.h, sat: hsl.s, val: hsl.l });
    this.sliders.forEach((slider, i) => {
      slider.setValue(this.components[NAMES[i]!]);
    });
    this.updateSliders();
  }

  setHex(hex: number | string): void {
    this.copyColor(new Color(hex));
    this.bumpColor();
  }

  getHex(): number {
    return this.color.getHex();
  }

  bumpColor(): void {
    this.onColorUpdateSignal.dispatch(this.color);
  }

  setWidth(outerWidth: number): void {
    this.widthOuter = outerWidth;
    this.updateLayout();
  }

  updateLayout(): void {
    const { value } = this.animationValue;
    if (!value) return;
    const { height, marginTop, marginBottom, margin, widthOuter, sliders } = this;
    // With a height of 200, margins of 50 and 10 and the 20 for the ends, this gives -120. At a
    // height of 80 or less it gives 0, and `animationUpdate` hides the sliders.
    this.sliderSize = Math.min(0, marginTop + marginBottom + ENDS - height);
    const room = widthOuter - 2 * margin.x;
    sliders.forEach((slider, i) => {
      // Centres each slider in its third of the room: a width of 300 with margins of 15 puts them
      // at 60, 150 and 240.
      slider.position.x = margin.x + (room * (i + 0.5)) / sliders.length;
    });
    this.animationUpdate();
  }

  override animationUpdate(): void {
    this._changed = true;
    const { value } = this.animationValue;
    const { sliderSize, marginTop, marginBottom, height } = this;
    const isShown = value !== 0 && sliderSize !== 0;
    // The menu decides about the widget itself.
    for (const slider of this.sliders) slider.visible = isShown;
    if (!isShown) return;
    // Bars shorter than the lower margin stay partly faded: 5 long against a margin of 10 gives at
    // most one half.
    const shown = value * Math.min(1, -sliderSize / marginBottom);
    // The foot of the bars slides down as they open. For a height of 200 and margins of 50 and 10
    // it stands at 120 when half open and at 180 when fully open.
    const bottom = marginTop + shown * (height - marginTop - marginBottom - ENDS) + ENDS - marginBottom;
    for (const slider of this.sliders) {
      slider.scale.set(WIDTH, sliderSize * value, 1);
      slider.position.y = bottom;
      // What lies below has a right to its own touches.
      slider.updateHitArea(height - bottom);
      slider.setAnimationValue(shown);
    }
  }

  private drag(name: Name, value: number): void {
    const [least, most] = RANGES[name];
    const { components } = this;
    // A drag of the saturation stops at 0.05 anyway; the floor of 0.01 further down matters for a
    // grey from `copyColor`, whose saturation is 0.
    components[name] = Math.min(most, Math.max(least, value));
    // A grey would forget its hue.
    components.sat = Math.max(components.sat, 0.01);
    COLOR_OF.val(this.color, components);
    this.updateSliders();
    this.bumpColor();
  }

  /**
   * Repaints all three bars, because a new hue also alters the two to its right, and a new
   * saturation the last.
   */
  private updateSliders(): void {
    this.sliders.forEach((slider, i) => {
      COLOR_OF[NAMES[i]!](slider.color, this.components);
      slider.remapColors();
      slider.animationUpdate();
    });
  }
}

/**
 * Merges with the class of the same name, so the type checker knows the members that come from
 * `sideBarChildMixin` and not from the class body.
 */
export interface CustomColorSliders extends SideBarChild {}
