/*
 * Offers one form for creating an account and for editing it; the two exported classes differ only
 * in their instructions and the button's text. On reset the fields are refilled if the user has
 * changed since the last filling, and otherwise left as typed. Both variants send through
 * signUpEmail.submitSignUp. After success the login pages are taken out of the history before
 * going back.
 */
import { smoothly } from '../../util/smoothly';
import type { InputField } from '../SideBar/common/InputField';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { type FormAnswer, FormPage } from './FormPage';
import type { PageOptions } from './PageBase';
import { spacer } from './spacer';

/**
 * Pages that are pointless to return to once the user has an account.
 */
const LOGIN_SECTIONS = ['loginOptions', 'loginEmail'];

/** The user's name, address and password. */
abstract class ProfilePage extends FormPage {
  readonly inputFieldFirstName: InputField;
  readonly inputFieldLastName: InputField;
  readonly inputFieldEmailAddress: InputField;
  readonly inputFieldPassword: InputField;
  readonly inputFieldConfirmPassword: InputField;
  /** The user whose data the fields were last filled with; empty before a login. */
  private filledFor: number | string = '';

  constructor(options: PageOptions, instructions: string, submitText: string) {
    super({ ...options, initY: 16, submitText });
    this.add(new InstructionLabel({ text: instructions, align: 'left', pivot: { x: 0, y: 0.5 } }));
    // Puts a spacer before each field and otherwise takes the same arguments as the inherited
    // addField.
    const addField = (...field: Parameters<FormPage['addField']>) => {
      this.add(spacer(100, 0.01));
      return this.addField(...field);
    };
    this.inputFieldFirstName = addField('First Name');
    this.inputFieldLastName = addField('Last Name');
    this.inputFieldEmailAddress = addField('Email Address', 'email');
    this.inputFieldPassword = addField('Password', 'password');
    this.inputFieldConfirmPassword = addField('Confirm Password', 'password');
    this.add(spacer(100, 0.01));
    this.add(this.submitRow);
  }

  /** What a user has written stays until another one logs in or out. */
  override reset(): void {
    super.reset();
    const { dataProvider, userData } = this.controller;
    const { userId, userLoggedIn, userNameFirst, userNameLast, userEmailAddress } = userData.data;
    // Logged out counts as the user ''. This is also the initial value of filledFor, so the first
    // reset without a login changes nothing. If user 1 edits and reopens the page, the edits stay;
    // if user 2 is logged in by then, the fields are filled anew.
    const user = userLoggedIn ? userId : '';
    if (user === this.filledFor) return;
    this.filledFor = user;
    this.inputFieldFirstName.changeText(userLoggedIn ? userNameFirst : '');
    this.inputFieldLastName.changeText(userLoggedIn ? userNameLast : '');
    // The race knows users of the social network by addresses that no letter reaches: this must not become theirs.
    const { email = userEmailAddress } = dataProvider.getCurrentUser();
    this.inputFieldEmailAddress.changeText(userLoggedIn ? email : '');
  }

  protected send(data: Record<string, string>, callback: FormAnswer): void {
    this.controller.signUpEmail.submitSignUp({ data, callback });
  }

  protected onSuccess(): void {
    const { navigation } = this.controller;
    // Set before the early return, so the button says DONE on the splash section too, where no
    // navigation follows.
    this.submitRow.slotButton.setText('DONE');
    if (navigation.getCurrentSectionName() === 'splash') return;
    // Who came here from the login is logged in now.
    while (LOGIN_SECTIONS.includes(navigation.getHistory().at(-2) ?? '')) navigation.forgetLast();
    // From customizer, loginOptions, loginEmail, signUpEmail the loop looks at the entry before
    // the current one and drops the last twice, leaving customizer, loginOptions. Going back then
    // leads to customizer. A history with a single entry yields '' and ends the loop.
    navigation.go('back', smoothly);
  }
}

export class SignUpEmail extends ProfilePage {
  constructor(options: PageOptions) {
    super(
      options,
      "Creating an account lets you save your cars and customize other' cars. We will never use your info for anything evil. It will always be Customizer-related.",
      'SIGN UP',
    );
  }
}

export class EditEmail extends ProfilePage {
  constructor(options: PageOptions) {
    super(
      options,
      'If you would like to change your username, email,\n or password, please edit them below.',
      'SAVE',
    );
  }
}
