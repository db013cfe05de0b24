import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { eases } from '../../controllers/eases';
import type { WidgetOptions } from '../../controllers/visibility';
import { DecalIcon } from '../../icons/DecalIcon';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedQuadScaleX } from '../AnimatedQuad';
import { Dot2 } from '../Dot2';

/** The track's share of the region's width. */
const TRACK = 0.65;
const MAX_TRAVEL = 1000;
const DASHES = 100;
const KNOB = 0x898585;
const END_LENGTH = 25;
/** The ends stand so far outside the knob's travel. */
const END_PLACE = 0.51;

const wrap = (value: number) => value - Math.floor(value);

/** A dotted track between two red ends, with a knob that goes round and round. */
export class DashedSlider extends AnimatedObject3D {
  /** The knob's place on the track, 0 to 1. */
  sliderValue = 0.5;
  readonly sliderSize: number;
  private readonly ends: AnimatedQuadScaleX[];
  private readonly knob: Dot2[];
  private readonly sliderEdgeBuffer: number;
  private arePlaced = false;

  constructor({
    renderRegion,
    sliderEdgeBuffer = 0,
    ...options
  }: WidgetOptions & { renderRegion: InteractiveRenderRegion; sliderEdgeBuffer?: number }) {
    super({ timeRemapDuration: 0.25, timeRemapEase: eases.QUINT_OUT, ...options });
    this.sliderEdgeBuffer = sliderEdgeBuffer;
    const trackWidth = TRACK * renderRegion.width;
    this.sliderSize = Math.min(trackWidth, MAX_TRAVEL);
    const dashes = new DecalIcon({
      geometryParams: {
        width: trackWidth,
        height: 2,
        barsTotal: DASHES,
        barThickness: 0.5,
        shape: 'bars',
      },
      materialParams: { renderRegion, color: 0xcccccc },
    });
    dashes.position.z = -10;
    this.ends = [-1, 1].map(
      () => new AnimatedQuadScaleX({ width: END_LENGTH, height: 2, color: 0xff0000, opacity: 1 }),
    );
    const ground = new Dot2({ renderRegion, radius: 13, color: 0x000000 });
    const dot = new Dot2({ renderRegion, radius: 15, radius2: 14, radius3: 8, color: KNOB });
    dot.position.z = 1;
    this.knob = [ground, dot];
    this.add(dashes, ...this.ends, ...this.knob);
    this.placeKnob();
  }

  /** Puts the knob there. */
  setX(value: number): void {
    this.sliderValue = value;
    this.placeKnob();
  }

  /** Moves the knob on; past one end it comes in at the other. */
  moveX(delta: number): void {
    this.setX(wrap(this.sliderValue + delta));
  }

  /** Puts the red ends to their places, once. */
  setWidth(_width?: number): void {
    if (this.arePlaced) return;
    this.arePlaced = true;
    const distance = END_PLACE * this.sliderSize + END_LENGTH / 2 + this.sliderEdgeBuffer;
    this.ends.forEach((end, i) => {
      end.position.x = i ? distance : -distance;
    });
    this._changed = true;
  }

  private placeKnob(): void {
    for (const { position } of this.knob) position.x = (this.sliderValue - 0.5) * this.sliderSize;
    this._changed = true;
  }
}
