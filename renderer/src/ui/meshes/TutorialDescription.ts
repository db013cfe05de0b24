import type { VisibilitySettings } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { Arrow2 } from './Arrow';
import { MaskedLabel } from './MaskedLabel';
import type { TextOptions } from './Text';

type Side = keyof typeof SIDES;

export interface TutorialDescriptionOptions extends TextOptions {
  wrapWidth?: number;
  /** Where the arrow stands beside the text. */
  side?: Side;
  /** Where along the text: 0 at its beginning, 1 at its end. */
  sideWeight?: number;
  arrowSize?: number;
}

/** The arrow's angle, and on which side of the origin the text stands. */
const SIDES = {
  left: { angle: Math.PI, x: 1, y: 0 },
  right: { angle: 0, x: -1, y: 0 },
  top: { angle: -Math.PI / 2, x: 0, y: 1 },
  bottom: { angle: Math.PI / 2, x: 0, y: -1 },
};

/** Explains what its arrow points at; the arrow's tip is the origin. */
export class TutorialDescription extends AnimatedObject3D {
  readonly arrow: Arrow2;
  readonly label: MaskedLabel;

  constructor(options: TutorialDescriptionOptions = {}, own?: VisibilitySettings) {
    const { side = 'bottom', sideWeight = 0.5, arrowSize = 8, wrapWidth = 140, ...text } = options;
    const place = SIDES[side];
    if (!place) throw new Error('You must specify a valid side.');
    super(options, own);
    this.arrow = new Arrow2({ thickness: 1, alignment: 'right' });
    this.arrow.scale.setScalar(arrowSize);
    this.arrow.rotation.z = place.angle;
    this.label = new MaskedLabel({
      text: 'Create a profile, go to\nyour garage, check out\nthe gallery.',
      size: 15,
      weight: 'ExtraLightItalic',
      pivot: { x: 0, y: 0 },
      width: wrapWidth,
      ...text,
    });
    this.label.setMaskSize(2 * this.label.width + 20);
    this.add(this.arrow, this.label);
    this.placeText(place, sideWeight, arrowSize);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before there is a text.
    this.label?.setMaskScroll(0.51 * this.animationValue.value);
  }

  private placeText({ x, y }: { x: number; y: number }, sideWeight: number, arrowSize: number): void {
    const { min, max } = this.label.textGeometry.boundingBox!;
    const { position } = this.label.mesh;
    const box = {
      left: min.x + position.x,
      top: min.y + position.y,
      width: max.x - min.x,
      height: max.y - min.y,
    };
    /** From the origin to the block's beginning, along one axis. */
    const begin = (direction: number, extent: number) => {
      if (direction > 0) return 2 * arrowSize;
      if (direction < 0) return -2 * arrowSize - extent;
      return -arrowSize - sideWeight * (extent - 2 * arrowSize);
    };
    this.label.position.set(begin(x, box.width) - box.left, begin(y, box.height) - box.top, 0);
  }
}
