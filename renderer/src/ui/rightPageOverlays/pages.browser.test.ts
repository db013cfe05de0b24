/*
 * Runs the pages in a browser against a test kit, with the account services and the navigation
 * replaced by recorders. Forms put their submissions into sent, where a test answers them by hand
 * through the callback; navigation steps and alerts are logged in visited in the order they
 * happen. Most tests open a page, type into it, press its button and then compare these two lists.
 * Calling show again on the same page stands for leaving it and coming back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { FormSubmission } from '../../controllers/account/FormSubmission';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { GuiView } from '../controllers/GuiManager';
import { startTestKit } from '../kit/startTestKit';
import { LabelledCheckBox } from '../SideBar/common/LabelledCheckBox';
import { Challenge } from './Challenge';
import { ChallengeByEmail } from './ChallengeByEmail';
import { CommunityCarDetails } from './CommunityCarDetails';
import { LoginEmail } from './LoginEmail';
import type { PageOptions } from './PageBase';
import { PasswordReset } from './PasswordReset';
import { pageClasses } from './pages';
import { SaveCar } from './SaveCar';
import { EditEmail, SignUpEmail } from './SignUpEmail';

const { controller: kit, seconds } = startTestKit();

let controller: ViewsAndUI;
/** What was sent, and waits for its answer. */
let sent: FormSubmission[];
/**
 * Holds section names, '(forgotten)' for each dropped history entry, and alert texts, so that
 * their order can be checked together.
 */
let visited: string[];

beforeEach(() => {
  sent = [];
  visited = [];
  const service = (submission: FormSubmission) => void sent.push(submission);
  const services = {
    loginEmail: { submitLogin: service },
    signUpEmail: { submitSignUp: service },
    passwordReset: { submitReset: service },
    pleaseWait: { show() {}, hide() {} },
    onSuccessAfterLoginNav: null,
    navigation: {
      go: (section: string) => void visited.push(section),
      forgetLast: () => void visited.push('(forgotten)'),
      // Anything but 'splash' will do here: on that section a sign-up would not navigate.
      getCurrentSectionName: () => 'loginEmail',
    },
    alert: (text: string) => void visited.push(text),
  };
  // The replacements lie on a fresh object whose prototype is the kit, so they vanish with each
  // test. userData is still the kit's own and shared between tests, which is why the login state
  // is reset next.
  controller = Object.assign(Object.create(kit), services);
  controller.userData.changeUserLoggedIn(false);
});

function open<Page extends GuiView>(PageClass: new (options: PageOptions) => Page): Page {
  const page = new PageClass({
    controller,
    renderRegion: kit.renderRegionFull,
    camera: kit.gui2d.camera,
    margin: { x: 20, y: 24 },
  });
  show(page);
  return page;
}

/**
 * Reset comes before the layout and the full animation value, so the page is measured with the
 * content it will show.
 */
function show(page: GuiView): void {
  page.reset?.();
  page.onResize?.(0, 0, 445, 375);
  page.setAnimationValue(1);
}

type Form = LoginEmail | PasswordReset | EditEmail;
const press = (page: Form) => page.submitRow.slotButton.onSelect();
/**
 * One number for each field, address first: 1 when marked as wrong, 0 when not.
 */
const marked = (page: LoginEmail) =>
  [page.inputFieldEmailAddress, page.inputFieldPassword].map(({ errorValue }) => errorValue.value);

test.each(Object.entries(pageClasses))(
  '"%s" is shown to a new user, on a phone and on its side',
  (_, Page) => {
    const page = open(Page as new (options: PageOptions) => GuiView);
    // A second size after the one in show, so that each page also has to cope with being resized.
    page.onResize?.(0, 0, 645, 768);
    seconds(1);
    expect(page.changed()).toBe(true);
  },
);

test("a long name leaves the buttons of the community's car on a small screen", () => {
  const page = open(CommunityCarDetails);
  page.onResize(0, 0, 368, 320);
  controller.userData.changeCommunityCarDetailsCarName('RED CAR OLD DAY '.repeat(2));
  seconds(1);
  const buttons = page.items.at(-1)!;
  // The name is 32 characters long. The last item's lower edge must still lie within the height of
  // 320.
  expect(buttons.position.y + buttons.height!).toBeLessThanOrEqual(320);
});

