/*
 * Turns descriptions of lists into calls of `grid.show`. Each entry of the `screens` table gets a
 * `show…` member, while lists that need an argument, a download or another look when empty build
 * their description on the spot. Both kinds pass through `showScreen`, which settles the number of
 * cells, fetches the items and ties choosing to a selection member. The controller's parts are
 * read when a member runs, so the members can be made before the grid stands on the controller.
 */
import { STREET_VIEW_ITEM } from '../../../environments/names';
import type { CellData } from '../../../grid/types';
import { smoothly } from '../../../util/smoothly';
import { capitalizeFirstLetter } from '../../../util/text-case';
import type { GamePartCategory } from '../../data-provider/game-tables';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { SelectHandler } from '../ListStage';
import { loadNotificationPictures } from '../notificationPictures';
import { EDITORS } from '../selection/customizerSelection';
import { UpgradeShop } from '../UpgradeShop';
import { type GridScreen, screens } from './table';

type Done = () => void;
type ShowMember = (done?: Done) => void;
/**
 * Derives the member names from the table: `carSelect` becomes `showCarSelect`. `plainMembers`
 * builds the same names at run time and is cast to this type, so the two ways of naming have to
 * stay in step.
 */
type PlainMembers = { [K in keyof typeof screens as `show${Capitalize<K>}`]: ShowMember };

