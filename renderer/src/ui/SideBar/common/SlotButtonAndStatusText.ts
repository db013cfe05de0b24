/*
 * Lays a slot button and a message label side by side in one side-bar row. The constructor builds
 * both and adds them as children; setWidth then shares out the width and ends in updateLayout,
 * which centres the two vertically from marginTop and subHeight.
 */
import { colors } from '../../colors';
import type { HitArea } from '../../controllers/button-protocol';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { SlotButtonOptions } from '../../meshes/SlotButton';
import type { TitleOptions } from '../meshes/BaseTitle';
import { InstructionLabelSmall } from '../meshes/InstructionLabelSmall';
import { SlotButton } from '../meshes/SlotButton';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface SlotButtonAndStatusTextOptions extends SideBarChildOptions {
  slotButtonParams: SlotButtonOptions;
  textParams?: TitleOptions;
}

const GAP = 12;
const TEXT_MARGIN = 40;
/**
 * Caps the button's third of the row, not its text: a button whose text needs more than this still
 * gets what it needs.
 */
const MAX_WIDTH = 200;

/** Sends a form; what came of it stands beside the button. */
export class SlotButtonAndStatusText extends AnimatedObject3D {
  readonly slotButton: SlotButton;
  readonly label: InstructionLabelSmall;
  readonly hitArea: HitArea;

  constructor({ slotButtonParams, textParams, ...options }: SlotButtonAndStatusTextOptions) {
    super(options);
    this.slotButton = new SlotButton(slotButtonParams);
    // textParams is spread last, so a caller can replace these looks, the pivot as a whole.
    // setWidth counts on the label starting at its left edge.
    this.label = new InstructionLabelSmall({
      color: colors.red,
      align: 'left',
      pivot: { x: 0, y: 0.5 },
      ...textParams,
    });
    this.hitArea = this.slotButton.hitArea;
    this.add(this.slotButton, this.label);
    sideBarChildMixin(this, withDefaults(options, { height: 40, debugColor: 0x007fdf }));
  }

  /** The button takes a third of the width, but never less than its text; the rest is for the message. */
  setWidth(outerWidth: number, innerWidth: number): void {
    const { slotButton, label } = this;
    const margin = (outerWidth - innerWidth) / 2;
    // With an outer width of 300, an inner width of 260 and a text 60 wide, the margin is 20 and
    // the button gets max(100, 74.7) = 100. Its centre lies at 70, the label starts at 140 and is
    // 140 wide, so it ends at 280, where the right margin begins.
    const width = Math.max(
      slotButton.getTextWidth() + TEXT_MARGIN,
      Math.min(MAX_WIDTH, innerWidth / 3 - GAP),
    );
    slotButton.position.x = margin + width / 2;
    slotButton.setWidth(width);
    label.position.x = width + 2 * margin;
    label.setWidth(innerWidth - width - margin);
    this.updateLayout();
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    this.slotButton.position.y = y;
    this.label.position.y = y;
  }
}

export interface SlotButtonAndStatusText extends SideBarChild {}