test('a form is sent once at a time, says what is wrong until it is left, and keeps what was typed', () => {
  const page = open(LoginEmail);
  page.inputFieldEmailAddress.changeText('ann@dickinson.org');
  page.inputFieldPassword.changeText('a long road');
  seconds(1);
  press(page);
  // The first submission has no answer yet, so this press must not send another.
  press(page);
  expect(sent.map(({ data }) => data)).toEqual([
    { emailAddress: 'ann@dickinson.org', password: 'a long road' },
  ]);
  sent[0]!.callback({ reason: 'Nobody knows you.', badFields: ['password'] });
  seconds(1);
  expect([page.submitRow.label.getText(), ...marked(page)]).toEqual(['Nobody knows you.', 0, 1]);
  // Reopening clears the message and the marks but not the fields, so the next submission equals
  // the first.
  show(page);
  seconds(1);
  expect([page.submitRow.label.getText().trim(), ...marked(page)]).toEqual(['', 0, 0]);
  press(page);
  expect(sent[1]!.data).toEqual(sent[0]!.data);
});

test('after a login the password is forgotten, and the user gets where the login was needed', () => {
  const page = open(LoginEmail);
  page.inputFieldPassword.changeText('a long road');
  seconds(1);
  controller.onSuccessAfterLoginNav = 'gameCarSummary';
  press(page);
  sent[0]!.callback();
  seconds(1);
  // The login page leaves the history first; only then comes the stored destination.
  expect(visited).toEqual(['(forgotten)', 'gameCarSummary']);
  expect(controller.onSuccessAfterLoginNav).toBeNull();
  // Another submission reveals what the fields hold now: both are empty, the address as well.
  press(page);
  expect(sent[1]!.data).toEqual({ emailAddress: '', password: '' });
});

test('who logs out leaves no password behind, and the next user finds their own profile', () => {
  const { userData } = controller;
  const logIn = (id: number, name: string) => {
    userData.changeUserId(id);
    userData.changeUserNameFirst(name);
    userData.changeUserLoggedIn(true);
  };
  logIn(1, 'Ann');
  const page = open(EditEmail);
  seconds(1);
  page.inputFieldFirstName.changeText('Anna');
  page.inputFieldPassword.changeText('a long road');
  seconds(1);
  // Reopened by the same user: the changed name and the password must survive.
  show(page);
  seconds(1);
  press(page);
  expect(sent[0]!.data).toMatchObject({ firstName: 'Anna', password: 'a long road' });
  // A failure, so that the form accepts another submission later without leaving the page.
  sent[0]!.callback({ reason: 'Later.', badFields: [] });
  userData.changeUserLoggedIn(false);
  logIn(2, 'Ben');
  userData.changeUserEmailAddress('known.to.the.race@example.org');
  const user = { id: 2, email: 'ben@example.org' };
  // The provider's address differs from the one in userData, so the result shows which of them the
  // page prefers.
  vi.spyOn(controller.dataProvider, 'getCurrentUser').mockReturnValueOnce(user);
  show(page);
  seconds(1);
  press(page);
  expect(sent[1]!.data).toMatchObject({ firstName: 'Ben', emailAddress: user.email, password: '' });
});

// Each row gives the history before the sign-up and what is left of it. In the second row no login
// page precedes the form, so nothing is dropped.
test.each([
  [
    ['customizer', 'loginOptions', 'loginEmail', 'signUpEmail'],
    ['customizer', 'loginOptions'],
  ],
  [
    ['customizer', 'dashboard', 'signUpEmail'],
    ['customizer', 'dashboard', 'signUpEmail'],
  ],
])('who signs up need not log in on the way back: of %j stays %j', (history, left) => {
  // forgetLast really shortens the array here, which the loop in onSuccess needs in order to end.
  // go still only records, so 'back' removes nothing.
  Object.assign(controller.navigation, { getHistory: () => history, forgetLast: () => history.pop() });
  press(open(SignUpEmail));
  sent[0]!.callback();
  expect([history, visited]).toEqual([left, ['back']]);
});

