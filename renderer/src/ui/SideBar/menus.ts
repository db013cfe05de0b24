import { Signal } from '@talvino/signal';
import { menu } from '../placeholders/menu';
import type { Links } from '../placeholders/PlaceholderScreen';
import { Blank } from './Blank';

/** A menu whose lists can be searched. */
const searchable = (title: string, links: Links = {}) =>
  class extends menu(title, links) {
    readonly searchField = { resetSearchSignal: new Signal() };
  };

/** A menu that works only while its section shows. */
const switchable = (title: string, links: Links) =>
  class extends menu(title, links) {
    enable(): void {
      for (const button of Object.values(this.buttons)) button.enable();
    }

    disable(): void {
      for (const button of Object.values(this.buttons)) button.disable();
    }
  };

const race: Links = { garage: 'gameGarage', upgrades: 'gameCarUpgrades', 'how to': 'gameHowToPlay' };

/** The side bar's menus, by the names that sections call them. */
export const sideBarContentClasses = {
  blank: Blank,
  heightTester: menu('Heights'),
  garage: menu('Garage', { customizer: 'customizer' }),
  dashboard: menu('Dashboard', {
    customizer: 'customizer',
    community: 'community',
    notifications: 'notifications',
    'log in': 'loginOptions',
    'log out': 'logOut',
    profile: 'editProfile',
  }),
  colorPicker: menu('Paint', { done: 'customizer' }),
  colorPickerDecal: menu('Decals', { done: 'customizer' }),
  colorPickerWheel: menu('Wheels', { 'all wheels': 'customizerGrid:wheels', done: 'customizer' }),
  colorPickerLicensePlate: menu('Plate', { done: 'customizer' }),
  customizer: class extends menu('All parts') {
    changeTitle(title: string): void {
      this.title.changeText(title.toUpperCase());
    }

    showPartsCounter(done?: () => void): void {
      done?.();
    }

    hidePartsCounter(done?: () => void): void {
      done?.();
    }
  },
  gameLeaderboards: searchable('Leaders', { friends: 'gameLeaderboardsFacebook' }),
  gameWinsLosses: menu('Wins and losses'),
  gameBadges: menu('Badges'),
  gameTutorial: menu('Tutorial'),
  gameDashboard: menu('Race', {
    start: 'race',
    badges: 'gameBadges',
    'wins/losses': 'gameWinsLosses',
    leaders: 'gameLeaderboards',
    ...race,
  }),
  gameGarage: menu('Garage'),
  gameCarSummary: class extends menu('Your car', { 'start race': 'game', ...race }) {
    changeStartButtonLabel(text: string): void {
      this.buttons['start race']?.setTextInstant(text);
    }
  },
  gameCarUpgrades: menu('Upgrades'),
  gameHowToPlay: menu('How to play'),
  streetView: menu('Street view', { places: 'streetViewResults', car: 'streetViewCarSelect' }),
  streetViewCarSelect: menu('Choose a car'),
  saveCarSection: class extends menu('Save', {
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
  gifMaker: switchable('Gif maker', { 'change car': 'gifMakerCarSelect', preview: 'moviePreview' }),
  login: menu('Log in', {
    email: 'loginEmail',
    'sign up': 'signUpEmail',
    'forgot password': 'passwordReset',
  }),
  signUp: menu('Sign up'),
  passwordReset: menu('Reset password'),
  notifications: menu('Notifications'),
  carSummary: menu('Summary', { dealers: 'dealerships' }),
  community: searchable('Community'),
  communityUser: menu('All cars of this user'),
  communityCarDetailsDeep: menu('Car', { details: 'communityCarDetailsDeepUI', customizer: 'customizer' }),
  dealerships: menu('Dealers', { summary: 'dealershipSummary' }),
  rezezi: class extends switchable('Merchandise', { car: 'rezeziCarSelect', preview: 'rezeziPreview' }) {
    readonly introText = this.title;
    readonly rezeziCopy = 'MERCHANDISE';
  },
};
