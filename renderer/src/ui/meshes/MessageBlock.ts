/*
 * Shows messages on a block that rolls about its x axis, with two faces taking turns as the
 * visible side. showMessage fills the face that comes next and turns the block by 90 degrees; hide
 * makes that face invisible before it turns, so that the old message rolls away and nothing
 * follows. Both finish a turn still under way before they read any state. The tween, the end of a
 * turn and onResize meet in updateRotation, which derives sideState from the angle and places both
 * faces by it.
 */
import { BOTH_SIDES, InterfaceObject3D, makeMaterial } from '@talvino/engine';
import { Color, MeshBasicMaterial } from 'three';
import { tweenerRaf } from '../../util/tween-clocks';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { eases } from '../controllers/eases';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { createHitArea } from './createHitArea';
import { Quad } from './Quad';
import { Text } from './Text';

type Callback = () => void;
const nothing = () => {};

/** What the block shows of a message. */
export interface MessageEntry {
  colorBg: Color;
  colorText: Color;
  messageData: { message: string };
}

const QUARTER = Math.PI / 2;
const TURN_DURATION = 0.5;
/**
 * A fifth of the screen's height, within limits: 200 gives 40, 100 is raised to 35 and 600 is cut
 * to 50.
 */
const HEIGHT = { share: 0.2, min: 35, max: 50 };
/** Between a long message and the edges. */
const MARGIN = 20;
const DARKEN = { saturation: 0.15, lightness: -0.2 };

/** Where each of the two faces stands after so many quarter turns. */
const ORIENTATIONS = [
  [1, 1],
  [-1, 1],
  [-1, -1],
  [1, -1],
] as const;

class Face extends InterfaceObject3D {
  readonly bg: Quad<MeshBasicMaterial>;
  readonly textMesh: Text;
  readonly colorOriginal = new Color();
  readonly colorDark = new Color();
  readonly standardRotation: number;

  constructor(
    readonly index: number,
    color: number,
  ) {
    super();
    this.standardRotation = index * QUARTER;
    this.bg = new Quad(makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: new Color(color) }));
    this.textMesh = new Text({ text: 'TEST', size: 12, color: new Color(0x000000) });
    this.textMesh.position.z = 1;
    this.add(this.bg, this.textMesh);
    this.setColor(new Color(color));
    this.visible = false;
  }

  /**
   * Copies the colour, so the caller's object is not held on to. The material itself changes at
   * the next shade.
   */
  setColor(color: Color): void {
    this.colorOriginal.copy(color);
    this.colorDark.copy(color).offsetHSL(0, DARKEN.saturation, DARKEN.lightness);
  }

  setSize(width: number, height: number): void {
    this.bg.scale.set(width, height, 1);
    this.textMesh.setWidth(width - 2 * MARGIN);
  }

  /** Seen edge-on, a face is dark. */
  shade(blockRotation: number): void {
    // Is 1 when the two angles add up to 0, 0.5 at 45 degrees and 0 at 90. The doubled angle
    // repeats after half a turn, so a face flipped by 180 degrees is lit the same.
    const lit = 0.5 * Math.cos(2 * (blockRotation + this.rotation.x)) + 0.5;
    this.bg.material.color.lerpColors(this.colorDark, this.colorOriginal, lit);
  }
}

/** A band that turns by a quarter for each message, so that it rolls in on the face below. */
export class MessageBlock extends AnimatedObject3D implements ButtonOwner {
  readonly messageBlockFaces: readonly [Face, Face];
  readonly hitArea: HitArea;
  sideState = 0;
  heightHalf = 0;
  showing = false;
  /** Whole quarter turns made so far: the angle itself would drift. */
  private turns = 0;
  /** Ends the turn under way at once, so that two never pull at the block. */
  private endTurn: Callback = nothing;

  constructor(options: WidgetOptions = {}) {
    super(options);
    this.rotation.order = 'YXZ';
    this.messageBlockFaces = [new Face(0, 0xff0000), new Face(1, 0x00ff00)];
    this.messageBlockFaces[1].rotation.x = -QUARTER;
    this.hitArea = createHitArea(this);
    this.add(...this.messageBlockFaces, this.hitArea);
    this.visible = false;
  }

