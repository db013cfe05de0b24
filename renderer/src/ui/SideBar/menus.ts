import { Signal } from '@talvino/signal';
import { Blank, type Links, PlaceholderScreen, type ScreenOptions } from '../placeholders/PlaceholderScreen';
import { screen } from '../placeholders/screen';

/** A menu whose lists can be searched. */
const searchable = (title: string, links: Links = {}) =>
  class extends PlaceholderScreen {
    readonly searchField = { resetSearchSignal: new Signal() };

    constructor(options: ScreenOptions) {
      super(options, title, links);
    }
  };

/** A menu that works only while its section shows. */
const switchable = (title: string, links: Links) =>
  class extends PlaceholderScreen {
    constructor(options: ScreenOptions) {
      super(options, title, links);
    }

    enable(): void {
      for (const button of Object.values(this.buttons)) button.enable();
    }

    disable(): void {
      for (const button of Object.values(this.buttons)) button.disable();
    }
  };

const race: Links = { garage: 'gameGarage', upgrades: 'gameCarUpgrades', 'how to': 'gameHowToPlay' };

/** The side bar's menus. */
export const sideBarContentClasses = {
  blank: Blank,
  dashboard: screen('Dashboard', {
    customizer: 'customizer',
    community: 'community',
    notifications: 'notifications',
    'log in': 'loginOptions',
    'log out': 'logOut',
    profile: 'editProfile',
  }),
  customizer: class extends screen('All parts') {
    changeTitle(title: string): void {
      this.title.changeText(title.toUpperCase());
    }
  },
  colorPicker: screen('Paint', { done: 'customizer' }),
  colorPickerDecal: screen('Decals', { done: 'customizer' }),
  colorPickerWheel: screen('Wheels', { 'all wheels': 'customizerGrid:wheels', done: 'customizer' }),
  colorPickerLicensePlate: screen('Plate', { done: 'customizer' }),
  carSummary: screen('Summary', { dealers: 'dealerships' }),
  dealerships: screen('Dealers', { summary: 'dealershipSummary' }),
  notifications: screen('Notifications'),
  login: screen('Log in', {
    email: 'loginEmail',
    'sign up': 'signUpEmail',
    'forgot password': 'passwordReset',
  }),
  signUp: screen('Sign up'),
  passwordReset: screen('Reset password'),
  saveCarSection: class extends screen('Save', {
    delete: (controller) =>
      controller.deleteCurrentCar((ok) => {
        if (ok) controller.navigation.go('customizer', () => {});
        else controller.alert('Your car could not be deleted.');
      }),
  }) {
    setDeleteState(isOn: boolean): void {
      if (isOn) this.buttons.delete?.enable();
      else this.buttons.delete?.disable();
    }
  },
  community: searchable('Community'),
  communityUser: screen('All cars of this user'),
  communityCarDetailsDeep: screen('Car', { details: 'communityCarDetailsDeepUI', customizer: 'customizer' }),
  garage: screen('Garage', { customizer: 'customizer' }),
  gifMaker: switchable('Gif maker', { 'change car': 'gifMakerCarSelect', preview: 'moviePreview' }),
  streetView: screen('Street view', { places: 'streetViewResults', car: 'streetViewCarSelect' }),
  streetViewCarSelect: screen('Choose a car'),
  rezezi: class extends switchable('Merchandise', { car: 'rezeziCarSelect', preview: 'rezeziPreview' }) {
    readonly introText = this.title;
    readonly rezeziCopy = 'MERCHANDISE';
  },
  gameDashboard: screen('Race', {
    start: 'race',
    badges: 'gameBadges',
    'wins/losses': 'gameWinsLosses',
    leaders: 'gameLeaderboards',
    ...race,
  }),
  gameCarSummary: class extends screen('Your car', { 'start race': 'game', ...race }) {
    changeStartButtonLabel(text: string): void {
      this.buttons['start race']?.setTextInstant(text);
    }
  },
  gameBadges: screen('Badges'),
  gameWinsLosses: screen('Wins and losses'),
  gameLeaderboards: searchable('Leaders', { friends: 'gameLeaderboardsFacebook' }),
  gameGarage: screen('Garage'),
  gameCarUpgrades: screen('Upgrades'),
};
