/*
 * Runs the shop against a hand-made controller in which the menu and the user data are stubs,
 * while the game data and the race controller are real. A test shows a part with `look`, which
 * lets the shop choose a menu context and put a handler on the button, and `press` then runs that
 * handler. The outcome is read from `context`, the credits and the tiers bought. All of it is
 * built anew before each test, so no purchase carries over.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { gameMembers } from '../data-provider/game';
import { RaceController } from '../race/RaceController';
import type { ViewsAndUI } from '../ViewsAndUI';
import { raceLists } from './screens/raceLists';
import { UpgradeShop } from './UpgradeShop';

let controller: ViewsAndUI;
let shop: UpgradeShop;
let context: string;
let menu: { buySlotButton: { onSelect(): void } };

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const contexts = [
    'CATEGORIES',
    'CATEGORY',
    'PART_BUY',
    'PART_CANT_AFFORD',
    'PART_INSTALL',
    'PART_INSTALLED',
  ];
  // Each context stands for its own name, so tests can compare `context` with plain strings.
  const upgradeMenu = {
    upgradeContexts: Object.fromEntries(contexts.map((name) => [name, name])),
    buySlotButton: { onSelect() {} },
    changeUpgradeContext: (name: string) => {
      context = name;
    },
    changeTitlePrefix() {},
    showAttributes() {},
    hideAttributes() {},
  };
  menu = upgradeMenu;
  const data = { userId: 1, userCredits: 0 };
  let hear = () => {};
  controller = {
    paths: { assets: '' },
    Renderer: { currentCar: { id: 7 } },
    sideBar: { getGameCarUpgrades: () => upgradeMenu },
    badgesController: { unlockBadge: vi.fn() },
    userData: {
      data,
      changeGamePartCost() {},
      changeTotalPoints() {},
      changeUserBadges() {},
      // Only this way of changing credits tells the shop. Tests that write `data.userCredits`
      // directly leave the menu as it was until the next `look` or `press`.
      changeUserCredits: (credits: number) => {
        data.userCredits = credits;
        hear();
      },
      listenToUserCredits: (listener: () => void) => {
        hear = listener;
      },
    },
  } as unknown as ViewsAndUI;
  // Both values are made before either is assigned, so neither can read `dataProvider` or `race`
  // from the controller while it is being built.
  Object.assign(controller, { dataProvider: gameMembers(controller), race: new RaceController(controller) });
  shop = new UpgradeShop(controller);
});

/**
 * Tiers count from one here and from zero in the lists: `look(4)` presents index 3, which `bought`
 * then reports as 3.
 */
const look = (tier: number) => {
  const part = raceLists(controller).getDataGamePart('brakes', tier - 1)[0]!.data!;
  shop.present(part);
  return part;
};
const press = () => menu.buySlotButton.onSelect();
const bought = () => controller.dataProvider.getUserGameData().game.parts.brakes;

test('upgrades are paid for once, kept in order, and put into the car', () => {
  const { data } = controller.userData;
  // Tier four costs 335 and tier two 149, so the second purchase spends exactly what is left and
  // must still be allowed.
  data.userCredits = 335 + 149;
  const blue = look(4);
  expect(context).toBe('PART_BUY');
  press();
  expect([context, data.userCredits, blue.installed]).toEqual(['PART_INSTALLED', 149, true]);
  // Installing has left the button without an action, so a second press charges nothing.
  press();
  look(2);
  press();
  // Index 1 was bought after 3 but stands before it, and installing it has taken the blue part
  // out.
  expect([data.userCredits, bought(), blue.installed]).toEqual([0, [1, 3], false]);
  look(4);
  expect(context).toBe('PART_INSTALL');
  press();
  expect([data.userCredits, bought(), blue.installed]).toEqual([0, [1, 3], true]);
  expect(controller.race.ledger.of(1).at(-1)!.gains.game?.cars).toMatchObject([
    { id: 7, parts: { brakes: 3 } },
  ]);
});

test('nobody buys what they cannot pay, also when the credits have gone meanwhile', () => {
  const { data } = controller.userData;
  data.userCredits = 148;
  look(2);
  expect(context).toBe('PART_CANT_AFFORD');
  press();
  // A direct write does not reach the listener, so the part must be looked at again before it can
  // be bought.
  data.userCredits = 149;
  look(2);
  // The button still holds the buying handler from when 149 were there; `buy` checks again and
  // offers the part anew as too dear.
  data.userCredits = 100;
  press();
  expect([context, data.userCredits, bought()]).toEqual(['PART_CANT_AFFORD', 100, []]);
});

test('a bet buys nothing while no answer says whether its challenge has arrived', () => {
  const { race, userData } = controller;
  Object.assign(userData.data, { userId: 2, userCredits: 500 });
  Object.assign(race, { isLoggedToGame: true, isLoggedToGamedonia: true });
  // Of 500 credits the bet holds back 400, and the remaining 100 do not cover the 149 for tier
  // two.
  race.challenge.bet = 400;
  Object.assign(controller, { alert() {}, pleaseWait: { hide() {} } });
  Object.assign(controller, {
    gamedoniaCtl: { sendChallenge: (_: unknown, { error }: { error(status: number): void }) => error(0) },
  });
  race.setUpChallenge({ userId: 3, email: '', nameFirst: '', nameLast: '' }, false);
  look(2);
  expect(context).toBe('PART_CANT_AFFORD');
});

test('credits that come while the part is looked at can buy it, and a part that comes with the profile costs nothing', () => {
  const { dataProvider, userData } = controller;
  look(2);
  userData.changeUserCredits(149);
  expect(context).toBe('PART_BUY');
  // The profile already contains index 1, so the press finds the part no longer for sale and
  // offers to install it instead of charging.
  dataProvider.setCustomGameData({ game: { parts: { brakes: [1] } } });
  press();
  expect([context, userData.data.userCredits]).toEqual(['PART_INSTALL', 149]);
});

test('what the car has had from the start is not for sale, and earns no badge', () => {
  look(1);
  press();
  expect(bought()).toEqual([]);
  expect(controller.badgesController.unlockBadge).not.toHaveBeenCalled();
});

test('the button forgets a part that was only looked at', () => {
  controller.userData.data.userCredits = 1000;
  look(2);
  // Browsing offers a context without an action, which replaces the buying handler that `look` had
  // set.
  shop.browse('brakes');
  press();
  expect(bought()).toEqual([]);
});
