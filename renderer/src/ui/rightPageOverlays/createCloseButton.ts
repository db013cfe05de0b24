import { CloseButton } from '../SideBar/meshes/CloseButton';

const HIT_PADDING = 20;
const DEPTH = 10;

/** The cross of pages that stand without the side bar; they place it in a corner. */
export function createCloseButton(size: number, onSelect: () => void): CloseButton {
  const button = new CloseButton({
    size,
    lineThickness: size / 10,
    hitAreaPaddingX: HIT_PADDING,
    hitAreaPaddingY: HIT_PADDING,
    color: 0xffffff,
    timeRemapDelay: 0.75,
    timeRemapDuration: 0.25,
  });
  button.onSelect = onSelect;
  button.position.z = DEPTH;
  return button;
}
