import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { makePascalCase } from '../../../util/text-case';
import { type SideBarSlotButtonOptions, SlotButton } from '../common/SlotButton';

type Style = Pick<
  SideBarSlotButtonOptions,
  | 'colorText'
  | 'colorText2'
  | 'colorBg'
  | 'colorBg2'
  | 'colorOutline'
  | 'opacityBg'
  | 'timeRemapDelay'
  | 'timeRemapDuration'
>;

export type SlotButtonRow = [text: string, onSelect: () => void, style?: Style];

interface ColumnOptions {
  controller: ViewsAndUI;
  /** The menu or page that the buttons are added to. */
  target: { add(item: SlotButton): unknown; buttons?: object };
  margin: { x: number };
  /** Between neighbours. */
  spacing?: number;
  marginTop?: number;
  marginBottom?: number;
}

const BUTTON_HEIGHT = 40;
const DEFAULT_SPACING = 16;

/** How every large button of a menu stands in its row. */
export const rowOptions = (text: string, marginTop: number, marginBottom: number) => ({
  text,
  paddingX: 30,
  paddingY: 15,
  height: BUTTON_HEIGHT + marginTop + marginBottom,
  marginTop,
  marginBottom,
});

/** Adds a column of buttons, each of which can be had by its text: "UPGRADE CAR" is `buttons.buttonUpgradeCar`. */
export function sideBarSlotButtons(
  options: ColumnOptions,
  rows: SlotButtonRow[],
): Record<string, SlotButton> {
  const { controller, target, margin, marginTop = 5, marginBottom = margin.x } = options;
  const buttons: Record<string, SlotButton> = {};
  const gap = (options.spacing || DEFAULT_SPACING) / 2;
  rows.forEach(([text, onSelect, style], i) => {
    const above = i === 0 ? marginTop : gap;
    const below = i === rows.length - 1 ? marginBottom : gap;
    const button = new SlotButton({ controller, ...rowOptions(text, above, below), ...style });
    button.onSelect = onSelect;
    button.name = `button${makePascalCase(text)}`;
    target.add(button);
    buttons[button.name] = button;
  });
  Object.assign(target.buttons ?? {}, buttons);
  return buttons;
}
