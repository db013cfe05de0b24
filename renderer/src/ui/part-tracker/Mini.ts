/*
 * Shows the number of customized spots and the number of all spots on either side of a divider,
 * above a dashed line between two dots. Two values shape it: the view's own value unfolds it, and
 * `rollValue` stretches it under the pointer. Both lead to `animationUpdate`, which works out the
 * positions afresh from them, so the order of their changes does not matter. The counts are read
 * once, in the constructor.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial, type ShaderMaterial } from 'three';
import { eases } from '../controllers/eases';
import { GsapValue } from '../controllers/GsapValue';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { createHitArea } from '../meshes/createHitArea';
import { Dot2 } from '../meshes/Dot2';
import { MaskedLabel } from '../meshes/MaskedLabel';
import { Quad } from '../meshes/Quad';
import { BasicDashMaterial } from '../shaders/sprite-materials';
import type { TrackerView } from './CustomPartTracker';
import { findPartSpots } from './customized-spots';

const WHITE = 0xffffff;
const WIDTH = 40;
const HEIGHT = 24;
const MIDDLE = WIDTH / 2;
const NUMBER_SPACING = 4;
const TEXT_ADJUST_Y = -3;
const DASH_SIZE = 4;
const ROLL_OVER_STRETCH = 10;
/** Room between the line's ends and the dots. */
const LINE_MARGIN = 4;
/**
 * Around the middle at 20 this reaches from -5 to 45, so 5 units past the dots at 0 and 40.
 */
const TOUCH_SIZE = 50;

const OWN = {
  animationDurationIn: 0.5,
  animationDurationOut: 0.5,
  easeIn: eases.QUART_OUT,
  easeOut: eases.QUART_IN_OUT,
};

/**
 * The pivot is the edge next to the divider, so a number with more digits grows away from it.
 */
const label = (text: string, size: number, align: 'left' | 'right') =>
  new MaskedLabel({
    text,
    size,
    align,
    weight: 'bold',
    color: WHITE,
    pivot: { x: align === 'right' ? 1 : 0, y: 0 },
  });

/** How many places of the car are the user's own, out of how many: two numbers over a dashed line. */
export class Mini extends AnimatedObject3D {
  /** Shows the other view. */
  onSelect: () => void = () => {};
  readonly hitArea = createHitArea(this, TOUCH_SIZE);
  private readonly partsCustomizedLabel: MaskedLabel;
  private readonly partsTotalLabel: MaskedLabel;
  private readonly numberDivider = new Quad(makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: WHITE }));
  private readonly dot1: Dot2;
  private readonly dot2: Dot2;
  private readonly dashedLine = new Quad(
    new BasicDashMaterial({ ...BOTH_SIDES, transparent: true, dashSize: 6, dashBalance: 0.75 }),
  );
  private readonly rollValue: GsapValue;
  private readonly interactiveHitTester: InteractiveRegionButtonHitTester2;

  constructor({ controller, renderRegion, maskValue }: TrackerView) {
    super({ controller, maskValue }, OWN);
    const spots = findPartSpots(controller);
    const customized = spots.filter(({ isCustomized }) => isCustomized);
    this.partsCustomizedLabel = label(String(customized.length), 16, 'right');
    this.partsTotalLabel = label(String(spots.length), 8, 'left');
    const dot = () => new Dot2({ renderRegion, color: WHITE, radius: 2, radius2: 1 });
    this.dot1 = dot();
    this.dot2 = dot();
    // The dots are shown once and for all here; afterwards their opacity follows the view's value.
    this.dot1.show();
    this.dot2.show();
    this.rollValue = new GsapValue({
      durationIn: OWN.animationDurationIn,
      durationOut: OWN.animationDurationOut,
      easeIn: OWN.easeIn,
      easeOut: OWN.easeOut,
      onUpdate: () => this.animationUpdate(),
    });
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(renderRegion, controller.gui2d.camera);
    this.hitArea.position.x = MIDDLE;
    this.interactiveHitTester.add(this.hitArea);
    for (const child of [
      this.hitArea,
      this.partsCustomizedLabel,
      this.partsTotalLabel,
      this.numberDivider,
      this.dot1,
      this.dot2,
      this.dashedLine,
    ])
      this.add(child);
    this.dot1.position.y = HEIGHT / 2;
    this.dot2.position.y = HEIGHT / 2;
    this.dashedLine.position.y = HEIGHT / 2;
    this.partsCustomizedLabel.position.y = -HEIGHT / 2 + TEXT_ADJUST_Y;
    this.partsTotalLabel.position.y = -HEIGHT / 2 + TEXT_ADJUST_Y + 1;
    // Mask sizes first, then the first real pose: the update that the base constructor asked for
    // returned before it moved anything.
    this.onResize();
    this.animationUpdate();
  }

  /**
   * The base method is not called, so this one sets `_changed` and places the children itself.
   */
  override animationUpdate(): void {
    this._changed = true;
    // The base class asks for an update before there is anything to move.
    if (!this.dot2) return;
    const { value } = this.animationValue;
    this.visible = value > 0;
    // Stands before the early return, so that the tester is also switched off at 0.
    this.interactiveHitTester.setState(value > 0.5);
    if (!this.visible) return;
    const stretch = ROLL_OVER_STRETCH * this.rollValue.value;
    const middle = MIDDLE * value + stretch / 2;
    for (const dot of [this.dot1, this.dot2]) dot.uniforms.opacity!.value = value;
    this.dot2.position.x = WIDTH * value + stretch;

    // At rest, with value 1 and no stretch, the line is 36 long around 20, from 2 to 38 between
    // the dots at 0 and 40. Rolled over it is 46 long around 25, from 2 to 48, with the second dot
    // at 50.
    const length = (WIDTH - LINE_MARGIN) * value + stretch;
    this.dashedLine.position.x = middle;
    this.dashedLine.scale.x = length;
    // The dash size is a share of the line: 4 / 36 = 0.111 at rest and 4 / 46 = 0.087 when
    // stretched, so the dashes keep their length. The value is above 0 here, which keeps the
    // divisor above 0 too.
    (this.dashedLine.material as ShaderMaterial).uniforms.dashSize!.value = DASH_SIZE / length;
    // The divider grows out of the dashed line, its end there staying at 12: at 0.5 it is 12 tall
    // around 6, at 1 it is 24 tall around 0.
    this.numberDivider.position.set(middle, (HEIGHT / 2) * (1 - value), 0);
    this.numberDivider.scale.y = HEIGHT * value;

    const { partsCustomizedLabel: customized, partsTotalLabel: total } = this;
    // The mask is twice as wide as the text, so half a scroll is one text width, as far as the
    // text itself slides out from the divider.
    customized.setMaskScroll(-0.5 * value);
    customized.position.x = MIDDLE - NUMBER_SPACING + customized.width * (1 - value) + stretch / 2;
    total.setMaskScroll(0.5 * value);
    total.position.x = MIDDLE + NUMBER_SPACING - total.width * (1 - value) + stretch / 2;
  }

  onResize(): void {
    // In the letters' own units, and half of the mask is its gap.
    for (const text of [this.partsCustomizedLabel, this.partsTotalLabel])
      text.setMaskSize((2 * text.width) / text.mesh.scale.x);
  }

  onOver(): void {
    this.rollValue.animateIn();
  }

  onPress(): void {
    this.rollValue.animateIn();
  }

  onOut(): void {
    this.rollValue.animateOut();
  }
}
