import type { Color } from 'three';
import { colors } from '../colors';
import type { EditableTextOptions } from '../meshes/EditableText';
import { type FormDetails, PlaceholderForm } from '../placeholders/PlaceholderForm';
import { Blank, type Links, PlaceholderScreen, type ScreenOptions } from '../placeholders/PlaceholderScreen';
import { screen } from '../placeholders/screen';

/** A page covers the car. */
const page = (title: string, links: Links = { back: 'back' }) =>
  class extends PlaceholderScreen {
    readonly bgColor: Color = colors.grayLighter;
    readonly bgOpacity = 1;

    constructor(options: ScreenOptions) {
      super(options, title, links);
    }
  };

const form = (details: FormDetails) =>
  class extends PlaceholderForm {
    constructor(options: ScreenOptions) {
      super(options, details);
    }
  };

type Field = { label: string; inputType?: EditableTextOptions['inputType'] };
const emailAddress: Field = { label: 'Email Address', inputType: 'email' };
const password: Field = { label: 'Password', inputType: 'password' };
const profile: Field[] = [
  { label: 'First Name' },
  { label: 'Last Name' },
  emailAddress,
  password,
  { label: 'Confirm Password', inputType: 'password' },
];

const signUp = (title: string, submitLabel: string) =>
  form({
    title,
    fields: profile,
    submitLabel,
    submit: ({ signUpEmail }, data, callback) => signUpEmail.submitSignUp({ data, callback }),
  });

const raceMessage = (title: string) =>
  screen(title, { results: 'gameResultSinglePlayer', menu: 'gameDashboard' });

const resetForm = form({
  title: 'Reset password',
  fields: [emailAddress],
  submitLabel: 'send',
  submit: ({ passwordReset }, data, callback) => passwordReset.submitReset({ data, callback }),
});

/** Keys as the sections spell them; some differ in their first letter. */
export const pageClasses = {
  Blank,
  LoginEmail: form({
    title: 'Log in',
    fields: [emailAddress, password],
    submitLabel: 'log in',
    submit: ({ loginEmail }, data, callback) => loginEmail.submitLogin({ data, callback }),
    links: { 'sign up': 'signUpEmail', 'forgot password': 'passwordReset' },
  }),
  PasswordReset: class extends resetForm {
    readonly inputFieldEmailAddress = this.fields.emailAddress!;
    readonly slotButton = {
      changeText: (text: string) => this.title.changeText(text.trim() || 'RESET PASSWORD'),
    };
  },
  SignUpEmail: signUp('Sign up', 'sign up'),
  EditEmail: signUp('Edit your profile', 'save'),
  SaveCar: form({
    title: 'Save your car',
    fields: [{ label: 'Enter A Name' }],
    submitLabel: 'save',
    submit: ({ dataProvider }, { enterAName = '' }, answer) =>
      dataProvider.submitCurrentCarSettings(
        { enterAName, displayCarInCommunity: true, shareCar: true },
        answer,
      ),
  }),
  GameSplashMessage: raceMessage('Race'),
  GameSplashMessageYouWin: raceMessage('You win'),
  GameSplashMessageYouLose: raceMessage('You lose'),
  GameSplashMessageGreatJob: raceMessage('Great job'),
  GameSplashMessageChallengeSent: raceMessage('Challenge sent'),
  GameSplashMessageYouTie: raceMessage('You tie'),
  GameSplashMessageNiceTry: raceMessage('Nice try'),
  Challenge: page('Challenge', { 'by email': 'gamePostChallengeEmail', back: 'back' }),
  GamePauseMenu: page('Pause', { continue: 'gameplay', menu: 'gameDashboard' }),
  challengeByEmail: page('Challenge by email'),
  RaceAnalysis: page('Your race', { 'log in': 'loginOptions', menu: 'gameDashboard' }),
  RaceAnalysisSignedIn: page('Your race', { challenge: 'gamePostChallenge', menu: 'gameDashboard' }),
  RaceAnalysisComparative: page('Your race', { menu: 'gameDashboard' }),
  raceAnalysisComparativeWinsLosses: page('Wins and losses'),
  NotificationVSChallenge: page('Challenge', { back: 'back' }),
  CommunityCarDetails: page('Car', {
    customize: 'communityCarDetailsDeep',
    owner: 'communityUser',
    back: 'back',
  }),
  CommunityCarDetailsNoUser: page('Car', { customize: 'communityCarDetailsDeep', back: 'back' }),
  Disclaimer: class extends page('Cars shown may differ from those sold.', { accept: 'splash' }) {
    readonly readTerms: { onSelect?: () => void } = {};
  },
};
