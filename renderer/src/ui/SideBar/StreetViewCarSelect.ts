/*
 * Puts a search field and a thin rule below the heading, and passes the text that the field
 * signals to the garage search along with the controller.
 */
import { PageBreak } from './common/PageBreak';
import { SearchField } from './common/SearchField';
import { MenuBaseTitled } from './MenuBaseTitled';
import { searchGarage, showGarageSearch } from './searchGarage';
import type { MenuParams } from './types';

/** Beside the cars that can stand in the street. */
export class StreetViewCarSelect extends MenuBaseTitled {
  readonly searchField: SearchField;

  constructor(params: MenuParams) {
    super({ ...params, title: 'MY GARAGE' });
    const { controller, renderRegion, camera } = params;
    this.searchField = new SearchField({
      controller,
      renderRegion,
      camera,
      marginTop: 20,
      caretOffsetY: 5,
    });
    this.searchField.searchSignal.add((text) => searchGarage(controller, text));
    this.add(this.searchField);
    this.add(new PageBreak({ thickness: 1, scaleWidthFactor: 0.92, height: 5 }));
  }

  override reset(): void {
    super.reset();
    // The field lives as long as the menu and may hold something from the last visit, so it is
    // handed to the garage search again on each reset.
    showGarageSearch(this.controller, this.searchField);
  }
}
