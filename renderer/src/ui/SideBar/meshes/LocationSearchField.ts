import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { MagnifyingGlassIcon } from '../../icons/MagnifyingGlassIcon';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import { CompassTargetButton } from '../../meshes/CompassTargetButton';
import { SearchField, type SearchFieldOptions } from './SearchField';

export interface LocationSearchFieldOptions extends Omit<SearchFieldOptions, 'paddingX'> {
  /** A button that finds the user's own place; its owner says what it does. */
  hasCompass?: boolean;
  hasMagnifyingGlassIcon?: boolean;
}

/** From the middle of the text down to the line, in font sizes. */
const LINE_DISTANCE = 1.2;

/** A field on a line, for places and other searches. */
export class LocationSearchField extends SearchField {
  readonly underline = new AnimatedQuad({ height: 1 });
  /** Below the button. */
  readonly underline2?: AnimatedQuad;
  readonly magnifyingGlassIcon?: MagnifyingGlassIcon;
  readonly compassTargetButton?: CompassTargetButton;

  constructor({ hasCompass = true, hasMagnifyingGlassIcon = true, ...options }: LocationSearchFieldOptions) {
    const filled = withDefaults(options, {
      fontSize: 12,
      text: 'Enter a location',
      defaultText: 'Enter a location',
      caretOffsetY: 4,
      color: colors.darkGray,
    });
    super({ ...filled, paddingX: hasMagnifyingGlassIcon ? 20 : 8 });
    const { renderRegion, color, fontSize } = filled;
    const lineY = LINE_DISTANCE * fontSize;
    this.underline.position.y = lineY;
    this.container.add(this.underline);
    if (hasMagnifyingGlassIcon) {
      this.magnifyingGlassIcon = new MagnifyingGlassIcon({ renderRegion, color });
      this.container.add(this.magnifyingGlassIcon);
    }
    if (hasCompass) {
      this.compassTargetButton = new CompassTargetButton({ renderRegion, color: colors.redDark });
      this.underline2 = new AnimatedQuad({ height: 1, opacity: 0.3 });
      this.underline2.position.y = lineY;
      this.container.add(this.compassTargetButton, this.underline2);
    }
  }

  override setWidth(width: number): void {
    const { paddingX, underline, underline2, magnifyingGlassIcon, compassTargetButton } = this;
    const buttonX = (width - paddingX) / 2;
    underline.setWidth(width);
    magnifyingGlassIcon?.position.setX(-buttonX);
    compassTargetButton?.position.setX(buttonX);
    underline2?.position.setX(buttonX);
    underline2?.setWidth(paddingX);
    super.setWidth(width);
    // A tap on the button is not one on the text.
    this.placeHitArea(paddingX);
  }
}
