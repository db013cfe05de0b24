import { Signal } from '@talvino/signal';
import { menu } from '../placeholders/menu';
import type { Links } from '../placeholders/PlaceholderScreen';
import { Blank } from './Blank';
import { CarSummary } from './CarSummary';
import { ColorPicker } from './ColorPicker/ColorPicker';
import { ColorPickerDecal } from './ColorPicker/ColorPickerDecal';
import { ColorPickerLicensePlate } from './ColorPicker/ColorPickerLicensePlate';
import { ColorPickerWheel } from './ColorPicker/ColorPickerWheel';
import { CommunityCarDetailsDeep } from './CommunityCarDetailsDeep';
import { CommunityUser } from './CommunityUser';
import { Customizer } from './Customizer';
import { Dashboard } from './Dashboard';
import { Dealerships } from './Dealerships';
import { Garage } from './Garage';
import { HeightTester } from './HeightTester';
import { Login } from './Login';
import { Notifications } from './Notifications';
import { PasswordReset } from './PasswordReset';
import { SaveCarSection } from './SaveCarSection';
import { SignUp } from './SignUp';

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
  heightTester: HeightTester,
  garage: Garage,
  dashboard: Dashboard,
  colorPicker: ColorPicker,
  colorPickerDecal: ColorPickerDecal,
  colorPickerWheel: ColorPickerWheel,
  colorPickerLicensePlate: ColorPickerLicensePlate,
  customizer: Customizer,
  gameLeaderboards: searchable('Leaders', { friends: 'gameLeaderboardsFacebook' }),
  gameWinsLosses: menu('Wins and losses'),
  gameBadges: menu('Badges'),
  gameTutorial: menu('Tutorial'),
  gameDashboard: Dashboard,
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
  saveCarSection: SaveCarSection,
  gifMaker: switchable('Gif maker', { 'change car': 'gifMakerCarSelect', preview: 'moviePreview' }),
  login: Login,
  signUp: SignUp,
  passwordReset: PasswordReset,
  notifications: Notifications,
  carSummary: CarSummary,
  community: searchable('Community'),
  communityUser: CommunityUser,
  communityCarDetailsDeep: CommunityCarDetailsDeep,
  dealerships: Dealerships,
  rezezi: class extends switchable('Merchandise', { car: 'rezeziCarSelect', preview: 'rezeziPreview' }) {
    readonly introText = this.title;
    readonly rezeziCopy = 'MERCHANDISE';
  },
};
