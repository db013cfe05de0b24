/*
 * Asks for an email address and a password, hands both to the login service and, once that answers
 * without an error, moves on to the section the login was needed for. The constructor builds the
 * column from top to bottom in the order of the add calls. The answer callback goes to the service
 * unchanged, and onSuccess then uses up the destination kept on the controller.
 */
import { smoothly } from '../../util/smoothly';
import type { InputField } from '../SideBar/common/InputField';
import { MicroTextButton } from '../SideBar/common/MicroTextButton';
import { MicroTextButtonBar } from '../SideBar/common/MicroTextButtonBar';
import { type FormAnswer, FormPage } from './FormPage';
import type { PageOptions } from './PageBase';
import { spacer } from './spacer';

/** Lets in who has an account. */
export class LoginEmail extends FormPage {
  readonly inputFieldEmailAddress: InputField;
  readonly inputFieldPassword: InputField;

  constructor(options: PageOptions) {
    super({ ...options, submitText: 'SIGN IN' });
    const { controller, renderRegion, camera } = options;
    const goTo = (section: string) => () => controller.navigation.go(section, smoothly);
    this.add(spacer(20, 50));
    // The label also gives the key of the submitted value: 'Email Address' is sent as
    // emailAddress. Rewording it changes the data and the names that badFields must use.
    this.inputFieldEmailAddress = this.addField('Email Address', 'email');
    this.add(spacer(40, 100));
    this.inputFieldPassword = this.addField('Password', 'password');
    this.add(spacer(20, 50));
    this.add(
      new MicroTextButton({
        text: 'Forgot Password?',
        align: 'left',
        pivot: { x: 0, y: 0.5 },
        onSelect: goTo('passwordReset'),
      }),
    );
    this.add(
      new MicroTextButtonBar({
        renderRegion,
        camera,
        align: 'left',
        height: 19,
        texts: ["Don't have an account?", 'Create one now!'],
        onSelects: [undefined, goTo('signUpEmail')],
      }),
    );
    this.add(spacer(2000, 0.01));
    this.add(this.submitRow);
  }

  protected send(data: Record<string, string>, callback: FormAnswer): void {
    this.controller.loginEmail.submitLogin({ data, callback });
  }

  /** Back to what the login was needed for. */
  protected onSuccess(): void {
    const { controller } = this;
    // With 'gameCarSummary' stored the user goes there; with null they go 'back'.
    const next = controller.onSuccessAfterLoginNav ?? 'back';
    // Cleared so that a later login does not lead to this destination again.
    controller.onSuccessAfterLoginNav = null;
    controller.navigation.forgetLast();
    controller.navigation.go(next, smoothly);
  }
}
