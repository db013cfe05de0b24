import { Blank } from './Blank';
import { Challenge } from './Challenge';
import { ChallengeByEmail } from './ChallengeByEmail';
import { CommunityCarDetails, CommunityCarDetailsNoUser } from './CommunityCarDetails';
import { Disclaimer } from './Disclaimer';
import { GamePauseMenu } from './GamePauseMenu';
import { LoginEmail } from './LoginEmail';
import { NotificationVsChallenge } from './NotificationVsChallenge';
import { PasswordReset } from './PasswordReset';
import { RaceAnalysis, RaceAnalysisSignedIn } from './RaceAnalysis';
import { RaceAnalysisComparative, RaceAnalysisComparativeWinsLosses } from './RaceAnalysisComparative';
import { raceMessages } from './raceMessages';
import { SaveCar } from './SaveCar';
import { EditEmail, SignUpEmail } from './SignUpEmail';

/**
 * Sections may write the first letter small. Such a page is shown anew, and reset, also when it stands already:
 * `isShowing` compares exactly.
 */
export const pageClasses = {
  Blank,
  LoginEmail,
  PasswordReset,
  SignUpEmail,
  EditEmail,
  SaveCar,
  ...raceMessages,
  Challenge,
  GamePauseMenu,
  challengeByEmail: ChallengeByEmail,
  RaceAnalysis,
  RaceAnalysisSignedIn,
  RaceAnalysisComparative,
  raceAnalysisComparativeWinsLosses: RaceAnalysisComparativeWinsLosses,
  NotificationVSChallenge: NotificationVsChallenge,
  CommunityCarDetails,
  CommunityCarDetailsNoUser,
  Disclaimer,
};
