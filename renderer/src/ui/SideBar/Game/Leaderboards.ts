/*
 * Offers a sort order and a search field whose values go into the user data before the ranking is
 * shown again. A search arrives by signal, whereas the order is polled on each frame. Both end in
 * showRanking, which navigates to the leaderboards section and has the grid show them from the
 * callback.
 */
import { smoothly } from '../../../util/smoothly';
import { DropDownTextMenu } from '../common/DropDownTextMenu';
import { LocationSearchField } from '../common/LocationSearchField';
import { PageBreak } from '../common/PageBreak';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';

/** Sorts and searches the ranking beside it. */
export class Leaderboards extends MenuBaseTitled {
  readonly searchField: LocationSearchField;
  private readonly order: DropDownTextMenu;

  constructor(params: MenuParams) {
    super({ ...params, initY: 45, pageBreak: false, title: 'LEADERBOARD' });
    const { controller, renderRegion, camera } = params;
    const tools = { controller, renderRegion, camera, fontSize: 10, weight: 'extralight' };
    this.order = new DropDownTextMenu({
      ...tools,
      texts: ['Ascending', 'Descending'],
      text: 'Descending',
      marginTop: 25,
      marginBottom: 10,
    });
    this.searchField = new LocationSearchField({
      ...tools,
      text: 'Search',
      defaultText: 'Search',
      marginTop: 20,
      marginBottom: 1,
      caretOffsetY: 5,
      hasCompass: false,
    });
    this.searchField.searchSignal.add((text) => {
      controller.userData.changeGameLeaderBoardSearch(text);
      this.showRanking();
    });
    this.searchField.resetSearchSignal.add(() => this.resetSearch());
    this.add(this.order);
    this.add(this.searchField);
    this.add(new PageBreak({ thickness: 0, heightMin: 20, heightMax: 35, heightPriority: 2 }));
    this.add(new PageBreak({ thickness: 0, heightMin: 20, heightPriority: 2 }));
  }

  /**
   * Clears the stored search without navigating or redrawing.
   */
  resetSearch(): void {
    this.controller.userData.changeGameLeaderBoardSearch('');
  }

  override onEnterFrame(): void {
    super.onEnterFrame();
    this.followOrder();
  }

  private followOrder(): void {
    const { userData } = this.controller;
    const order = this.order.latestText.toLowerCase();
    // This runs on each frame, so equality must end it early, or it would navigate without pause.
    // 'Descending' is compared as 'descending', the form that is stored.
    if (order === userData.data.gameLeaderBoardSortOrder) return;
    userData.changeGameLeaderBoardSortOrder(order);
    this.showRanking();
  }

  private showRanking(): void {
    const { grid, navigation, userData } = this.controller;
    // Taken before navigating, because the callback needs the old value to put it back in the data
    // and the field.
    const { gameLeaderBoardSearch: search } = userData.data;
    navigation.go('gameLeaderboards', () => {
      // Leaving the friends' ranking has forgotten what this one is searched for.
      userData.changeGameLeaderBoardSearch(search);
      this.searchField.changeText(search);
      grid.showGameLeaderboards(smoothly);
    });
  }
}