test('a reset marks its only field, leads back when it is done, and begins anew the next time', () => {
  const page = open(PasswordReset);
  press(page);
  sent[0]!.callback({ reason: 'Too often.', badFields: [] });
  seconds(1);
  // Marked although badFields was empty, because the page names its only field itself.
  expect(page.inputFieldEmailAddress.errorValue.value).toBe(1);
  press(page);
  sent[1]!.callback();
  seconds(1);
  // After success the button leads back: the number of submissions stays at 2 and 'back' is
  // recorded.
  press(page);
  expect([sent.length, visited, page.submitRow.slotButton.getText()]).toEqual([2, ['back'], 'DONE']);
  show(page);
  // The button must submit again after reset, not merely have its old text.
  press(page);
  expect([sent.length, page.submitRow.slotButton.getText()]).toEqual([3, 'RESET']);
});

test('what was ticked for one car and not saved does not count for the next', () => {
  const submitCurrentCarSettings = vi.fn();
  Object.assign(controller, { dataProvider: { submitCurrentCarSettings } });
  const { userData } = controller;
  userData.changeCarShareCar(false);
  const page = open(SaveCar);
  const boxes = page.items.filter((item) => item instanceof LabelledCheckBox);
  // Flips both boxes without submitting; the page passes each tick on to userData.
  for (const { checkBox } of boxes) checkBox.onSelect();
  // The next car's settings are those that the first one had.
  userData.changeCarDisplayInCommunity(true);
  // The share box was just ticked on, so going back to false must also reach the box, or shareCar
  // would be sent as true.
  userData.changeCarShareCar(false);
  page.submitRow.slotButton.onSelect();
  expect(submitCurrentCarSettings.mock.lastCall![0]).toMatchObject({
    displayCarInCommunity: true,
    shareCar: false,
  });
});

test('a name that was typed and not saved stays for its car alone', () => {
  // The page tells cars apart by the identity of parts, so a new empty object below counts as
  // another car.
  const Renderer = { currentCar: { parts: {} } };
  Object.assign(controller, { Renderer });
  controller.userData.changeCarName('');
  const page = open(SaveCar);
  const { inputFieldEnterAName: field } = page;
  field.title.setRealText('Night Owl');
  show(page);
  expect(field.getTextIfUnique()).toBe('Night Owl');
  Renderer.currentCar.parts = {};
  show(page);
  seconds(1);
  // The new car has no name, and yet the typed one has to go.
  expect(field.getTextIfUnique()).toBeFalsy();
});

// A fraction is cut down to 7; below one, with a comma, negative or not a number, the text is
// refused with an alert.
test.each([
  ['7.9', [7]],
  ['0.5', []],
  ['6,000', []],
  ['-3', []],
  ['all', []],
])('a bet of "%s" reaches the race as %j', (text, bets) => {
  const checkBetNumber = vi.fn();
  Object.assign(controller, { race: { checkBetNumber } });
  controller.userData.changeYourBet(6000);
  const page = open(Challenge);
  seconds(1);
  page.betBox.title.setRealText(text);
  page.betBox.searchSignal.dispatch(text);
  seconds(1);
  expect(checkBetNumber.mock.calls.flat()).toEqual(bets);
  expect(visited).toEqual(bets.length ? [] : ['Please enter a valid number']);
  // In every case the box returns to the stored bet of 6000, since checkBetNumber is a mock that
  // stores nothing.
  expect(page.betBox.getText()).toBe('6,000');
});

test('a challenge by letter needs an address', () => {
  const sendChallengeViaEmail = vi.fn();
  Object.assign(controller, { race: { sendChallengeViaEmail } });
  const page = open(ChallengeByEmail);
  seconds(1);
  // Pressed with an empty field first: this must raise the alert and send nothing, so the single
  // call expected at the end comes from the second press.
  page.sendButton.onSelect();
  expect(visited).toEqual(['Please enter a valid email']);
  page.address.changeText('rival@example.org');
  seconds(1);
  page.sendButton.onSelect();
  expect(sendChallengeViaEmail.mock.calls).toEqual([['rival@example.org']]);
});
