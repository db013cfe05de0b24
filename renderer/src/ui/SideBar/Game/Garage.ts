import { CarStatsWidgets } from '../common/CarStatsWidgets';
import { LocationSearchField } from '../common/LocationSearchField';
import { PageBreak } from '../common/PageBreak';
import { MenuBaseTitled } from '../MenuBaseTitled';
import { searchGarage, showGarageSearch } from '../searchGarage';
import type { MenuParams } from '../types';

/** Of the screen's height. */
const SPACE_ABOVE_RULE = 0.28;
/** Between the statistics and the lower edge. */
const STATS_HEIGHT = 80;

/** Beside the cars that the user can race with. */
export class Garage extends MenuBaseTitled {
  readonly pageBreak = new PageBreak({ scaleWidthFactor: 0.25, marginBottom: 20 });
  readonly carStatsWidgets: CarStatsWidgets;
  private readonly searchField: LocationSearchField;

  constructor(params: MenuParams) {
    super({ ...params, title: 'MY GARAGE', fontSize: 12, pageBreakHeight: 5 });
    const { controller, renderRegion, camera } = params;
    this.searchField = new LocationSearchField({
      controller,
      renderRegion,
      camera,
      text: 'Search',
      defaultText: 'Search',
      weight: 'extralight',
      fontSize: 12,
      marginTop: 25,
      caretOffsetY: 5,
      hasCompass: false,
    });
    this.searchField.searchSignal.add((text) => searchGarage(controller, text));
    this.carStatsWidgets = new CarStatsWidgets({ controller, renderRegion, camera });
    this.add(this.searchField);
    this.add(this.pageBreak);
    this.add(this.carStatsWidgets);
  }

  override reset(): void {
    super.reset();
    showGarageSearch(this.controller, this.searchField);
  }

  /** The lower part keeps its places, whatever stands above. */
  override updateLayout(): void {
    const { pageBreak, carStatsWidgets, controller } = this;
    // The base class lays out before there is anything.
    if (pageBreak) pageBreak.marginTop = SPACE_ABOVE_RULE * controller.renderRegionFull.height;
    super.updateLayout();
    if (carStatsWidgets) carStatsWidgets.position.y = this.fullHeight - STATS_HEIGHT;
  }
}
