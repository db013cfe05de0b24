/*
 * Builds the starting values that the screens follow: the user, the opponent, the car, the
 * community, the game and the location. Each call returns a new object with its own notification
 * list, but massiveTextSettings is put in as the very object that was passed, so a change inside
 * it shows on both sides. The state type is derived from this return value, so a field added or
 * removed here changes the type with it. That is why values that may later take another type carry
 * a cast: without it, carId would not accept a number.
 */
import { modelInfos } from '../../modelInfos';
import { ObservableList } from '../../util/ObservableList';
import type { Paths } from '../../util/Paths';
import { type MassiveTextSettings, OWN_CAPTION, rezeziAngles } from '../data-provider/captions';
import type { AppNotification } from './UserData';

/**
 * The same place is kept twice, as two fields and as a pair, and nothing here keeps them in step:
 * whoever moves the place has to write both. Inside this module the name also hides the browser's
 * global Location type.
 */
interface Location {
  latitude: number;
  longitude: number;
  radius: number;
  /**
   * Latitude comes first, as in [40.7128, -74.006]. The labels name plain numbers, so the compiler
   * does not notice a swapped pair.
   */
  location: [latitude: number, longitude: number];
}

/** Shown until a login or a challenge brings real ones. */
const PLACEHOLDER_EMAIL = 'driver@example.org';
const PLACEHOLDER_OPPONENT = { first: 'Robin', last: 'Vale' };

/** Every value that the screens can follow, and what it is at first. */
export function userDefaults({ assets, defaultUserImage }: Paths, massiveTextSettings: MassiveTextSettings) {
  // The path is joined without a separator, so assets has to bring its own slash: 'static/' gives
  // 'static/images/gameUiBgCar.jpg'. The car background and the community car's picture both start
  // with it.
  const carImage = `${assets}images/gameUiBgCar.jpg`;
  // Four engine texts are taken from this first entry. The "!" only quiets the compiler: with an
  // empty list, reading edition.engineInfo below throws and no defaults are built at all.
  const edition = modelInfos[0]!;
  return {
    userId: '' as number | string,
    userNameFirst: '',
    userNameLast: '',
    userEmailAddress: PLACEHOLDER_EMAIL,
    userProfileImageUrl: defaultUserImage,
    userLoggedIn: false,
    socialLogin: false,
    facebookId: null as string | null,
    reasonToLogin: 'To save your Talvino',
    userEditingProfile: false,

    userCredits: 10000,
    totalCredits: 10000,
    totalPoints: 0,
    userRanking: 'Beginner',
    userBadges: 0,
    userWins: 0,
    userLosses: 0,
    creditsEarned: 778,
    pointsEarnedUser: 454,
    pointsEarnedOpponent: 1000,
    yourBet: 6000,
    vsChallengeCredits: 0,
    victoryBonusUser: 750,
    perfectLaunchUser: 75,
    shiftingUser: 90,
    topSpeedUser: 45,
    stoppingDistanceUser: 69,
    victoryBonusOpponent: 750,
    perfectLaunchOpponent: 80,
    shiftingOpponent: 20,
    topSpeedOpponent: 50,
    stoppingDistanceOpponent: 55,
    gameSplashMessagePostRaceSubtitle: 'YOU HAVE UNLOCKED THE TALVINO DUXEL',

    opponentNameFirst: PLACEHOLDER_OPPONENT.first,
    opponentNameLast: PLACEHOLDER_OPPONENT.last,
    opponentWins: 55,
    opponentLosses: 4,
    opponentBadges: 12,
    opponentBet: '5,000 CR CHALLENGE',
    opponentProfileImageUrl: defaultUserImage,
    opponentEmailAddress: 'Email',

    garageLocked: true,
    raceLocked: true,
    carId: undefined as number | undefined,
    carName: 'Duxel',
    carDisplayInCommunity: true,
    carShareCar: true,
    carEngineDescription: edition.engineInfo,
    carEngineDescription2: edition.engineInfo2,
    carEngineDisclaimer: edition.disclaimer,
    carEngineDisclaimer2: edition.disclaimer2,
    carBackground: carImage,
    canvasForImageDownload: undefined as HTMLCanvasElement | undefined,
    savedGarageRender: false,

    notifications: new ObservableList<AppNotification>(),
    notificationsTotal: 0,
    partsCategory: '',
    partCountInCategory: 9,
    currentPartFocus: undefined as string | undefined,
    focus: undefined as string | undefined,
    view: 'orbit',

    splashHeroTitle: 'START YOUR',
    splashHeroSubtitle: 'IMAGINATIONS.',
    splashHeroDescription: 'DREAM UP YOUR ULTIMATE TALVINO',
    totalTalvinosCustomized: 7790034,
    gifMakerSectionId: 0,
    gifMakerCaption: OWN_CAPTION,
    massiveTextSettings,
    latestGifUrl: '',
    rezeziSectionId: 0,
    rezeziAngle: 'rezezi1',
    rezeziEnvironment: 'rezezi1',
    rezeziCaption: OWN_CAPTION,
    rezeziImageUrl: undefined as string | undefined,
    captureTileOffset: rezeziAngles.rezezi1!.tileOffset,

    communityCarDetailsCarName: 'Custom Talvino',
    communityCarDetailsCarId: '' as number | string,
    communityCarDetailsUserId: '' as number | string,
    communityCarDetailsCarImage: carImage,
    communityCarDetailsCarCopyable: false,
    communityCarDetailsUserFirstName: '',
    communityCarDetailsUserLastName: '',
    communityCarDetailsUserImage: defaultUserImage,
    communitySearch: '',
    communityOrder: 'latest',
    communityFilter: '' as number | string,
    gameLeaderBoardSortOrder: 'descending',
    gameLeaderBoardSearch: '',
    gameGarageSearch: '',
    gameGarageFilter: 'All',
    gamePartCategoryName: 'upgrades',
    gamePartIndex: 0,
    /** Nothing where no upgrade is looked at. */
    gamePartCost: 0 as number | undefined,

    currentLocation: {
      latitude: 40.7128,
      longitude: -74.006,
      radius: 0,
      location: [40.7128, -74.006],
    } as Location,
  };
}

/** What the screens know of the user, and of what they do. */
export type UserState = ReturnType<typeof userDefaults>;
