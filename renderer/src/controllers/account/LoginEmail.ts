/*
 * Runs a login form through the filled and address checks and passes it to `login` only when both
 * succeed, with the outcome returned through the form's own callback.
 */
import type { ViewsAndUI } from '../ViewsAndUI';
import { checkAddress, checkFilled, type FormSubmission, submitForm } from './FormSubmission';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    loginEmail: LoginEmail;
  }
}

export class LoginEmail {
  constructor(readonly controller: ViewsAndUI) {}

  submitLogin(submission: FormSubmission): void {
    // `this.login` is looked up when the form is sent, so a replacement assigned later takes
    // effect.
    submitForm(submission, [checkFilled, checkAddress], (form, done) => this.login(form, done));
  }

  /** Replaced when the model joins. */
  login(_submission: FormSubmission, done: (failure?: string) => void): void {
    done('Login via email not implemented. Please replace this function.');
  }
}
