/*
 * Runs StreetViewController against a hand-made controller whose data provider, renderer and
 * navigation are mocks. `search` makes both data provider mocks answer synchronously, so
 * expectations can follow a search at once. One controller serves the whole file and only the
 * records of calls are cleared between tests, so a lasting return value set in one test must be
 * put back there.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PlacePrediction } from '../data-provider/maps';
import type { ViewsAndUI } from '../ViewsAndUI';
import { StreetViewController } from './StreetViewController';

// `whenReady` drops its callback, so the position of the device is never asked for and searches
// here run without bounds.
vi.mock('@talvino/host/host', () => ({
  host: { whenReady: () => {}, geolocation: { getCurrentPosition: () => {} } },
}));

type Search = (query: string, options: object, answer: (error?: Error, places?: object[]) => void) => void;

const place = (id: string) => ({ id, place_id: id, terms: [] });
const found = (id: string): PlacePrediction => ({
  ...place(id),
  location: [1, 2],
  panorama: { id: `pano-${id}`, latitude: 1, longitude: 2, tiles: {} },
});

const button = { toggle: false, onSelect: vi.fn() };
const preset = { location: { location: [-22.98, -43.18] }, onSelect: () => {} };
/**
 * A value of 0 means the overlay counts as closed, so a `toggle` of true can only come from an
 * explicit wish to close it.
 */
const overlay = { animationValue: { value: 0 }, buttons: [preset] };
const controller = {
  alert: vi.fn(),
  analytics: { report: vi.fn() },
  pleaseWait: { show: vi.fn(), hide: vi.fn() },
  dataProvider: {
    cachedAutoCompleteAddress: vi.fn<Search>(),
    googleFilteredPanoramas: vi.fn(),
    setDataStreetViewResults: vi.fn(),
  },
  grid: { showStreetViewResults: vi.fn() },
  navigation: { getCurrentSectionName: vi.fn(() => 'streetView'), go: vi.fn() },
  Renderer: {
    showStreetViewByCurrentLocation: vi.fn(),
    showStreetViewByLocation: vi.fn(),
    showStreetViewPanorama: vi.fn(),
  },
  sideBar: { getStreetView: () => ({ topLocationsButton: button }) },
  tutorials: {
    isVisible: () => false,
    getStreetViewLocationsOverlay: () => overlay,
    showStreetViewLocationsOverlay: vi.fn(),
    showBlank: vi.fn(),
  },
};
const streetViewUI = new StreetViewController(controller as unknown as ViewsAndUI);
// Clearing forgets calls but keeps implementations, so the section name stays 'streetView' unless
// a test changes it.
beforeEach(() => vi.clearAllMocks());

/** Searches where the maps know some places, of which some can be seen. */
function search(places: object[] | undefined, seen: PlacePrediction[] = []): void {
  const { dataProvider } = controller;
  // Undefined places stand for a failed request, an empty array for a request that worked and
  // found nothing.
  dataProvider.cachedAutoCompleteAddress.mockImplementation((_query, _options, answer) =>
    places ? answer(undefined, places) : answer(new Error('offline')),
  );
  dataProvider.googleFilteredPanoramas.mockImplementation((_places, answer) => answer(seen));
  streetViewUI.onSearchStreetView('waterloo');
}

test('the only place that can be seen is shown at once', () => {
  search(['a', 'b', 'c', 'd', 'e', 'f'].map(place), [found('b')]);
  // Six places go in and only the first four are asked about, in their order.
  const [asked] = controller.dataProvider.googleFilteredPanoramas.mock.lastCall!;
  expect(asked).toEqual(['a', 'b', 'c', 'd'].map(place));
  // The location comes from the place itself; the panorama hands over just its id and tiles.
  const panorama = { location: [1, 2], id: 'pano-b', tiles: {} };
  expect(controller.Renderer.showStreetViewPanorama).toHaveBeenCalledWith(panorama);
  expect(controller.navigation.go).not.toHaveBeenCalled();
});

test('several places, or none, are listed; a list that stands is filled anew', () => {
  const { navigation, grid, dataProvider } = controller;
  const seen = [found('a'), found('b')];
  search([place('a'), place('b')], seen);
  expect(dataProvider.setDataStreetViewResults).toHaveBeenCalledWith(seen);
  expect(navigation.go).toHaveBeenCalledExactlyOnceWith('streetViewResults');
  // Once is enough: with no single result to show, `offer` reads the section name a single time.
  navigation.getCurrentSectionName.mockReturnValueOnce('streetViewResults');
  search([place('a')], []);
  expect(grid.showStreetViewResults).toHaveBeenCalledOnce();
  // The one call is still that of the first search; the second filled the list in place.
  expect(navigation.go).toHaveBeenCalledOnce();
});

test('a place that is found, or chosen from the well-known ones, does not stay behind an older list', () => {
  const { navigation, Renderer } = controller;
  navigation.getCurrentSectionName.mockReturnValue('streetViewResults');
  search([place('a')], [found('a')]);
  streetViewUI.showDefaultLocationsOverlay();
  // Both calls above needed the lasting value, because the mock does not follow `go`. It is put
  // back before the expectations, so that a failing one cannot spoil later tests.
  navigation.getCurrentSectionName.mockReturnValue('streetView');
  expect(navigation.go.mock.calls).toEqual([['streetView'], ['streetView']]);
  expect(Renderer.showStreetViewPanorama).toHaveBeenCalledAfter(navigation.go);
});

test.each([
  ['an error', undefined],
  ['no place', []],
])('a search that ends in %s says so and gives the screen back', (_what, places) => {
  search(places);
  expect(controller.alert).toHaveBeenCalledOnce();
  expect(controller.pleaseWait.hide).toHaveBeenCalledOnce();
});

test.each([
  ['streetView', 1],
  ['customizer', 0],
])("the user's own place is looked for in %s %d times", (section, times) => {
  // The single value is used up by `isLeft`; when the search for the position goes on,
  // `leaveResults` reads the default again.
  controller.navigation.getCurrentSectionName.mockReturnValueOnce(section);
  streetViewUI.changeToLocationServicesLocation();
  expect(controller.Renderer.showStreetViewByCurrentLocation).toHaveBeenCalledTimes(times);
});

test('a preset place closes the list when it has come, and an error keeps it open', () => {
  const { Renderer, analytics, alert } = controller;
  streetViewUI.showDefaultLocationsOverlay();
  // `showDefaultLocationsOverlay` has replaced the empty `onSelect` of the preset by one that
  // shows the place.
  preset.onSelect();
  const [location, options, done] = Renderer.showStreetViewByLocation.mock.lastCall!;
  expect([location, options]).toEqual([[-22.98, -43.18], { anySource: true }]);
  done(new Error('fog'));
  expect(alert).toHaveBeenCalledWith('fog');
  expect(button.onSelect).not.toHaveBeenCalled();
  done();
  expect(analytics.report).toHaveBeenCalledExactlyOnceWith('street view:street');
  // Closing sets `toggle` to true before the button is pressed, even though the overlay's value is
  // 0.
  expect([button.toggle, button.onSelect.mock.calls.length]).toEqual([true, 1]);
});
