/*
 * Lays out a dealer's row: three text labels, a separate phone number and up to three signs for
 * what matches the user's car. setLabels hands the texts out and decides which signs are visible;
 * arrange then gives places to the visible ones only. The phone and signs are not among the base
 * class's labels, so fading, depth and pixel size are handled here too.
 */
import { colors } from '../../ui/colors';
import { LABEL_DEPTH } from '../common/BasicContent';
import { keepPixelSize } from '../common/keepPixelSize';
import { between, insideRow, RowContent } from '../common/RowContent';
import type { CellLabels, CellRecord } from '../types';
import { PhoneNumber } from './PhoneNumber';

const LABEL = { align: 'left', pivot: { x: 0, y: 0 }, weight: 'regular', letterSpacing: 0 } as const;
/** Name, address and telephone number. */
const LINES = [0.25, 0.125, 0, -0.125];
/** What the dealer has like the user's car, from right to left, by its place in a row's labels. */
const MATCHES = [
  { label: 5, sprite: 'locator-color.png' },
  { label: 4, sprite: 'locator-body.png' },
  { label: 6, sprite: 'wheel_icon.png' },
];
/** Of the signs, in the cell. */
const FIRST = { x: 0.1, y: 0.2 };
const SPACING = 0.15;

export class Content extends RowContent {
  readonly phone: PhoneNumber;
  private readonly signs;

  constructor(cell: CellRecord) {
    const { controller } = cell;
    const size = controller.mobile ? 11 : 13;
    const address = { ...LABEL, size, color: colors.red.hex, wrap: 0.9 };
    super([
      { ...address, color: colors.darkGray.hex },
      { ...address, ...between(0.2, 0.35) },
      { ...address, ...between(0.25, 0.4) },
    ]);
    const color = colors.darkGray;
    this.phone = new PhoneNumber(cell, { ...LABEL, fontSize: size, color, text: '', ...between(0.3, 0.45) });
    // Made in the order of MATCHES, because setLabels finds each sign by the same index.
    this.signs = MATCHES.map(({ sprite }) => controller.createSprite(sprite, { interactive: false }));
    for (const child of [this.phone, ...this.signs]) child.position.z = LABEL_DEPTH;
    this.add(this.phone, ...this.signs);
  }

  override setLabels(texts: CellLabels = []): void {
    // Entry 3 goes to the phone, which is an object of its own; entries 4 to 6 only switch signs.
    this.phone.text = String(texts[3] || '');
    MATCHES.forEach(({ label }, i) => {
      this.signs[i]!.visible = Boolean(texts[label]);
    });
    super.setLabels(texts);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    // The base class asks before this one has got its fields.
    for (const sign of this.signs ?? []) sign.opacity = value;
    // The number can be used only once the row is more than half faded in and really visible.
    this.phone?.setEnabled(value > 0.5 && this.actuallyVisible);
  }

  protected override arrange(width: number, height: number): void {
    const indent = Math.floor(0.75 * height) / width;
    keepPixelSize(this.phone, width, height);
    // The phone comes last and so takes the fourth entry of LINES, below the three labels.
    [...this.labels, this.phone].forEach(({ position }, i) => {
      position.x = insideRow(-0.65 + indent);
      position.y = LINES[i]!;
    });
    // Filtering before counting closes the gaps. With an indent of 0.1875, colour and wheel
    // without body stand at 0.2875 and 0.1375, side by side.
    this.signs
      .filter(({ visible }) => visible)
      .forEach((sign, i) => {
        keepPixelSize(sign, width, height);
        sign.position.x = FIRST.x + indent - SPACING * i;
        sign.position.y = FIRST.y;
      });
  }
}
