/*
 * Builds a summary menu with two slot buttons, one for a PDF of the current car and one for
 * finding a dealer. Both actions work through the controller that comes with the menu's
 * parameters.
 */
import { host } from '@talvino/host/host';
import { PageBreak } from './common/PageBreak';
import type { SlotButton } from './common/SlotButton';
import { locateDealer } from './locateDealer';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';
import { sideBarSlotButtons } from './util/sideBarSlotButtons';

/** What leads from the car on the screen to the one in the street. */
export class CarSummary extends MenuBaseTitled {
  readonly slotButtonPdf: SlotButton;
  readonly slotButtonLocateDealer: SlotButton;

  constructor(params: MenuParams) {
    super({ ...params, title: 'SUMMARY' });
    const { controller, margin } = params;
    this.add(new PageBreak({ thickness: 0 }));
    const { buttonDownloadPdf, buttonLocateDealer } = sideBarSlotButtons(
      { controller, margin, target: this, spacing: 10 },
      [
        ['DOWNLOAD PDF', () => this.downloadPdf()],
        ['LOCATE DEALER', () => locateDealer(controller)],
      ],
    );
    this.slotButtonPdf = buttonDownloadPdf!;
    this.slotButtonLocateDealer = buttonLocateDealer!;
  }

  private downloadPdf(): void {
    const { analytics, dataProvider, alert } = this.controller;
    analytics.data.download = 'pdf';
    // Without a current car, or with one that has no `downloadPDF`, this does nothing and shows no
    // alert; the analytics entry has been set by then all the same.
    dataProvider.getCurrentCar()?.downloadPDF?.(host.openOutside, () => alert('Failed to make the PDF.'));
  }
}
