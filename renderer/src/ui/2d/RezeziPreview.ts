/*
 * Puts three round buttons in a column at the right, with the standard tab, slot button and row
 * all switched off. Download and Merch call the controller's rezezi directly, while Edit prepares
 * the side bar's text and goes back to its section.
 */
import type { Color } from 'three';
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { type RoundButtonData, RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';
import { ring } from './round-buttons';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/** Between the buttons beside a print and the right edge. */
export const PRINT_MARGIN = 32;

/** What can be done with a finished print. */
export class RezeziPreview extends StandardFullScreenUi {
  readonly buttonBar: RoundRollingIconButtonBar<'Edit' | 'Download' | 'Merch'>;

  constructor(options: ViewOptions) {
    super({
      ...options,
      animationDuration: 0.7,
      hideHamburger: true,
      hideSlotButton: true,
      bottomRightButtons: [],
    });
    const { controller } = options;
    // Icon and ring take the same colour: black for Edit and Download, red for Merch.
    const entry = (icon: string, color: Color, onSelect: () => void): RoundButtonData => ({
      icon,
      color,
      dotParams: ring(color),
      onSelect,
    });
    this.buttonBar = new RoundRollingIconButtonBar({
      ...options,
      verticalLayout: true,
      buttonDatas: {
        Edit: entry('gif-edit.png', colors.black, () => this.onSelectEdit()),
        Download: entry('capture-download.png', colors.black, () => controller.rezezi.downloadImage()),
        Merch: entry('icon-rezezi.png', colors.red, () => {
          controller.alert('You are being redirected to the Rezezi website.');
          controller.rezezi.openUrl();
        }),
      },
    });
    this.add(this.buttonBar);
  }

  onSelectEdit(): void {
    const { controller } = this;
    const { introText, rezeziCopy } = controller.sideBar.getRezezi();
    // Comes before the change of section, so the text is in place when the section begins to show.
    introText.changeText(rezeziCopy);
    this.go('rezezi');
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    const { Edit } = this.buttonBar.buttonsObject;
    // In a width of 1000, with an Edit button 50 wide, the column stands at 1000 - 50 - 32 = 918.
    // Edit's width stands for all three.
    this.buttonBar.position.set(width - Edit.width - PRINT_MARGIN, height / 2, 0);
  }
}
