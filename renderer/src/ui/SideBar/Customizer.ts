/*
 * Offers three rows, of which one at a time is marked as current, and puts a parts counter in
 * place of the first button when asked. A tap runs through select, which may refuse, then the
 * row's open and markOpen; reset finds the current row from the navigation or the stored category
 * and marks it without navigating. The title follows the store's category only while the menu is
 * fully shown. The flag isCounting decides what late callbacks of the counter may still do.
 */
import { smoothly } from '../../util/smoothly';
import { makePascalCase } from '../../util/text-case';
import { PageBreak } from './common/PageBreak';
import { SlotButton } from './common/SlotButton';
import { SlotButtonPartsCounter } from './common/SlotButtonPartsCounter';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { SlotButton as SlotButtonMesh } from './meshes/SlotButton';
import type { MenuParams } from './types';
import { rowOptions } from './util/sideBarSlotButtons';

/**
 * What a row needs to be opened by a tap, and to be found again on reset.
 */
interface Row {
  button: SlotButtonMesh;
  /** What the camera looks at. */
  focus: string;
  /** The section of its list, and the store's category of parts there, unless the menu goes with the choice. */
  section?: string;
  category?: string;
  /** Whether the user may go there, where something would be lost on the way. */
  isFree?(): boolean;
  open(): void;
}

/** Leads to the lists of parts, surroundings and models; inside a list of parts it says how many there are. */
export class Customizer extends MenuBaseTitled {
  readonly slotButtonPartsCounter: SlotButtonPartsCounter;
  readonly allPartsButton: SlotButtonMesh;
  currentActiveButton?: SlotButtonMesh;
  private readonly rows: Row[];
  /**
   * Set by showPartsCounter; cleared by hidePartsCounter and by marking a row as open.
   */
  private isCounting = false;
  private isTitleListening = false;

  constructor(params: MenuParams) {
    super({ ...params, title: 'ALL PARTS' });
    const { controller, margin } = params;
    const { navigation } = controller;
    this.add(new PageBreak({ thickness: 0 }));

    this.slotButtonPartsCounter = new SlotButtonPartsCounter({
      controller,
      ...rowOptions('ALL PARTS', 5, 8),
    });
    this.add(this.slotButtonPartsCounter);
    this.allPartsButton = this.slotButtonPartsCounter.getSlotButton();
    // The column was given the counter, not the button inside it, so the button's hit area is
    // registered by hand.
    this.interactiveHitTester.add(this.allPartsButton.hitArea);
    // The counter stays where the first button was.
    const addRow = (text: string, marginBottom: number) => {
      const button = new SlotButton({ controller, ...rowOptions(text, 8, marginBottom), keepsRoom: true });
      this.add(button);
      return button;
    };
    // The calls of addRow run as the list is evaluated, so its order is also the order on screen.
    this.rows = [
      {
        button: this.allPartsButton,
        focus: 'default',
        category: '',
        section: 'customizerGrid',
        open: () => navigation.go('customizerGrid', smoothly),
      },
      {
        button: addRow('ENVIRONMENTS', 8),
        focus: 'environments',
        category: 'environments',
        section: 'customizerGrid:environments',
        open: () => navigation.go('customizerGrid:environments', smoothly),
      },
      {
        button: addRow('MODELS', margin.x),
        focus: 'models',
        // A new car takes the place of the one that stands there.
        isFree: () => controller.mayChangeCar('Models'),
        // Passes through the empty section first; carSelect follows from the callback.
        open: () => navigation.go('empty', () => navigation.go('carSelect', smoothly)),
      },
    ];
    for (const row of this.rows) {
      const { button } = row;
      button.name = `button${makePascalCase(button.getText())}`;
      this.buttons[button.name] = button;
      button.onSelectSignal.add(() => this.select(row));
    }
  }

  /**
   * Ignores an empty category, which markOpen stores each time, so the title is not wiped. It is
   * an arrow field so that listening and stopping are given the same function.
   */
  readonly changeTitle = (text: string): void => {
    if (text) this.title.changeText(text.toUpperCase());
  };

  showPartsCounter(): void {
    this.isCounting = true;
    this.slotButtonPartsCounter.showPartsCounter(smoothly);
    for (const { button } of this.rows) if (button !== this.allPartsButton) button.hide(smoothly);
  }

  hidePartsCounter(): void {
    // Without a counter on show there is nothing to undo, and the blank would flash up for no
    // reason.
    if (!this.isCounting) return;
    this.isCounting = false;
    const slot = this.slotButtonPartsCounter;
    slot.showBlank(() => {
      // By the time the blank is there, the counter may have been asked for again; then the button
      // must stay away.
      if (!this.isCounting) slot.showSlotButton(smoothly);
    });
    this.showRows();
  }

  override reset(): void {
    // The buttons are reset before markOpen, whose highlight would otherwise be lost.
    super.reset();
    for (const { button } of this.rows) button.reset();
    this.currentActiveButton = undefined;
    const { userData, navigation } = this.controller;
    const current = navigation.getCurrentSectionName();
    // The section decides first, the stored category second. An empty category leads to ALL PARTS;
    // if neither fits, no row is marked.
    const open =
      this.rows.find(({ section }) => section === current) ??
      this.rows.find(({ category }) => category === userData.data.partsCategory);
    if (open) this.markOpen(open);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const isShown = this.animationValue.value === 1;
    // This method runs on each step of the animation, so the flag lets only a real change through.
    // Otherwise the same listener would be added or removed over and over.
    if (isShown === this.isTitleListening) return;
    this.isTitleListening = isShown;
    const { userData } = this.controller;
    if (isShown) userData.listenToPartsCategory(this.changeTitle);
    else userData.stopListeningToPartsCategory(this.changeTitle);
  }

  private select(row: Row): void {
    // A second tap on the current row does nothing, except on ALL PARTS, which can always lead
    // back to the whole grid.
    if (row.button === this.currentActiveButton && row.button !== this.allPartsButton) return;
    // A refusal leaves before anything has changed, so the old row stays marked.
    if (row.isFree && !row.isFree()) return;
    row.open();
    this.markOpen(row);
  }

  private markOpen({ button, focus }: Row): void {
    const { userData } = this.controller;
    this.currentActiveButton = button;
    userData.changeFocus(focus);
    userData.changePartsCategory('');
    // Comes from the button, since the category has just been emptied and gives no title.
    this.changeTitle(button.getText());
    this.isCounting = false;
    this.showRows();
    // Looks up the current button when it runs, not when it is made. If another row is chosen
    // before the counter calls back, the late call marks that one.
    const highlight = () => {
      for (const row of this.rows) row.button.overrideActivity(row.button === this.currentActiveButton);
    };
    highlight();
    // The button that comes back has forgotten what it was told.
    this.slotButtonPartsCounter.showSlotButton(highlight);
  }

  private showRows(): void {
    // ALL PARTS is left out, because the counter itself shows and hides that button.
    for (const { button } of this.rows) if (button !== this.allPartsButton) button.show(smoothly);
  }
}
