import { BOTH_SIDES, InterfaceMesh, makeMaterial } from '@talvino/engine';
import { Color, MeshBasicMaterial } from 'three';
import { ColorBarGeometry } from '../../2d/ColorBarGeometry';
import type { HitArea } from '../../controllers/button-protocol';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { createHitArea } from '../../meshes/createHitArea';
import { Dot2 } from '../../meshes/Dot2';
import type { PixelShapeOptions } from '../../meshes/pixel-shape';
import { TouchyDot } from '../../meshes/TouchyDot';
import { addHairline } from '../meshes/addHairline';

export interface SliderOptions extends WidgetOptions, PixelShapeOptions {
  /** Fills the knob. */
  color: Color;
  /** Gives a colour what it has at a place of the bar, from 0 to 1. */
  colorRemapper: (color: Color, value: number) => void;
  /** Told where the knob is dragged to, which may lie beyond the ends. */
  onSliderUpdate: (value: number) => void;
  /** What the knob becomes while it is hidden. */
  fadeColor?: Color;
  /** Of the bar. */
  width: number;
  /** The knob's size, in widths of the bar. */
  indicatorScale: number;
  /** How much larger the knob is while it is hidden. */
  indicatorScaleCover?: number;
}

const STOPS = 40;
const WHITE = new Color(0xffffff);
/** How far beside and beyond the bar a finger finds it. */
const HIT_MARGIN = 20;
const RING_WIDTH = 2;

/** A bar of colours with a knob. It is 1 wide and 1 long, from 0 to 1: its scale is its size. */
export class Slider extends AnimatedObject3D {
  readonly colors = Array.from({ length: STOPS }, () => new Color());
  readonly colorBar: InterfaceMesh<ColorBarGeometry, MeshBasicMaterial>;
  readonly endCapDots: Dot2[];
  readonly indicator: TouchyDot;
  readonly hitArea: HitArea;
  readonly color: Color;
  readonly fadeColor: Color;
  readonly indicatorRadius: number;
  readonly indicatorRadiusCover: number;
  value = 0;
  private readonly ringColor = new Color();
  private readonly fillColor = new Color();
  private readonly colorRemapper: SliderOptions['colorRemapper'];

  constructor(options: SliderOptions) {
    super(options);
    const { renderRegion, width, indicatorScale, indicatorScaleCover = 1 } = options;
    this.color = options.color;
    this.fadeColor = options.fadeColor ?? new Color(0x000000);
    this.colorRemapper = options.colorRemapper;
    this.indicatorRadius = (width / 2) * indicatorScale;
    this.indicatorRadiusCover = this.indicatorRadius * indicatorScaleCover;
    this.colorBar = new InterfaceMesh(
      new ColorBarGeometry(this.colors),
      makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, vertexColors: true }),
    );
    // In front of the round ends, whose inner halves would show on it.
    this.colorBar.position.set(0, 0.5, 1);
    this.endCapDots = [this.colors[0]!, this.colors.at(-1)!].map((color, end) => {
      const dot = new Dot2({ renderRegion, color, radius: width / 2 - 0.3 });
      dot.position.y = end;
      return dot;
    });
    this.indicator = new TouchyDot({
      renderRegion,
      radius: this.indicatorRadius,
      radius2: 0,
      radius3: 0,
      color: this.ringColor,
      color2: this.fillColor,
      radiusGrowth: 0.1,
      fadeOnly: true,
    });
    this.indicator.position.z = 2;
    this.indicator.update = options.onSliderUpdate;
    this.hitArea = createHitArea(this.indicator);
    this.indicator.hitArea = this.hitArea;
    addHairline(this.indicator, 'radius');
    this.hitArea.position.z = -1;
    this.add(this.colorBar, ...this.endCapDots, this.indicator, this.hitArea);
    this.remapColors();
  }

  setValue(value: number): void {
    this.value = value;
    this.indicator.position.y = value;
    this._changed = true;
  }

  updateColor(color: Color): void {
    this.color.copy(color);
    this.animationUpdate();
  }

  remapColors(): void {
    this.colors.forEach((color, i) => {
      this.colorRemapper(color, i / (STOPS - 1));
    });
    this.colorBar.geometry.updateColors();
    this._changed = true;
  }

  /** Run it after the scale has changed. Below, there may be less room than elsewhere. */
  updateHitArea(roomBelow = HIT_MARGIN): void {
    const { hitArea, scale } = this;
    const length = Math.abs(scale.y);
    const below = Math.min(roomBelow, HIT_MARGIN);
    hitArea.scale.set(1 + (2 * HIT_MARGIN) / scale.x, 1 + (below + HIT_MARGIN) / length, 1);
    hitArea.position.y = 0.5 + (HIT_MARGIN - below) / length / 2;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { indicator, indicatorRadius, indicatorRadiusCover, fadeColor } = this;
    const { value } = this.animationValue;
    indicator.radius = indicatorRadiusCover + (indicatorRadius - indicatorRadiusCover) * value;
    indicator.radius3 = indicator.radius - RING_WIDTH;
    indicator.radius2 = indicator.radius3 - 1;
    this.ringColor.lerpColors(fadeColor, WHITE, value);
    this.fillColor.lerpColors(fadeColor, this.color, value);
    indicator.updateRadius();
  }

  /** The dragger moves the knob with the finger; here it comes back onto the bar. */
  override onEnterFrame(): void {
    const { position } = this.indicator;
    position.x = 0;
    position.y = Math.min(1, Math.max(0, position.y));
  }
}
