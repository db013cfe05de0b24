import { Blank } from './Blank';
import { CarSummary } from './CarSummary';
import { ColorPicker } from './ColorPicker/ColorPicker';
import { ColorPickerDecal } from './ColorPicker/ColorPickerDecal';
import { ColorPickerLicensePlate } from './ColorPicker/ColorPickerLicensePlate';
import { ColorPickerWheel } from './ColorPicker/ColorPickerWheel';
import { Community } from './Community';
import { CommunityCarDetailsDeep } from './CommunityCarDetailsDeep';
import { CommunityUser } from './CommunityUser';
import { Customizer } from './Customizer';
import { Dashboard } from './Dashboard';
import { Dealerships } from './Dealerships';
import { Badges } from './Game/Badges';
import { CarSummary as GameCarSummary } from './Game/CarSummary';
import { CarUpgrades } from './Game/CarUpgrades';
import { Garage as GameGarage } from './Game/Garage';
import { HowToPlay } from './Game/HowToPlay';
import { Leaderboards } from './Game/Leaderboards';
import { Tutorial } from './Game/Tutorial';
import { WinsLosses } from './Game/WinsLosses';
import { Garage } from './Garage';
import { GifMaker } from './GifMaker';
import { HeightTester } from './HeightTester';
import { Login } from './Login';
import { Notifications } from './Notifications';
import { PasswordReset } from './PasswordReset';
import { Rezezi } from './Rezezi';
import { SaveCarSection } from './SaveCarSection';
import { SignUp } from './SignUp';
import { StreetView } from './StreetView';
import { StreetViewCarSelect } from './StreetViewCarSelect';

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
  gameLeaderboards: Leaderboards,
  gameWinsLosses: WinsLosses,
  gameBadges: Badges,
  gameTutorial: Tutorial,
  gameDashboard: Dashboard,
  gameGarage: GameGarage,
  gameCarSummary: GameCarSummary,
  gameCarUpgrades: CarUpgrades,
  gameHowToPlay: HowToPlay,
  streetView: StreetView,
  streetViewCarSelect: StreetViewCarSelect,
  saveCarSection: SaveCarSection,
  gifMaker: GifMaker,
  login: Login,
  signUp: SignUp,
  passwordReset: PasswordReset,
  notifications: Notifications,
  carSummary: CarSummary,
  community: Community,
  communityUser: CommunityUser,
  communityCarDetailsDeep: CommunityCarDetailsDeep,
  dealerships: Dealerships,
  rezezi: Rezezi,
};
