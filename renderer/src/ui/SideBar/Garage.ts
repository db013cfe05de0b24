/*
 * Names the chosen car and offers three rows that lead to its summary, editor and customizer. The
 * constructor wraps each row's handler so that a click first marks the row and then navigates. A
 * new car name passes through setName, which also resets the menu and so permits another choice.
 */
import { smoothly } from '../../util/smoothly';
import { CarNameLabel } from './common/CarNameLabel';
import { PageBreak } from './common/PageBreak';
import type { SlotButton } from './common/SlotButton';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';
import { sideBarSlotButtons } from './util/sideBarSlotButtons';

/** What can be done with the car that was chosen in the hall. */
export class Garage extends MenuBase {
  readonly label: CarNameLabel;
  selectionMade = false;
  private readonly rows: SlotButton[];

  constructor(params: MenuParams) {
    super(params);
    const { controller, margin } = params;
    const goTo = (section: string) => () => controller.navigation.go(section, smoothly);
    this.label = new CarNameLabel({ text: '', marginTop: 20 });
    this.add(this.label);
    this.add(new PageBreak({ thickness: 0 }));
    this.rows = Object.values(
      sideBarSlotButtons({ controller, margin, target: this }, [
        ['SUMMARY', goTo('carSummary')],
        ['EDIT', goTo('editCar')],
        ['CUSTOMIZE', goTo('customizer')],
      ]),
    );
    for (const row of this.rows) {
      // The former handler is kept before it is replaced; reading it inside the new one would make
      // the row call itself endlessly.
      const { onSelect } = row;
      row.onSelect = () => {
        this.mark(row);
        onSelect();
      };
    }
    controller.userData.listenToCarName((name) => this.setName(name));
  }

  /**
   * Undefined and an empty string both hide the label.
   */
  setName(name?: string): void {
    this.label.text = name ?? '';
    if (name) this.label.show();
    else this.label.hide();
    this.reset();
  }

  override reset(): void {
    super.reset();
    this.selectionMade = false;
  }

  /** Only the first choice shows: the way there has begun. */
  private mark(chosen: SlotButton): void {
    if (this.selectionMade) return;
    this.selectionMade = true;
    // The chosen row is forced active and the others inactive.
    for (const row of this.rows) row.overrideActivity(row === chosen);
  }
}