/** Shows each list by a member of its own. Some are wrapped later, by who has to fetch the list first. */
export function showMembers(controller: ViewsAndUI) {
  // Takes out what is needed here; the rest, such as the cell class, aspect ratio and scroll axis,
  // travels on to the grid with the items.
  const showScreen = ({ items, cells, name, select, ...look }: GridScreen, done?: Done) => {
    const { grid, mobile } = controller;
    // A plain number holds for every device. With `{ phone: 9, other: 12 }` a mobile device gets 9
    // and others get 12.
    const count = typeof cells === 'number' ? cells : mobile ? cells.phone : cells.other;
    const choose: SelectHandler = (cell) => {
      // Looked up by name at the moment of choosing, so a member that was replaced on the grid
      // after the list was shown is the one that runs. `call` keeps the grid as its `this`.
      const handler: SelectHandler = grid[select];
      handler.call(grid, cell);
    };
    // The items are built before the grid compares names, so their data is fetched even for a list
    // that is on screen already.
    grid.show({ ...look, items: items(grid) }, name, count, choose, done);
  };
  const plainMembers = Object.fromEntries(
    Object.entries(screens).map(([key, screen]): [string, ShowMember] => [
      `show${capitalizeFirstLetter(key)}`,
      (done) => showScreen(screen, done),
    ]),
  ) as PlainMembers;

  // Stays undefined until a list of game parts first needs it; from then on the members share this
  // one shop.
  let shop: UpgradeShop | undefined;
  // It listens to the user's credits, which come after the lists.
  const getShop = () => {
    shop ??= new UpgradeShop(controller);
    return shop;
  };

  // Fetches the items up front because the sidebar needs their number; the screen then gets the
  // same array. For `wheels` the name is `parts-wheels` and the handler `onSelectCellWheels`; a
  // category other than decals and wheels falls back to `onSelectCellPart`.
  const showPartsOf = (category: string, done?: Done) => {
    const { grid, dataProvider, userData, sideBar } = controller;
    const isDecals = category === 'decals';
    const items = isDecals ? grid.getDataDecals() : grid.getDataParts(category);
    userData.changePartsCategory(dataProvider.getLocalizedCategoryName(category));
    userData.changePartCountInCategory(items.length);
    sideBar.getCustomizer().showPartsCounter();
    const select = { decals: 'onSelectCellDecals', wheels: 'onSelectCellWheels' } as const;
    showScreen(
      {
        items: () => items,
        CellClass: 'BasicCellClass',
        cells: isDecals ? { phone: 4, other: 9 } : { phone: 9, other: 12 },
        name: `parts-${category}`,
        select: select[category as keyof typeof select] ?? 'onSelectCellPart',
      },
      done,
    );
  };

  /** Asks for the cars that the user searched for, and shows whatever there is then. */
  const showCommunityAs = (key: string) => (done?: Done) => {
    const { community, pleaseWait, paths, grid } = controller;
    const noResults: CellData = {
      cellDecorator: 'jpeg',
      labels: ['No results.'],
      url: `${paths.assets}images/notFound.jpg`,
    };
    // Taken before the request goes out, so the list is named after the search that was sent, even
    // if the user changes the search while waiting.
    const query = community.composeQueryString();
    pleaseWait.show(smoothly);
    community.populate(community.composeQueryOptions(), (error) => {
      // Comes first in the answer, so the waiting sign goes away after a failure as well as after
      // a success.
      pleaseWait.hide(smoothly);
      if (error) controller.alert(error);
      // After a failure the cars held by the data provider are not read, so results of an earlier
      // search do not pass for this one. A failure and an empty result both end in the single "No
      // results." cell.
      const cars = error ? [] : grid.getDataCommunity();
      showScreen(
        {
          items: () => (cars.length ? cars : [noResults]),
          CellClass: 'LabelledCellClass',
          cells: { phone: 9, other: 12 },
          // What failed must not stand for the same search when that is tried again.
          name: error ? key : `${key}?${query}`,
          select: 'onSelectCellCommunityCar',
        },
        done,
      );
    });
  };

  const showLeaderboardAs = (name: string, nobody: string) => (done?: Done) => {
    const players = controller.grid.getDataGameLeaderboards();
    // Decided once, so that items, cell class and number of cells agree: one text cell that counts
    // as the whole screen, or rows of players, three at a time.
    const isEmpty = players.length === 0;
    showScreen(
      {
        items: () => (isEmpty ? [{ cellDecorator: 'textOnly', labels: [nobody], index: 0 }] : players),
        CellClass: isEmpty ? 'EmptyCellClass' : 'LeaderboardCellClass',
        cells: isEmpty ? 1 : 3,
        preferredCellAspectRatio: isEmpty ? undefined : 0.3,
        preferredScrollAxis: 'y',
        name,
        select: 'onSelectCellGameLeaderboards',
      },
      done,
    );
  };

  // The plain members come first, so those of the same name below take their place. The
  // replacements still call the plain ones and add their own step before or after.
  return {
    ...plainMembers,

    showCategories(done?: Done): void {
      plainMembers.showCategories(done);
      // Undoes what `showPartsOf` switched on: the counter belongs to a single category.
      controller.sideBar.getCustomizer().hidePartsCounter();
    },

    /** The list of one kind of parts; some kinds have a screen of their own. */
    showParts(category: string, done?: Done): void {
      // Other lists are opened through `grid`, not through `plainMembers`, so that a member
      // wrapped later is the one that runs.
      const { grid, navigation } = controller;
      const section = EDITORS[category];
      if (section) {
        navigation.go(section, smoothly);
        // No list is shown on this path that could call `done`, so it is called here; otherwise
        // the caller would go on waiting.
        done?.();
      } else if (category === 'default') grid.showCategories(done);
      else if (category === 'environments') grid.showEnvironments(done);
      else if (category === 'models') grid.showModels(done);
      else showPartsOf(category, done);
    },

    showCommunity: showCommunityAs('community'),
    showCommunityUser: showCommunityAs('communityUser'),

    showNotifications(done?: Done): void {
      // The list is built in the callback, so the notifications are read after the pictures have
      // come or the wait for them has ended.
      loadNotificationPictures(controller, () =>
        showScreen(
          {
            items: (grid) => grid.getDataNotifications(),
            CellClass: 'NotificationCellClass',
            cells: 3,
            preferredCellAspectRatio: 0.15,
            preferredScrollAxis: 'y',
            name: 'notifications',
            select: 'onSelectCellNotifications',
          },
          done,
        ),
      );
    },

    showGameLeaderboards: showLeaderboardAs('gameLeaderboards', "CAN'T FIND ANYONE\nWITH THAT NAME"),
    showGameLeaderboardsFacebook: showLeaderboardAs(
      'gameLeaderboardsFacebook',
      "CAN'T FIND ANY FRIENDS\nWITH THE TALVINO APP",
    ),

    showGamePartCategories(done?: Done): void {
      plainMembers.showGamePartCategories(done);
      getShop().browse();
    },

    showGamePartCategory(category: GamePartCategory, done?: Done): void {
      showScreen(
        {
          // The category is part of the name below, so that two categories count as different
          // lists.
          items: (grid) => grid.getDataGamePartCategory(category),
          CellClass: 'GamePartCellClass',
          cells: 4,
          name: `gamePartCategory:${category}`,
          select: 'onSelectCellGamePart',
        },
        done,
      );
      getShop().browse(category);
    },

    showGamePart(done?: Done): void {
      const { gamePartCategoryName, gamePartIndex } = controller.userData.data;
      const categories = controller.dataProvider.getGamePartCategories();
      // None is chosen yet when the app starts here.
      const category = categories.find((name) => name === gamePartCategoryName);
      // A stored name that matches no known category is treated like none: the list stays empty
      // and the shop goes to browsing below.
      const items = category ? controller.grid.getDataGamePart(category, gamePartIndex) : [];
      showScreen(
        {
          items: () => items,
          CellClass: 'GamePartCellLargeClass',
          cells: 6,
          name: 'gamePart',
          select: 'onSelectCellGamePartSummary',
        },
        done,
      );
      // The shop presents the part that the first cell carries; without one it must not be asked
      // to present anything.
      const part = items[0]?.data;
      if (part) getShop().present(part);
      else getShop().browse();
    },

    showRezeziEnvironments(done?: Done): void {
      const { userData, dataProvider } = controller;
      const settings = dataProvider.getMassiveTextSettings(userData.data.rezeziAngle);
      // An angle without settings leaves the current ones as they are.
      if (settings) userData.changeMassiveTextSettings(settings);
      plainMembers.showRezeziEnvironments(done);
    },

    /** A film's surroundings; a real place cannot be one. */
    showMovieClips0(done?: Done): void {
      const { grid, movieMaker } = controller;
      showScreen(
        {
          // Drops the street view entry and marks the film's current surroundings. Each item is
          // copied, so the mark is not written onto the objects that the list member returned.
          items: () =>
            grid
              .getDataEnvironmentsGif()
              .filter(({ data }) => data?.slug !== STREET_VIEW_ITEM)
              .map((item) => ({ ...item, selected: item.data?.slug === movieMaker.environment })),
          CellClass: 'LabelledCellClass',
          cells: { phone: 4, other: 6 },
          name: 'environmentsGIF',
          select: 'onSelectCellMovieClip0',
        },
        done,
      );
    },
  };
}
