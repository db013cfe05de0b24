/*
 * Checks the catalogue, the saved form of a car and the behaviour of the current car against a
 * common test catalogue. The first tests send cars through Car and dehydrateParts, or look at
 * pictures and names. The later group loads, changes and restores a CurrentCarModel, watching its
 * signals, its snapshot and its hash. Each test makes its own cars, but CarData is shared by all,
 * so a test that altered a catalogue part would disturb the others.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { allData } from '../testing/catalogue';
import { Car, dehydrateParts } from './Car';
import { CarData } from './CarData';
import { CurrentCarModel } from './CurrentCar';
import { getImagesFromCaptureResponse } from './car-pictures';
import type { SavedCar } from './records';

// Has to run before any car is made, since parts are looked up in the catalogue by their ids.
beforeAll(() => CarData.init(allData()));

/**
 * Parts are given as JSON text, and fields of `record` replace the defaults before them.
 */
const carOf = (parts: unknown, record: SavedCar = {}) =>
  new Car({ id: 42, model: 'duxel', parts: JSON.stringify(parts), ...record });

test('the catalogue keeps its lists in order and knows no part without a category', () => {
  expect(CarData.decals.map(({ _id }) => _id)).toEqual(['decal-1', 'decal0', 'decal1', 'decal2']);
  // By the alphabet the first slug would come last, after a to d; the expected order puts it in
  // front.
  expect(CarData.parts['body-kits']?.map(({ slug }) => slug)).toEqual([
    'no-body-kit-in-particular',
    ...['a', 'b', 'c', 'd'],
  ]);
  expect(CarData.partsByID.lost).toBeUndefined();
  expect(CarData.getDefaultPartIdByCategory('spoilers', 'duxel')).toBeNull();
  expect(CarData.environments[0]?.thumbnail).toBe('tarmac.jpg');
});

test('a car goes into its saved form and back without losing a part, a paint, a decal or a plate', () => {
  const saved = {
    colors: { _id: 'red', customData: { diffuse: 7 } },
    decals: { _id: 'decal1', customData: { projector: 1, texture: 'x.png' } },
    'license-plates': { _id: 'plate', customData: { text: 'MINE' } },
    spoilers: { _id: 'wing' },
  };
  const car = carOf(saved);
  expect(car.parts.current.colors).toMatchObject({ name: 'Race Red', category: 'colors' });
  // The second round starts from the result of the first, so a loss that shows only on reloading
  // is found as well.
  const again = dehydrateParts(carOf(dehydrateParts(car.parts.current)).parts.current);
  // toMatchObject allows further entries beside the saved ones; the exact comparison that follows
  // then shows that the second round changes nothing.
  expect(again).toMatchObject(saved);
  expect(again).toEqual(dehydrateParts(car.parts.current));
});

test('a car without a plate gets one that looks as the catalogue says, with its own text', () => {
  const plate = carOf({}).parts.current['license-plates'];
  expect(plate).toMatchObject({
    _id: 'plate',
    meshId: 'licensePlates/plain',
    customData: { text: 'TALVINO' },
  });
});

test.each([
  ['text within text', { customData: JSON.stringify('{"projector":1}') }, { projector: 1 }],
  ['broken text', { customData: '{"projector"' }, {}],
  ['a retired part', { customData: '{"retired":true}' }, undefined],
])('parameters from %s', (_name, decal, expected) => {
  // Silences console.error, so that broken parameters do not fill the output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(carOf({ decals: decal }).decals?.customData).toEqual(expected);
});

// The three cases are a paint found by its name, one marked as not standard, and one with neither,
// which shows as Grey.
test.each<[paint: object, name: string]>([
  [{ paintName: 'red' }, 'Race Red'],
  [{ paintName: 'grey', standardColor: false }, 'Custom Color'],
  [{ diffuse: 7 }, 'Grey'],
])('a car saved with the paint %j shows the colour as %s', (customData, name) => {
  expect(carOf({ colors: { customData } }).parts.current.colors?.name).toBe(name);
});

test('only pictures that the server has made get an address', () => {
  const answer = { destination: 'car', filenames: { small: 'a.jpg' } } as const;
  // Sizes without a file name become null, so a caller can tell them from an address.
  expect(getImagesFromCaptureResponse(answer)).toEqual({
    small: '/cloud/car/a.jpg',
    medium: null,
    large: null,
  });
});

test('the saved form drops the text that older parameters came from', () => {
  const customData = '{"a":1,"originalString":"x"}';
  // Only originalString goes; the remaining parameters stay text, and the category is not repeated
  // because it is the key.
  expect(dehydrateParts({ wheels: { category: 'wheels', customData } })).toEqual({
    wheels: { customData: '{"a":1}' },
  });
});

test.each<[name: string, record: SavedCar, picture: string]>([
  ['saved', { id: 42 }, '/cloud/car/42_600x325.jpg'],
  ['rendered', { id: 42, imageID: 7 }, '/cloud/car/42_600x325_7.jpg'],
  ['new', { id: '' }, '/cloud/defaults/car-select-duxel.jpg'],
])('picture of a %s car', (_name, record, picture) => {
  expect(carOf({}, record).images.medium).toBe(picture);
});

