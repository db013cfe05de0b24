/*
 * Carries the user's choice of order and search words into the user data and then has the cars
 * shown anew. Search words arrive by signal, whereas the order is compared with the stored one on
 * every frame. Both ways end in refresh.
 */
import { smoothly } from '../../util/smoothly';
import { DropDownTextMenu } from './common/DropDownTextMenu';
import { LocationSearchField } from './common/LocationSearchField';
import { PageBreak } from './common/PageBreak';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';

/**
 * The menu starts on the first of these, and the chosen text itself is what gets stored as the
 * order.
 */
const ORDERS = ['latest', 'most popular', 'alphabetical', 'most shared'];

/** Sorts and searches the cars of all users. */
export class Community extends MenuBaseTitled {
  readonly searchField: LocationSearchField;
  private readonly order: DropDownTextMenu;

  constructor(params: MenuParams) {
    super({ ...params, title: 'COMMUNITY', fontSize: 11, pageBreakHeight: 10 });
    const { controller, renderRegion, camera } = params;
    const tools = { controller, renderRegion, camera };
    this.order = new DropDownTextMenu({ ...tools, texts: ORDERS, text: ORDERS[0] });
    this.searchField = new LocationSearchField({
      ...tools,
      text: 'Search',
      defaultText: 'Search',
      fontSize: 9,
      weight: 'light',
      hasCompass: false,
      hasMagnifyingGlassIcon: false,
    });
    this.searchField.searchSignal.add((text) => this.changeCommunityCars(text));
    this.searchField.resetSearchSignal.add(() => this.resetSearch());
    this.add(new PageBreak({ thickness: 0, height: 20 }));
    this.add(this.order);
    this.add(new PageBreak({ thickness: 0, height: 20 }));
    this.add(this.searchField);
  }

  changeCommunityCars(text: string): void {
    this.controller.userData.changeCommunitySearch(text);
    this.refresh();
  }

  resetSearch(): void {
    this.controller.userData.changeCommunitySearch('');
  }

  override onEnterFrame(): void {
    super.onEnterFrame();
    const { userData } = this.controller;
    const order = this.order.latestText;
    // Without this the cars would be shown anew on every frame. The menu's text wins: an order
    // that other code has stored is replaced on the next frame.
    if (order === userData.data.communityOrder) return;
    userData.changeCommunityOrder(order);
    this.refresh();
  }

  /**
   * Within the community section the grid is told directly; from elsewhere the menu goes there
   * instead.
   */
  private refresh(): void {
    const { navigation, grid } = this.controller;
    if (navigation.getCurrentSectionName() === 'community') grid.showCommunity(smoothly);
    else navigation.go('community', smoothly);
  }
}
