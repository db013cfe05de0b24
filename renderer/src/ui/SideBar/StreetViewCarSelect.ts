import { PageBreak } from './common/PageBreak';
import { SearchField } from './common/SearchField';
import { MenuBaseTitled } from './MenuBaseTitled';
import { searchGarage } from './searchGarage';
import type { MenuParams } from './types';

/** Beside the cars that can stand in the street. */
export class StreetViewCarSelect extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'MY GARAGE' });
    const { controller, renderRegion, camera } = params;
    const searchField = new SearchField({
      controller,
      renderRegion,
      camera,
      marginTop: 20,
      caretOffsetY: 5,
    });
    searchField.searchSignal.add((text) => searchGarage(controller, text));
    this.add(searchField);
    this.add(new PageBreak({ thickness: 1, scaleWidthFactor: 0.92, height: 5 }));
  }
}