test('a record from outside replaces none of the car’s operations', () => {
  const car = new CurrentCarModel();
  // JSON.parse makes "__proto__" an ordinary property of the record, whereas an object literal
  // would set the prototype. Only so does the record carry the name into `load`.
  car.load(
    JSON.parse('{"model":"duxel","save":"x","load":1,"saveSuccessSignal":2,"__proto__":{"hashCar":3}}'),
  );
  // Identity with the prototype's method shows that the text "x" from the record has not covered
  // it.
  expect(car.save).toBe(CurrentCarModel.prototype.save);
  expect(car.hashCar()).toMatch(/^car_/);
  expect(car.saveSuccessSignal.listenerCount).toBe(0);
});

describe('the current car', () => {
  test('tells of a changed part, also before any car was loaded', () => {
    const car = new CurrentCarModel();
    const changed = vi.fn();
    car.partsChangedSignal.add(changed);
    car.saveCarPaint({ paintName: 'red' });
    expect(car.parts.current.colors).toMatchObject({ name: 'Race Red', slug: 'red' });
    // Two calls are expected: one with the change and its count, and a second one without
    // arguments. Listeners therefore have to cope with an undefined change.
    expect(changed.mock.calls).toEqual([[expect.objectContaining({ count: 1 })], []]);
  });

  test('counts one custom part less when the default comes back', () => {
    const car = new CurrentCarModel();
    car.newCar('duxel');
    // Makes the colour a custom one before the listener is added, so that only the return to grey
    // is counted.
    car.saveCarPaint({ standardColor: false });
    const counts: (number | undefined)[] = [];
    car.partsChangedSignal.add((change) => counts.push(change?.count));
    const before = car.parts.customPartsCount();
    car.parts.set({ ...CarData.partsByID.grey! });
    expect(counts).toEqual([before - 1]);
  });

  test('goes back to its snapshot, and knows what differs from it', () => {
    const car = new CurrentCarModel();
    car.newCar('duxel');
    // With nothing changed since the car was made, there is nothing to put back.
    expect(car.loadSnapshot()).toEqual([]);
    const { colors } = car.parts.current;
    car.saveSnapshot();
    car.saveCarPaint({ paintName: 'red' });
    car.parts.set({ ...CarData.partsByID.wing! });
    // The difference lists what the snapshot holds: the old colour is in it, but the spoiler is
    // not, because the snapshot has none.
    expect(car.getPartsSnapshotDiff()).toEqual([colors]);
    car.loadSnapshot();
    // toBe asks for the same object and not just an equal one, while the added spoiler has to be
    // gone.
    expect(car.parts.current.colors).toBe(colors);
    expect(car.parts.current.spoilers).toBeUndefined();
  });

  test('wears copies: neither the catalogue nor the garage gets what is only tried on', () => {
    const car = new CurrentCarModel();
    const inGarage = carOf({ wheels: { _id: 'rim' } });
    car.load(inGarage);
    car.saveWheelsMaterialPaint({ diffuse: 1 });
    // The finish was changed on the loaded copy, so the car in the garage still has empty
    // parameters.
    expect(inGarage.parts.current.wheels?.customData).toEqual({});
    car.newCar('duxel');
    car.parts.set(CarData.partsByID.rim!);
    car.saveWheelsMaterialPaint({ diffuse: 1 });
    // Choosing the same part again keeps the finish.
    car.parts.set(CarData.partsByID.rim!);
    expect(car.parts.current.wheels?.customData).toEqual({ diffuse: 1 });
    // The finish lives on the worn copy alone, although the catalogue's own object was passed to
    // `set` twice.
    expect(CarData.partsByID.rim?.customData).toEqual({});
  });

  test('keeps what it knows of its saved state and its parts, and nothing of another car’s', () => {
    const car = new CurrentCarModel();
    car.load({ id: 5, model: 'duxel' });
    // Taken as the saved state against which hasCarChanged compares.
    car.hashCar();
    car.saveSnapshot();
    // The id is the same, so the hash taken before stays valid and the new wheels count as a
    // change.
    car.load({ id: 5, model: 'duxel', parts: { wheels: { _id: 'rim' } } });
    expect(car.hasCarChanged()).toBe(true);
    car.load({ id: 6, model: 'duxel' });
    // With another id both the hash and the snapshot of car 5 are dropped; otherwise car 6 would
    // seem changed or get foreign parts.
    expect([car.hasCarChanged(), car.loadSnapshot()]).toEqual([false, []]);
  });

  test('comes back after other cars with its unsaved changes and its newest pictures', () => {
    const car = new CurrentCarModel();
    car.load({ id: 5, model: 'duxel', name: 'Five', imageID: 1, public: false });
    car.hashCar();
    // Comes after hashCar, so the red paint is an unsaved change that the record has to carry
    // along.
    car.saveCarPaint({ paintName: 'red' });
    car.images = { small: null, medium: 'new.jpg', large: null };
    const record = car.toRecord();
    car.load({ id: 6, model: 'duxel' });
    car.load(record);
    // The picture set by hand wins over the one that would follow from imageID 1.
    expect(car).toMatchObject({ id: 5, name: 'Five', public: false, images: { medium: 'new.jpg' } });
    expect([car.parts.current.colors?.slug, car.hasCarChanged()]).toEqual(['red', true]);
  });

  test('loads every car but itself', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const car = new CurrentCarModel();
    car.load({ id: 5, model: 'duxel', name: 'Five' });
    const changed = vi.fn();
    car.changedSignal.add(changed);
    // Loading the car into itself must neither empty it nor announce a change: the single call
    // counted below shows that the listener ran once, with id and name still in place.
    car.load(car);
    expect([car.id, car.name, changed.mock.calls.length]).toEqual([5, 'Five', 1]);
  });
});
