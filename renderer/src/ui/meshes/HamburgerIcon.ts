/*
 * Draws a tab with an icon, a title and a counter on a dot, and acts as the button for its own
 * background. Three values drive it: animationValue for coming and going, rollOverValue for the
 * pointer and notificationValue for the dot. A change of any of them runs animationUpdate, which
 * works out the whole layout again from the current values, so the order in which they change does
 * not matter.
 */
import { BOTH_SIDES, InterfaceMesh, InterfaceObject3D, makeMaterial } from '@talvino/engine';
import { EaseRemapper } from '@talvino/tweener';
import { MeshBasicMaterial } from 'three';
import { rolloverAudio } from '../../audio/rolloverAudio';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { planeGeometry } from '../../util/plane-geometry';
import { smoothly } from '../../util/smoothly';
import type { SpriteData } from '../2d/quad';
import { colors } from '../colors';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { eases } from '../controllers/eases';
import { GsapValue } from '../controllers/GsapValue';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { Dot2 } from './Dot2';
import type { PixelShapeOptions } from './pixel-shape';
import { RollingQuadSprite } from './RollingQuadSprite';
import { Text, type TextOptions } from './Text';

export interface HamburgerIconOptions extends WidgetOptions, PixelShapeOptions {
  controller: ViewsAndUI;
  width?: number;
  height?: number;
  iconParams: { spriteData: SpriteData; alignX?: number; alignY?: number; scale?: number };
  titleParams?: TextOptions & { offsetY?: number };
  notificationParams?: { alignX?: number; alignY?: number; labelParams?: TextOptions & { offsetY?: number } };
  homeY?: number;
  slideY?: number;
}

const TOP_LEFT = { x: 0, y: 0 };
/** That a number may take on its disc. */
const COUNTER_WIDTH = 13;
/**
 * The tab uses the first half of animationValue and the title the second: at 0.5 the tab has
 * arrived and the title is just about to start.
 */
const comeDown = EaseRemapper(0, 0.5, eases.EXPO_OUT);
const comeBeside = EaseRemapper(0.5, 0.5, eases.EXPO_OUT);

/** The tab that leads to the dashboard, with the number of things that are new there. */
export class HamburgerIcon extends InterfaceObject3D implements ButtonOwner {
  readonly icon: RollingQuadSprite;
  readonly bg: HitArea;
  readonly hitArea: HitArea;
  readonly titleLabel: Text;
  readonly notificationDot: Dot2;
  readonly notificationLabel: Text;
  readonly rollOverValue: GsapValue;
  readonly notificationValue: GsapValue;
  readonly width: number;
  readonly height: number;
  readonly homeY: number;
  readonly slideY: number;
  onSelect?: () => void;
  private readonly titleHomeY: number;
  private readonly titleSlideY: number;

