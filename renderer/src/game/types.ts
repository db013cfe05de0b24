import type { Signal } from '@talvino/signal';
import type { UserState } from '../controllers/account/userDefaults';
import type { GamedoniaUser } from '../controllers/data-provider/game';
import type { WinnerCode } from './config';
import type { RaceDataModel } from './utils/RaceDataModel';

/** What the parts of the race know of each other, and of the services that they talk to. */

export type StartGrade = 'slow' | 'okay' | 'good' | 'perfect' | 'spinout';
export type ShiftGrade = 'early' | 'okay' | 'good' | 'perfect' | 'late';

export interface RacePoints {
  victoryBonus: number;
  perfectLaunch: number;
  shifting: number;
  topSpeed: number;
  stoppingDistance: number;
  pointsEarned: number;
}

export interface DistanceEvent {
  /** Metres from the start. */
  distance: number;
  action: () => void;
}

/** A turning part of the drivetrain; speeds in revolutions per minute, negative when it turns the other way. */
export interface WheelState {
  readonly rpm: number;
  /** Metres. */
  readonly radius: number;
}

/** One car's simulation, as rig, camera, sound, dashboard and the race's flow see it. */
export interface RaceSimulation {
  readonly name?: string;
  readonly wheels: readonly WheelState[] & Readonly<Record<'engineOut' | 'tireOut', WheelState>>;
  readonly engine: WheelState;
  /** One turn is one metre, so minus its speed is metres a minute. */
  readonly road: WheelState;
  /** 0 is neutral, until the launch. */
  readonly gear: number;
  readonly shifting: boolean;
  readonly inputNitro: { readonly value: number };
  /** Metres per step, per step. */
  readonly acceleration: number;
  readonly tirePosition: number;
  readonly lastTirePosition: number;
  /** Radians. */
  readonly tireAngle: number;
  readonly shocksFront: { readonly x: number; readonly y: number };
  readonly shocksBack: { readonly x: number; readonly y: number };
  readonly gasHasBeenPressed: boolean;
  readonly playbackMode: boolean;
  readonly started: boolean;
  /** The recording is over, and the replayed car rolls on for ever without braking. */
  readonly isAbandoned: boolean;
  readonly distanceEvents: readonly DistanceEvent[];
  /** The launch first, then the shift out of each gear. */
  readonly shiftGrades: readonly (StartGrade | ShiftGrade | undefined)[];
  readonly points: { getPoints(): RacePoints };
  /** What is replayed, and whose bonuses are driven with. */
  readonly raceData: RaceDataModel;
  readonly newRaceData: RaceDataModel;
  readonly startEvaluationSignal: Signal<[StartGrade]>;
  readonly shiftEvaluationSignal: Signal<[ShiftGrade]>;
  calculateIdealShiftingRpms(): readonly number[];
  userInput(code: number): void;
  logFinishTime(): void;
  /** Counts the car as stopped; it tells so once. */
  endRace(): void;
  start(): void;
  reset(): void;
  dispose(): void;
}

/** A control of the dashboard. The race's phases replace these to change what it does. */
export interface ControlHooks {
  onDown(): void;
  onUp(): void;
  onSelect(): void;
}

export const challengeStatus = {
  PENDING: 0,
  PLAYED: 1,
  REJECTED: 2,
  EXPIRED: 3,
  RETURNED_CREDITS: 4,
  DONE: 5,
  EXPIRED_AND_ACKNOWLEDGED: 6,
} as const;
export type ChallengeStatus = (typeof challengeStatus)[keyof typeof challengeStatus];

interface ChallengeSide {
  userId: number | string;
  email: string;
  nameFirst: string;
  nameLast: string;
  /** Null until that side has raced. */
  racePoints: RacePoints | null;
}

export interface ChallengeSender extends ChallengeSide {
  carId: number | string;
  imageURL: string;
  wins: number;
  losses: number;
  /** How many they have. */
  badges: number;
}

