/**
 * Holds the game's upgrade tiers and badges as constant tables, written as compact tuples and
 * expanded into objects once, when the module loads. `tiers` turns price rows into tiers with
 * named attributes, and the badge rows get their place in the grid from their order. The keys of
 * `gameTiers` are the source for the category type and the category list, so a category added
 * there also needs its full name before the code type-checks. Order carries meaning in both
 * tables: the game record refers to a tier by its index, so moving a row changes what a player
 * owns.
 */
export interface GameTier {
  name: string;
  label: string;
  price: number;
  attributes: { speed?: number; brake?: number; nitro?: number };
}

type Attribute = keyof GameTier['attributes'];
/**
 * Values line up with the category's attributes by position, and the type does not check their
 * number: a missing value leaves that attribute undefined, a surplus one is dropped.
 */
type Tier = [label: string, price: number, ...values: number[]];

/** The first tier of every category is the stock part: free, without effect, and there from the start. */
function tiers(attributes: Attribute[], stock: string, ...upgrades: Tier[]): GameTier[] {
  // The stock row gets one zero for each attribute, so it has the same keys as the upgrades. For
  // brakes it becomes `['Black Series', 0, 0, 0]`.
  const rows: Tier[] = [[stock, 0, ...attributes.map(() => 0)], ...upgrades];
  // Names count from 1 while indexes count from 0: the stock tier is named '1' but sits at index
  // 0. `['Bronze Series', 149, 0, 3]` under `GRIP` becomes name '2', price 149, speed 0 and brake
  // 3.
  return rows.map(([label, price, ...values], i) => ({
    name: String(i + 1),
    label,
    price,
    attributes: Object.fromEntries(attributes.map((attribute, k) => [attribute, values[k]])),
  }));
}

/**
 * The order is binding: rows of the categories that use it give speed first, then brake.
 */
const GRIP: Attribute[] = ['speed', 'brake'];

/** Parts that make the car race better, cheapest first. */
export const gameTiers = {
  brakes: tiers(
    GRIP,
    'Black Series',
    ['Bronze Series', 149, 0, 3],
    ['Silver Series', 225, 1, 3],
    ['Blue Series', 335, 2, 4],
    ['Red Series', 499, 2, 5],
    ['Gold Series', 1139, 3, 7],
  ),
  coldAirIntake: tiers(
    ['speed'],
    'Stage 1',
    ['Stage 2', 875, 3],
    ['Stage 3', 1220, 6],
    ['Stage 4', 1725, 9],
    ['Stage 5', 2475, 12],
    ['Stage 6', 3625, 15],
  ),
  engines: tiers(
    ['speed'],
    'Turbo',
    ['Rocket', 6749, 5],
    ['Sonic', 9100, 10],
    ['Galactic', 12300, 15],
    ['Dynamo', 16600, 20],
    ['Supernova', 22450, 25],
  ),
  exhausts: tiers(
    ['speed'],
    'Stock Exhaust',
    ['Exhaust 2', 360, 2],
    ['Exhaust 3', 490, 4],
    ['Exhaust 4', 665, 6],
    ['Exhaust 5', 895, 8],
    ['Exhaust 6', 1210, 10],
  ),
  sparkPlugs: tiers(
    ['speed'],
    '100 Series',
    ['500 Series', 125, 2],
    ['1000 Series', 199, 3],
    ['1500 Series', 329, 4],
    ['5000 Series', 525, 5],
    ['10000 Series', 839, 6],
  ),
  suspension: tiers(
    GRIP,
    'Stage 1',
    ['Stage 2', 979, 0, 3],
    ['Stage 3', 1379, 1, 3],
    ['Stage 4', 1950, 2, 4],
    ['Stage 5', 2699, 2, 5],
    ['Stage 6', 3775, 3, 7],
  ),
  tires: tiers(
    GRIP,
    'Hematite Series',
    ['Bronze Series', 1014, 0, 3],
    ['Silver Series', 1320, 1, 3],
    ['Gold Series', 1715, 2, 4],
    ['Platinum Series', 2225, 2, 5],
    ['Diamond Series', 2895, 3, 7],
  ),
  turbo: tiers(
    ['speed'],
    'Stage 1',
    ['Stage 2', 2750, 6],
    ['Stage 3', 3500, 9],
    ['Stage 4', 4575, 12],
    ['Stage 5', 5940, 15],
    ['Stage 6', 7720, 18],
  ),
  nitros: tiers(
    ['nitro'],
    'Super',
    ['Mega', 1380, 2],
    ['Jumbo', 1956, 4],
    ['Titan', 2645, 6],
    ['Monster', 3475, 8],
    ['Colossal', 4475, 10],
  ),
  transmission: tiers(
    ['speed'],
    'Street',
    ['Strip', 4260, 4],
    ['Beltway', 5420, 6],
    ['Drag', 6795, 8],
    ['Track', 8450, 10],
    ['Turbo Track', 10450, 12],
  ),
};

