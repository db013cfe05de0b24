/*
 * Builds a sign from quarter arcs and an exclamation mark in front of them. The arcs and the mark
 * are small widgets of their own, which `NoConnectionIcon` times within its one second of coming
 * in: the arcs in the first half, the mark in the second. The heights of both follow from one
 * radius, and blocking the buttons is left to `Blocker`.
 */
import { timingMakerOverlappedStagger } from '@talvino/tweener';
import type { Color } from 'three';
import { colors } from '../../colors';
import { eases } from '../../controllers/eases';
import { type WidgetOptions, withDefaults } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedQuad } from '../AnimatedQuad';
import { Dot2 } from '../Dot2';
import type { PixelShapeOptions } from '../pixel-shape';
import { Ring } from '../Ring';
import { Blocker, type BlockerOptions } from './Blocker';

interface ConnectionIconOptions extends WidgetOptions, PixelShapeOptions {
  radius?: number;
  bands?: number;
  color?: Color | number;
}

const COMING = { animationDurationIn: 1.5, animationDurationOut: 0.5 };
const OVERLAP = 0.3;

/** The waves of a signal. */
export class ConnectionIcon extends AnimatedObject3D {
  constructor(options: ConnectionIconOptions) {
    super(withDefaults(options, COMING));
    const { renderRegion, radius = 30, bands = 4, color = colors.whiter } = options;
    // The gap is half of an even share of the radius, and the bands split the rest. With radius 30
    // and 4 bands the gap is 3.75 and the width 4.6875; four widths and three gaps make 30 again,
    // so the outermost band ends at the radius.
    const gap = radius / (2 * bands);
    const width = (radius - gap * (bands - 1)) / bands;
    const { duration, delays } = timingMakerOverlappedStagger(bands, OVERLAP);
    for (const [i, delay] of delays.entries()) {
      // The innermost band starts at 0, so it is a wedge without a hole.
      const start = i * (width + gap);
      const band = new Ring({
        renderRegion,
        radius: start + width,
        radius2: start,
        maxOpen: 0.25,
        angle: -Math.PI / 4,
        color,
        timeRemapDelay: delay,
        timeRemapDuration: duration,
      });
      band.position.z = 2;
      this.add(band);
    }
    this.visible = false;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.visible = this.animationValue.value > 0;
  }
}

interface ExclamationMarkOptions extends WidgetOptions, PixelShapeOptions {
  height?: number;
  thickness?: number;
  color?: Color | number;
}

/** Stands on its origin. */
export class ExclamationMark extends AnimatedObject3D {
  constructor(options: ExclamationMarkOptions) {
    super(withDefaults(options, COMING));
    const { renderRegion, height = 30, thickness = 5, color = colors.whiter } = options;
    const dot = new Dot2({
      renderRegion,
      radius: thickness / 2,
      color,
      timeRemapDuration: 0.4,
      timeRemapEase: eases.QUART_OUT,
    });
    dot.position.y = -thickness / 2;
    // Dot, gap and bar add up to the height: 5 + 2.5 + 22.5 = 30 by default. The height must be
    // more than one and a half times the thickness, or nothing is left for the bar.
    const bar = new AnimatedQuad({
      width: thickness,
      height: height - 1.5 * thickness,
      color,
      opacity: 1,
      alignY: 1,
      animationMode: 'scaleY',
      timeRemapDelay: 0.2,
      timeRemapDuration: 0.8,
      timeRemapEase: eases.QUART_OUT,
    });
    bar.position.y = -1.5 * thickness;
    this.add(dot, bar);
  }
}

/** Waits for the connection to come back. */
export class NoConnectionIcon extends Blocker {
  constructor(options: BlockerOptions & { bands?: number }) {
    super(withDefaults(options, { animationDurationIn: 1, animationDurationOut: 0.5 }), 'NoConnectionIcon');
    const { renderRegion, radius = 30, bands = 4 } = options;
    const mark = new ExclamationMark({
      renderRegion,
      height: 0.6 * radius,
      thickness: 3,
      color: 0xff0000,
      timeRemapDelay: 0.5,
      timeRemapDuration: 0.5,
    });
    // Depth 10 puts the mark in front of the bands, which lie at depth 2.
    mark.position.set(0, -0.23 * radius, 10);
    this.add(new ConnectionIcon({ renderRegion, radius, bands, timeRemapDuration: 0.5 }), mark);
  }

  /** The app can be used without a connection, too, when it has started without one. */
  protected override get waits(): boolean {
    return false;
  }
}