/** A race against another player's recorded one, as the game backend keeps it. */
export interface ChallengeRecord {
  /** Given by the backend. */
  _id?: string;
  _acl?: object;
  /** Of its last change: the backend takes the same one for a repetition. */
  key?: string;
  user: ChallengeSender;
  opponent: ChallengeSide;
  bet: number;
  /** The sender's race, as `RaceDataModel` writes it. */
  race: string | null;
  status: ChallengeStatus;
  date: Date | string | null;
  /** Null until it is played. */
  winner: WinnerCode | null;
  viaEmail: boolean;
  /** Leads from the link in an e-mail to this record. */
  emailId: string | null;
}

/** Names what tells the user of a challenge. */
export const challengeNewsId = ({ _id }: ChallengeRecord) => `gamedonia${_id}`;

type Blank<T> = { [Key in keyof T]: T[Key] | null };

/** A challenge that is still being filled in. */
export interface ChallengeDraft extends Omit<ChallengeRecord, 'user' | 'opponent'> {
  user: Blank<ChallengeSender>;
  opponent: Blank<ChallengeSide>;
}

export interface RequestCallbacks<Answer = unknown> {
  success: (answer: Answer) => void;
  /** The status is 0 when no answer came. */
  error: (status: number, response: string) => void;
}

export interface RankingRequest {
  limit: number;
  sort: string;
  excludeMe: boolean;
  searchTerm: string;
  sortOrder: string;
  callback: (players: GamedoniaUser[]) => void;
  onError?: () => void;
}

export interface HistoryRequest {
  onSuccess: (challenges: ChallengeRecord[]) => void;
  onError: () => void;
}

export interface ChallengeUpdate {
  challenge: ChallengeRecord;
  status: ChallengeStatus;
  winner?: WinnerCode | null;
  opponentRacePoints?: RacePoints;
  key?: string;
  onSuccess?: (result?: unknown) => void;
  onError?: (status: number, response: string) => void;
}

/** A player to challenge. */
export interface ChallengedPlayer {
  userId: number | string;
  email: string;
  nameFirst: string;
  nameLast: string;
  emailId?: string;
}

export type EmailChallengeAnswer =
  | { status: 'success'; data: ChallengedPlayer }
  /** Why not, in words for the user. */
  | { status: string; data?: undefined };

/** What the user may change of their account. */
export interface ProfileForm {
  firstName?: string;
  lastName?: string;
  emailAddress?: string;
}

/** The race's backend: accounts, ranks and challenges. */
export interface GamedoniaClient {
  tryLoginGamedonia(user: UserState): void;
  logout(done?: () => void): void;
  /** Tells the backend what the ledger holds for the user, and empties it of that. */
  updateUserProfile(): void;
  /** Follows a change of the user's own data. */
  updateUser(form: ProfileForm): void;
  getRanking(request: RankingRequest): void;
  sendChallenge(challenge: ChallengeDraft, callbacks: RequestCallbacks<ChallengeRecord>): void;
  sendChallengeViaEmail(request: {
    email: string;
    callback: (answer: Error | EmailChallengeAnswer) => void;
  }): void;
  updateStateChallenge(update: ChallengeUpdate): void;
  getMyChallengesHistory(request: HistoryRequest): void;
  /** Opens the challenge of a link, once the user is logged in. */
  checkEmailChallenge(): void;
  clearNotifications(): void;
}

/** The user's friends at the social network. */
export interface SocialClient {
  isLoggedIn(): boolean;
  login(done?: (error?: string) => void): void;
  /** Lets the network forget its user, unless it has said that it knows none. */
  leave(): void;
  requestFriends(request: RankingRequest): void;
}

declare module '../controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** Not before the start-up curtain has covered the screen. */
    gamedoniaCtl?: GamedoniaClient;
    /** Not before the start-up curtain has covered the screen. */
    facebookCtl?: SocialClient;
  }
}
