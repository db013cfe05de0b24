/*
 * Fetches server data through Ajax and puts the community cars, the catalogue and the splash
 * slides into the shared CommunityData, CarData and copy.splash; a user is handed to the caller as
 * a new object instead. loadCommunity and loadSplash tell the caller of a failure, while loadUser
 * and loadData only log it and never run their callback. getDataURLs requests nothing itself: it
 * pairs addresses with callbacks that fill the same shared data.
 */
import { settings } from '../settings';
import { Ajax } from '../util/Ajax';
import { type AllData, CarData } from './CarData';
import { CommunityData } from './CommunityData';
import { copy, type SplashSlide } from './copy';
import { loadCar } from './load-car';
import { type ListOptions, QueryGenerator } from './QueryGenerator';
import type { SavedCar, UserRecord } from './records';
import { User } from './User';

interface SplashAnswer {
  total_cars: number;
  objects: SplashSlide[];
}

const DEFAULTS = { sort: 'latest', search: '', filter: '', limit: 20, page: 0 };
const SPLASH = '/api/v1/splash/?limit=0&format=json';

const nameOf = (car: SavedCar | null) => (car?.name ?? '').trim().toLowerCase();
/**
 * The splash count is text that may hold thousands separators: '1,234' gives 1234, where Number
 * alone would give NaN.
 */
const countOf = (text: string) => Number(text.replaceAll(',', ''));

function addSlides({ objects }: SplashAnswer): void {
  // A slide without a file keeps undefined instead of getting the bare cloud address.
  const stored = (file?: string) => file && settings.CLOUD_URL + file;
  for (const slide of objects) {
    const titleImage = stored(slide.titleImage);
    copy.splash.slides.push({
      ...slide,
      titleImage,
      backgroundImage: stored(slide.backgroundImage) ?? '',
    });
  }
}

/** What the app server answers without a login, too. */
export const DataLoader = {
  loadCar,

  loadCommunity(
    options: ListOptions,
    callback: (error?: string, community?: typeof CommunityData) => void,
  ): void {
    const query = { ...DEFAULTS, ...options };
    const url = `${settings.DB_URL}/api/v1/car/${QueryGenerator(query)}&format=json`;
    Ajax<{ objects?: SavedCar[]; meta?: { total_count: number } }>(
      { url, json: {} },
      (error, _response, answer) => {
        if (error || !Array.isArray(answer?.objects)) {
          callback('Failed to load community data.');
          return;
        }
        const records = answer.objects;
        // Orders only the records of this answer, ignoring case and outer spaces. Null records and
        // missing names count as empty text and come first.
        if (query.sort === 'alphabetical') records.sort((a, b) => nameOf(a).localeCompare(nameOf(b)));
        // The total may exceed the records at hand, since the query asks for one page; without a
        // total the records themselves are counted.
        CommunityData.init(records, answer.meta?.total_count ?? records.length);
        callback(undefined, CommunityData);
      },
    );
  },

  loadUser(id: number | string, callback: (user: User) => void): void {
    const url = `${settings.DB_URL}/api/v1/user/${encodeURIComponent(id)}/`;
    Ajax<UserRecord>({ url, json: {} }, (error, _response, record) => {
      if (error || !record) console.error('Failed to load user data.', error);
      else callback(new User(record));
    });
  },

  /** Fills the catalogue. */
  loadData(callback: () => void): void {
    Ajax<AllData>({ url: settings.ALL_DATA_URL, json: {} }, (error, _response, allData) => {
      if (error || !allData) {
        console.error('Failed to load car data.');
        return;
      }
      CarData.init(allData);
      callback();
    });
  },

  loadSplash(onSuccess: () => void, onFailure: () => void): void {
    Ajax<SplashAnswer>({ url: settings.DB_URL + SPLASH, json: {} }, (error, _response, answer) => {
      if (error || !answer?.objects) {
        onFailure();
        return;
      }
      // Emptied in place, and only after a usable answer, so a failed request keeps the old
      // slides.
      copy.splash.slides.length = 0;
      copy.splash.count = String(answer.total_cars + countOf(copy.splash.count));
      addSlides(answer);
      onSuccess();
    });
  },

  /** The same for a loader that fetches several files at once. */
  getDataURLs() {
    return [
      {
        url: settings.DB_URL + SPLASH,
        callback(answer: SplashAnswer) {
          copy.splash.count = (answer.total_cars + countOf(copy.splash.count)).toLocaleString('en-US');
          addSlides(answer);
        },
      },
      { url: settings.ALL_DATA_URL, callback: (allData: AllData) => CarData.init(allData) },
    ];
  },
};
