type Transform = (value: number) => number;
type Numbers<Key extends string> = { [K in Key]: number };

/** An object whose changes its echoes follow. */
export type Echoed<Key extends string> = Numbers<Key> & { echoes?: Echo<Key>[] };

/** A copy of some numbers of another object that follows their changes, mirrored or scaled if it has transforms. */
export type Echo<Key extends string> = Numbers<Key> & {
  original: Echoed<Key>;
  /** One for each key. */
  transforms?: readonly Transform[];
};

export function getEcho<Key extends string>(
  object: Echoed<Key>,
  keys: readonly Key[],
  transforms?: readonly Transform[],
): Echo<Key> {
  if (transforms && transforms.length !== keys.length) {
    throw new Error('You must have one transform per value key');
  }
  const numbers = Object.fromEntries(keys.map((key, i) => [key, transform(object[key], i, transforms)]));
  const echo = { ...(numbers as Numbers<Key>), original: object, transforms };
  object.echoes ??= watch(object, keys);
  object.echoes.push(echo);
  return echo;
}

const transform = (value: number, position: number, transforms?: readonly Transform[]) =>
  transforms ? transforms[position]!(value) : value;

function watch<Key extends string>(object: Numbers<Key>, keys: readonly Key[]): Echo<Key>[] {
  const echoes: Echo<Key>[] = [];
  keys.forEach((key, i) => {
    let stored: number = object[key];
    Object.defineProperty(object, key, {
      enumerable: true,
      get: () => stored,
      set(value: number) {
        stored = value;
        for (const echo of echoes) Object.assign(echo, { [key]: transform(value, i, echo.transforms) });
      },
    });
  });
  return echoes;
}

/** Races are replayed from their curves: an engine that spoils them must not race at all. */
function checkEchoes(): void {
  const point = { x: 11 };
  const same = getEcho(point, ['x']);
  const mirrored = getEcho(point, ['x'], [(x) => 20 - x]);
  const isRight = same.x === 11 && mirrored.x === 9;
  point.x = 13;
  if (!isRight || same.x !== 13 || mirrored.x !== 7) throw new Error('Nope.');
}
checkEchoes();
