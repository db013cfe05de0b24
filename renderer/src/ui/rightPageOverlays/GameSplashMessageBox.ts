/*
 * Puts a splash message into a square frame with a second, upright divider, at the right of the
 * region or in its middle. The base class supplies the texts, the tap and the waiting time; this
 * class adds its meshes and, on each resize, lays the texts out again around the box's middle.
 */
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { RoundedRectangleLine } from '../meshes/RoundedRectangleLine';
import { GameSplashMessage, type SplashMessage } from './GameSplashMessage';

/**
 * The centering is left out for callers, because the constructor always turns it on.
 */
export interface BoxedMessage extends Omit<SplashMessage, 'isCentered'> {
  /** In the middle of the region, and not at its right edge. */
  isInMiddle?: boolean;
  /** From the box's middle to the title's left edge. */
  titleOffset: number;
}

/** Of the region's height. */
const BOX_SHARE = 0.8;
const MARGIN_RIGHT = 50;

/** A message inside a frame. */
export class GameSplashMessageBox extends GameSplashMessage {
  private readonly frame: RoundedRectangleLine;
  private readonly secondDivider: AnimatedQuad;
  private readonly box: BoxedMessage;

  constructor(options: ViewOptions, box: BoxedMessage) {
    super(options, { ...box, isCentered: true });
    // Can be set only after super(), so onResize, which reads it, must not run before the
    // constructor has finished.
    this.box = box;
    this.frame = new RoundedRectangleLine({
      renderRegion: options.renderRegion,
      radius: 10,
      thickness: 10,
      cornerifyInner: 0.57,
      cornerifyOuter: 0.8,
      color: colors.white,
      scaleIn: false,
      uOffset: -0.007,
      timeRemapDelay: 0.1,
      timeRemapDuration: 0.5,
    });
    this.secondDivider = new AnimatedQuad({
      width: 1,
      height: 60,
      color: colors.white,
      opacity: 1,
      animationMode: 'scaleY',
      timeRemapDelay: 0.65,
      timeRemapDuration: 0.25,
    });
    this.add(this.frame, this.secondDivider);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // Still needed for the button that fills the region; the text positions it sets are replaced
    // below.
    super.onResize(x, y, width, height);
    const size = BOX_SHARE * height;
    const { isInMiddle, titleOffset } = this.box;
    // With a region of 1000 by 414 the box is 331.2 wide, so its middle is at 784.4, or at 500
    // when it stands in the middle.
    const middle = isInMiddle ? width / 2 : width - MARGIN_RIGHT - size / 2;
    const scale = this.layOut(middle, titleOffset, 0.65, height);
    // layOut moves the subtitle but does not scale it, so the scale it returns is applied here. At
    // a height of 828 it is 2, and the upright divider grows from 60 to 120.
    this.subtitle.scale.set(scale, scale, 1);
    this.frame.setSize(size, size);
    this.frame.position.set(middle, height / 2, 0);
    this.secondDivider.setHeight(60 * scale);
    this.secondDivider.position.set(middle, height / 4, 0);
  }
}
