/*
 * Calls the selection handlers directly, without a real grid, and checks which mocks they reach.
 * The fake controller reads cars and section through functions, so a test can change either after
 * the handlers exist and so play out what happens while the user waits. Both fake hide methods
 * call back at once, so a handler's later steps are done when choose returns.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { CellRecord } from '../../../grid/types';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { type SelectionMembers, selectionMembers } from '.';

const changeCar = vi.fn();
const setUpChallenge = vi.fn();
const go = vi.fn();
const changeDecal = vi.fn();
let section: string;
const currentCar = { id: 1 as number | '' };
const mayChangeCar = vi.fn((_button?: string) => true);
let cars: { id: number }[];
let choose: (name: keyof SelectionMembers, cell: Partial<CellRecord>) => void;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.clearAllMocks();
  cars = [{ id: 1 }, { id: 2 }, { id: 3 }];
  section = 'customizerGrid:decals';
  const members = selectionMembers({
    Renderer: { changeCar, changeDecal, currentCar },
    changeFocusAndView() {},
    renderRegionRightFramedSquare: { bump() {} },
    mayChangeCar,
    dataProvider: { getCarsInGarage: () => cars },
    grid: { setCellPreviewIndex() {}, hide: (done: () => void) => done() },
    sideBar: { hide: (done: () => void) => done() },
    navigation: { go, getCurrentSectionName: () => section },
    race: { userChallengeLDB: true, setUpChallenge },
    userData: { data: { userId: 7 } },
    game: {},
  } as unknown as ViewsAndUI);
  choose = (name, cell) => (members[name] as (cell: object) => void)({ index: 0, name: '', ...cell });
});

test.each<keyof SelectionMembers>([
  'onSelectCellCar',
  'onSelectCellCarGif',
  'onSelectCellCommunityCar',
  'onSelectCellDecals',
  'onSelectCellEnvironment',
  'onSelectCellGameCar',
  'onSelectCellGameLeaderboards',
  'onSelectCellGameWinsLosses',
  'onSelectCellPart',
  'onSelectCellRezeziCar',
  'onSelectCellStreetViewResults',
])('%s does nothing where there is nothing', (name) => {
  cars = [];
  choose(name, {});
  for (const way of [changeCar, setUpChallenge, go]) expect(way).not.toHaveBeenCalled();
});

test('the car that is tapped comes, also when the garage has changed under the list', () => {
  // Place 0 in the garage holds car 1, yet the cell at index 0 carries car 2. Expecting car 2
  // shows that the cell's own data decides, not its index.
  choose('onSelectCellCar', { index: 0, data: { id: 2 } });
  expect(changeCar.mock.lastCall![0]).toEqual({ id: 2 });
});

test.each([
  ['customizerGrid:decals', [['decals', expect.anything()]]],
  ['customizer', []],
])('a decal that has come leads from the list to its colours; the user is in %s by then', (name, ways) => {
  choose('onSelectCellDecals', { decal: {} } as Partial<CellRecord>);
  section = name;
  // The second argument of changeDecal is its callback. Calling it by hand after section has
  // changed imitates a decal that arrives when the user may have left the list.
  changeDecal.mock.lastCall![1]();
  expect(go.mock.calls).toEqual(ways);
});

test('players challenge others, not themselves or nobody', () => {
  choose('onSelectCellGameLeaderboards', { data: { labels: ["CAN'T FIND ANYONE"] } });
  choose('onSelectCellGameLeaderboards', { data: { userId: 7 } });
  expect(setUpChallenge).not.toHaveBeenCalled();
  choose('onSelectCellGameLeaderboards', { data: { userId: 8, email: 'ann@example.org' } });
  const opponent = { userId: 8, email: 'ann@example.org', nameFirst: '', nameLast: '' };
  expect(setUpChallenge).toHaveBeenCalledWith(opponent, false);

  // Once leaderboards is chosen on the dashboard, a cell with another player's id sets up no
  // challenge; the count stays at the one from above.
  choose('onSelectCellGameDashboard', { name: 'leaderboards' });
  choose('onSelectCellGameLeaderboards', { data: { userId: 8 } });
  expect(setUpChallenge).toHaveBeenCalledOnce();
});

test.each([
  ['garage', 1, false],
  ['garage', '', true],
  ['race', 1, false],
  ['race', '', true],
  ['customizer', 1, true],
] as const)('the way to the %s warns of losing car "%s" with unsaved changes: %s', (name, id, isWarned) => {
  currentCar.id = id;
  mayChangeCar.mockReturnValueOnce(false);
  choose('onSelectCellDashboard', { name });
  // The pair counts questions and moves. The question is answered with no, so a warned user gives
  // [1, 0] and stays, while [0, 1] means that nothing was asked.
  expect([mayChangeCar.mock.calls.length, go.mock.calls.length]).toEqual(isWarned ? [1, 0] : [0, 1]);
});