export type GamePartCategory = keyof typeof gameTiers;
/**
 * `Object.keys` is typed as plain strings, hence the cast. The order is the one in which the table
 * is written, from brakes to transmission.
 */
export const gamePartCategories = Object.keys(gameTiers) as GamePartCategory[];

export const gamePartNamesFull: Record<GamePartCategory, string> = {
  brakes: 'Brakes',
  coldAirIntake: 'Cold Air Intake',
  engines: 'Engines',
  exhausts: 'Exhausts',
  sparkPlugs: 'Spark Plugs',
  suspension: 'Suspension',
  tires: 'Tires',
  turbo: 'Turbo',
  nitros: 'Nitros',
  transmission: 'Transmission',
};

export interface Badge {
  /** Numbers the picture of the earned badge. */
  index: number;
  /** Place in the grid. */
  position: number;
  /**
   * Must stay unique: earned badges are matched with the table by it. It also supplies the words
   * of the heading and the file name of the picture shown while the badge is unearned.
   */
  name: string;
  copy: string;
  credits: number;
  /** The least rank at which it can be earned. */
  rank: number;
}

/**
 * The order of rows is the order in the grid, whereas the first number only picks the picture.
 * 'first-race' has picture 16 but position 0, so a row can move without touching its picture.
 */
const BADGES: [index: number, name: string, copy: string, credits: number, rank: number][] = [
  [16, 'first-race', 'Race for the first time.', 200, 0],
  [18, 'first-challenge', 'Send your first challenge.', 200, 0],
  [17, 'first-upgrade', 'Upgrade your car for the first time.', 200, 0],
  [2, 'great-shifting', 'Shift at the right rpm consistently.', 350, 0],
  [13, 'speed-demon', 'Win a race by more than 100m.', 400, 0],
  [14, 'speed-demon-2', 'Win a race by more than 150m.', 500, 0],
  [6, 'record-breaker', 'Challenge more than 5 people in a week.', 250, 0],
  [11, 'car-culture', 'Complete a race with 5 cars from your garage.', 250, 0],
  [4, 'brake-master', 'Get within 10m of the stopping target.', 250, 0],
  [8, 'intermediate', 'Earn 50,000 points to become Intermediate.', 150, 0],
  [3, 'talvino-triple-crown', 'Race with all Talvino models: Pelso, Vimbra® and Duxel.', 300, 1],
  [22, 'collecting-the-checks', 'Win 5 consecutive challenges.', 300, 1],
  [0, 'setting-pace', 'Win the race portion of a challenge 5 consecutive times.', 300, 1],
  [12, 'modified', 'Win a challenge with an upgraded car.', 250, 1],
  [10, 'mod-buff', 'Spend more than 10,000 credits upgrading your car.', 350, 0],
  [21, 'up-to-the-challenge', 'Accept your first challenge.', 200, 0],
  [19, 'i-dare-you', 'Challenge someone via Facebook.', 100, 1],
  [1, 'accomplished', 'Complete 60 races.', 100, 1],
  [9, 'expert', 'Unlock the Duxel car. (need to earn 150,000 points)', 250, 1],
  [15, 'speed-demon-3', 'Reach 120mph.', 200, 2],
  [5, 'brake-master-2', 'Get within 5m of the stopping target.', 250, 0],
];

export const badges: Badge[] = BADGES.map(([index, name, copy, credits, rank], position) => ({
  index,
  position,
  name,
  copy,
  credits,
  rank,
}));
