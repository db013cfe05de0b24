/*
 * Sets up the standard view for the garage and sends its buttons to their sections. On mobile it
 * has the tab and a button for the race; elsewhere it has neither.
 */
import { smoothly } from '../../util/smoothly';
import type { ViewOptions } from '../controllers/GuiManager';
import { type RowButton, StandardFullScreenUi } from './StandardFullScreenUi';

/** What can be done with a car of the garage. */
export class Garage extends StandardFullScreenUi {
  constructor(options: ViewOptions) {
    const { mobile, navigation } = options.controller;
    // The 0 is the delay, which the base class overwrites by place in the row. So 'streetview'
    // gets 0.2 on mobile, where it comes second, and 0.15 elsewhere, where it comes first.
    const button = (key: string, spriteName: string, duration: number, section: string): RowButton => [
      key,
      spriteName,
      0,
      duration,
      () => navigation.go(section, smoothly),
    ];
    super({
      ...options,
      isShaded: true,
      hambugerIconParams: { name: 'icon-hamburger-garage.png' },
      hideHamburger: !mobile,
      slotButtonText: 'CUSTOMIZER',
      bottomRightButtons: [
        ...(mobile ? [button('race', 'customizer-race.png', 0.5, 'animateToGameCarSummary')] : []),
        button('streetview', 'icon-streetview.png', 0.5, 'streetView'),
        button('merch', 'icon-rezezi.png', 0.4, 'rezezi'),
        button('gif', 'capture-gif.png', 0.5, 'gifMaker'),
        button('capture', 'capture-camera.png', 0.5, 'capture'),
      ],
    });
  }

  override onSelectHamburger(): void {
    this.go('garageUi');
  }

  override onSelectSlotButton(): void {
    this.go('customizer');
  }
}