  onOver(): void {}

  onOut(): void {}

  onPress(): void {}

  onSelect(): void {
    console.log('NOTIFICATION SELECT');
  }

  override readonly onEnterFrame = (): void => {};

  readonly onResize = (_x: number, _y: number, width: number, height: number): void => {
    const ownHeight = Math.min(HEIGHT.max, Math.max(HEIGHT.min, HEIGHT.share * height));
    this.heightHalf = ownHeight / 2;
    this.position.set(width / 2, this.heightHalf, 0);
    for (const face of this.messageBlockFaces) face.setSize(width, ownHeight);
    this.hitArea.scale.set(width, ownHeight, 1);
    this.updateRotation();
  };

  getSideState(): number {
    // The small addend keeps an angle that rounding left just under a whole quarter from falling
    // back a side: 2.9999999 still counts as 3.
    const quarters = Math.floor(this.rotation.x / QUARTER + 1e-6);
    // A remainder takes the sign of the number divided, so 4 is added to stay within 0 to 3: -1
    // becomes 3.
    return ((quarters % 4) + 4) % 4;
  }

  getStateOrientation(face: number): number {
    return ORIENTATIONS[this.sideState]![face]!;
  }

  getNextMessageBlockFace(): Face {
    return this.messageBlockFaces[(this.sideState + 1) % 2]!;
  }

  updateRotation(): void {
    this.sideState = this.getSideState();
    const [first, second] = this.messageBlockFaces;
    first.position.z = this.heightHalf * this.getStateOrientation(0);
    second.position.y = this.heightHalf * this.getStateOrientation(1);
    for (const face of this.messageBlockFaces) {
      face.rotation.x = this.getStateOrientation(face.index) * QUARTER - QUARTER - face.standardRotation;
      face.shade(this.rotation.x);
    }
    // Cancels the block's turn about x, so that the hit area stays flat while the faces roll.
    this.hitArea.rotation.set(-this.rotation.x, -this.rotation.y, -this.rotation.z);
    this._changed = true;
  }

  showMessage(message: MessageEntry, callback?: Callback): void {
    // Has to come first: ending a hide sets showing to false, and that decides the direction
    // below.
    this.endTurn();
    const direction = this.showing ? 1 : -1;
    this.showing = true;
    this.visible = true;
    this.sideState = this.getSideState();
    const face = this.getNextMessageBlockFace();
    face.setColor(message.colorBg);
    face.textMesh.setText(message.messageData.message.replace(/<[^>]*>/g, ''));
    face.textMesh.color = message.colorText;
    face.visible = true;
    this.turn(direction, callback);
  }

  override hide = (callback?: Callback): void => {
    this.endTurn();
    this.sideState = this.getSideState();
    this.getNextMessageBlockFace().visible = false;
    this.turn(1, () => {
      // Waits for the end of the turn, because the old face is still rolling out of sight until
      // then.
      this.showing = false;
      this.visible = false;
      this._changed = true;
      callback?.();
    });
  };

  private turn(direction: 1 | -1, callback?: Callback): void {
    this.turns += direction;
    const angle = { value: this.rotation.x };
    const end = () => {
      // Needed when a turn is cut short: the tween would otherwise go on writing its angle.
      tweenerRaf.killTweensOf(angle);
      this.endTurn = nothing;
      // Taken from the count and brought into one revolution: after the first message turns is -1,
      // and the angle becomes three quarters, the same pose as minus one.
      this.rotation.x = (((this.turns % 4) + 4) % 4) * QUARTER;
      this.updateRotation();
      callback?.();
    };
    this.endTurn = end;
    tweenerRaf.to(angle, TURN_DURATION, {
      value: this.rotation.x + direction * QUARTER,
      ease: eases.QUINT_IN_OUT,
      onUpdate: () => {
        this.rotation.x = angle.value;
        this.updateRotation();
      },
      onComplete: end,
    });
  }
}
