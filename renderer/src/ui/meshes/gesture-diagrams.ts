/*
 * Builds the animated diagrams that show a gesture: press, turn or zoom. Each is an animated
 * object whose parts take their own share of its animation value from 0 to 1, so that arrows, arcs
 * and icons come in order. The turning and zooming ones extend a spread of arrows and fix how many
 * there are and where they point.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { MagnifyingGlassIcon } from '../icons/MagnifyingGlassIcon';
import { ClickIcon, TapIcon } from '../icons/pointing-icons';
import { AnimatedObject3D } from './AnimatedObject3D';
import { ArrowArc } from './ArrowArc';
import { ArrowSpread, type ArrowSpreadOptions } from './ArrowLong';
import type { PixelShapeOptions } from './pixel-shape';

type DiagramOptions = WidgetOptions & PixelShapeOptions & { color?: Color | number };

/** Icons come last, when the arrows stand. */
const LAST = { timeRemapDelay: 0.7, timeRemapDuration: 0.3 };

/**
 * The renderRegion in the options is not handed to the icon here, while Tap does hand it on;
 * createPress can therefore give both the same options.
 */
export class Click extends AnimatedObject3D {
  readonly clickIcon: ClickIcon;

  constructor(options: DiagramOptions = {}) {
    super(options);
    // With ?? a colour of 0, which is black, is kept; only a missing one becomes white.
    this.clickIcon = new ClickIcon({ ...LAST, color: options.color ?? 0xffffff });
    this.add(this.clickIcon);
  }
}

export class Tap extends AnimatedObject3D {
  readonly tapIcon: TapIcon;

  constructor(options: DiagramOptions = {}) {
    super(options);
    const { renderRegion, color = 0xffffff } = options;
    this.tapIcon = new TapIcon({ ...LAST, renderRegion, color });
    this.add(this.tapIcon);
  }
}

/** "Press it", as it is done on this device. */
export const createPress = (isTouch: boolean, options: DiagramOptions) =>
  isTouch ? new Tap(options) : new Click(options);

/** Radians that the arcs whirl through before they stand. */
const WHIRL = -50;

/** "Turn it": arrows all round, and two that run in a circle. */
export class Rotate extends ArrowSpread {
  /**
   * The two arcs stand half a turn apart. The offset is kept on the arc because animationUpdate
   * writes the angle anew each time.
   */
  readonly arrowArcs: (ArrowArc & { angleOffset: number })[];

  constructor(options: ArrowSpreadOptions & PixelShapeOptions = {}) {
    super(options);
    const { renderRegion } = options;
    // Delay and duration add up to 0.9 for the first arc and to 1 for the second, so both are
    // finished when the diagram is.
    this.arrowArcs = [
      { angleOffset: 0, timeRemapDelay: 0.75 },
      { angleOffset: Math.PI, timeRemapDelay: 0.85 },
    ].map(({ angleOffset, timeRemapDelay }) =>
      Object.assign(new ArrowArc({ renderRegion, timeRemapDelay, timeRemapDuration: 0.15 }), { angleOffset }),
    );
    this.add(...this.arrowArcs);
  }

  /**
   * The square makes the whirl slow down towards its end: the angle is off by -50 radians at 0,
   * -12.5 at 0.5, -0.5 at 0.9 and nothing at 1. The angles are set before the base class updates,
   * so that it works with those of this step.
   */
  override animationUpdate(): void {
    const missing = (1 - this.animationValue.value) ** 2;
    for (const arc of this.arrowArcs) arc.angle = WHIRL * missing + arc.angleOffset;
    super.animationUpdate();
  }
}

/**
 * The arcs alone. The count stands after the spread, so it wins over one in the options.
 */
export class RotateNoArrows extends Rotate {
  constructor(options: ArrowSpreadOptions & PixelShapeOptions = {}) {
    super({ ...options, arrowsTotal: 0 });
  }
}

export class RotateX extends Rotate {
  constructor(options: ArrowSpreadOptions & PixelShapeOptions = {}) {
    super({ ...options, arrowsTotal: 2, arrowsAngle: 0 });
  }
}

/** "Closer, further away": arrows up and down, and a magnifying glass. */
export class Zoom extends ArrowSpread {
  readonly magnifyingGlassIcon: MagnifyingGlassIcon;

  constructor(options: ArrowSpreadOptions & PixelShapeOptions = {}) {
    // An angle of a quarter turn sets the two arrows upright, where RotateX has them at 0. Both
    // numbers override the caller's.
    super({ ...options, arrowsTotal: 2, arrowsAngle: Math.PI / 2 });
    this.magnifyingGlassIcon = new MagnifyingGlassIcon({
      ...LAST,
      renderRegion: options.renderRegion,
      radius: 6,
      thickness: 1.5,
      handleLength: 9,
      angle: Math.PI / 4,
      color: options.color ?? 0xffffff,
    });
    this.magnifyingGlassIcon.position.set(-1.5, -1.5, 0);
    this.add(this.magnifyingGlassIcon);
  }
}
