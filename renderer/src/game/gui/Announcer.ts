/*
 * Shows one shape out of a set and drives its colour and opacity from a single animated value. A
 * subclass calls `present`, which picks the shape and runs the value up and down again; updates
 * above 0 repaint it, and 0 hides it.
 */
import { Color } from 'three';
import { eases } from '../../ui/controllers/eases';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { smoothly } from '../../util/smoothly';
import { tweenerGameRaf } from '../../util/tween-clocks';
import { alike, type InstrumentOptions } from './layers';
import { SingleShape } from './SingleShape';

interface AnnouncerSettings {
  /** Of each piece. */
  shapes: Record<string, string>;
  pivot: [number, number];
  /** Seconds. */
  durationIn: number;
  durationOut: number;
}

const WHITE = new Color(1, 1, 1);

/** Flashes one word or number at a time: it appears, takes on its colour, and fades. */
export class Announcer extends SingleShape {
  readonly announcementValue: GsapValue;
  /** Of whatever shows. */
  private readonly color: Color;
  private target = WHITE;

  constructor(options: InstrumentOptions, { shapes, pivot, durationIn, durationOut }: AnnouncerSettings) {
    // A copy, because `paint` overwrites it while `WHITE` must stay white as the start of the
    // blend.
    const color = WHITE.clone();
    super({ ...options, layers: alike(shapes, { color, pivot, renderDepth: 3 }) });
    this.color = color;
    this.announcementValue = new GsapValue({
      durationIn,
      durationOut,
      tweener: tweenerGameRaf,
      onUpdate: (value) => {
        if (value === 0) this.showOnly();
        else this.paint(value);
      },
    });
  }

  /** Cuts short what is being announced. */
  protected present(piece?: string, color = WHITE): void {
    if (!piece) throw new Error('No such thing to announce.');
    this.target = color;
    this.showOnly(piece);
    // The value may be midway when one message replaces another; the new shape takes over from
    // there.
    this.paint(this.announcementValue.value);
    this.announcementValue.show(() => this.announcementValue.hide(smoothly));
  }

  reset(): void {
    this.showOnly();
    this.announcementValue.setValue(0);
  }

  /**
   * At a value of 0.5 the colour is half blended, but the quartic curve already gives 0.9375, so
   * just 0.0625 of the opacity is lost.
   */
  private paint(value: number): void {
    this.color.lerpColors(WHITE, this.target, value);
    this.fade(1 - eases.QUART_OUT(value));
  }
}