  constructor(options: HamburgerIconOptions) {
    super();
    const { controller, renderRegion, width = 45, height = 64, notificationParams = {} } = options;
    if (!controller)
      throw new Error('Provide a reference to the main controller, for sprite sheets to work.');
    // Optional in the type, yet the dot cannot be made without it.
    if (!renderRegion)
      throw new Error('Provide a reference to the main renderRegion, for Dot rendering to work.');
    this.width = width;
    this.height = height;
    this.homeY = options.homeY ?? height / 2;
    this.slideY = options.slideY ?? -height;

    this.bg = new InterfaceMesh(
      planeGeometry(),
      makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: colors.grayLight }),
    );
    this.bg.scale.set(width, height, 1);
    // Links the background to this object as its button, so that onOver, onOut, onPress and
    // onSelect are found from the mesh.
    this.bg.button = this;
    this.hitArea = this.bg;

    const { spriteData, alignX = 0.5, alignY = 0.7, scale = 0.875 } = options.iconParams;
    this.icon = new RollingQuadSprite({ spriteData, outerWidth: width, scale, color: 0x333333 });
    // The alignments are fractions of the tab, with 0.5 as its middle. At the default height of
    // 64, an alignY of 0.7 gives 0.2 * 64 = 12.8 from the centre. The z of 1 puts the icon before
    // the background, and the dot at 2 stands before both.
    this.icon.position.set((alignX - 0.5) * width, (alignY - 0.5) * height, 1);

    const { offsetY = -10, slideY = 30, ...title } = options.titleParams ?? {};
    this.titleLabel = new Text({
      color: 0xffffff,
      size: 12,
      align: 'left',
      pivot: TOP_LEFT,
      weight: 'bold',
      text: controller.mobile ? '' : 'DASHBOARD',
      letterSpacing: 6,
      ...title,
    });
    // The offsets are kept because animationUpdate sets the title's y anew each time; a y set on
    // the label from outside would be lost.
    this.titleHomeY = offsetY;
    this.titleSlideY = slideY;
    this.titleLabel.position.x = width;

    const { alignX: dotX = 0.73, alignY: dotY = 0.63, labelParams = {} } = notificationParams;
    const { offsetY: labelY = -1, ...label } = labelParams;
    this.notificationDot = new Dot2({ renderRegion, radius: 8, color: colors.red });
    this.notificationDot.position.set((dotX - 0.5) * width, (dotY - 0.5) * height, 2);
    this.notificationLabel = new Text({ color: 0xffffff, size: 10, weight: 'bold', text: '39', ...label });
    this.notificationLabel.position.set(0, labelY, 1);
    // As a child of the dot, the label moves along with it.
    this.notificationDot.add(this.notificationLabel);
    this.add(this.bg, this.icon, this.titleLabel, this.notificationDot);

    const onUpdate = () => this.animationUpdate();
    this.rollOverValue = new GsapValue({
      durationIn: 0.5,
      easeIn: 'easeOutSine',
      durationOut: 0.25,
      easeOut: 'easeOutSine',
      onUpdate,
    });
    this.notificationValue = new GsapValue({
      durationIn: 0.5,
      easeIn: 'easeOutSine',
      durationOut: 0.5,
      easeOut: 'easeInSine',
      timeRemapDelay: 0.25,
      timeRemapDuration: 0.75,
      onUpdate,
    });
    animatedMeshVisibilityStateCallbacksMixin2(this, options, {
      animationDurationIn: 0.8,
      easeIn: 'easeOutExpo',
      animationDurationOut: 0.5,
      easeOut: 'easeInExpo',
    });
    // Reads all three values, so it can run only after they have been made.
    this.animationUpdate();
  }

  onOver(): void {
    this.rollOverValue.animateIn();
  }

  onOut(): void {
    this.rollOverValue.animateOut();
  }

  onPress(): void {
    rolloverAudio.play('rollover1', 0.8);
    this.rollOverValue.animateIn();
  }

  readonly setNotificationCounter = (count: number): void => {
    // Zero sends the dot away, any other count brings it on. The label is still set to "0" while
    // the dot leaves.
    this.notificationValue.changeState(count !== 0, smoothly);
    const { notificationLabel: label } = this;
    label.setText(String(count));
    // Measured after setText, since the width depends on the new number. A label 26 wide is scaled
    // to 13 / 26 = 0.5; one narrower than 13 keeps its size, as the scale never exceeds 1.
    label.scale.setScalar(Math.min(1, COUNTER_WIDTH / label.width));
    this._changed = true;
  };

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.icon.rollValue.setValue(this.rollOverValue.value);
    const shown = comeDown(value);
    this.icon.setAnimationValue(shown);
    // With the default sizes the centre goes from 32 - 64 = -32 when hidden to 32 when shown, so
    // the hidden tab spans -64 to 0, just outside the edge.
    this.position.y = this.homeY + (1 - shown) * this.slideY;
    // The smaller value wins: the dot stays away without news, and it never gets ahead of the
    // tab's own animation.
    this.notificationDot.setAnimationValue(Math.min(value, this.notificationValue.value));
    const shownTitle = comeBeside(value);
    this.titleLabel.visible = shownTitle > 0;
    this.titleLabel.opacity = shownTitle;
    // By default the title travels from -10 + 30 = 20 to its home at -10 while it fades in.
    this.titleLabel.position.y = this.titleHomeY + this.titleSlideY * (1 - shownTitle);
    this._changed = true;
  }
}

/**
 * Merges with the class so that the mixin's members, animationValue among them, are typed.
 */
export interface HamburgerIcon extends Widget {}
