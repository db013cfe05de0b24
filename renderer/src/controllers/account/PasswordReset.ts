/*
 * Passes a reset form to `resetPassword` once its fields are filled and its address is valid, and
 * reports back through the form's callback.
 */
import type { ViewsAndUI } from '../ViewsAndUI';
import { checkAddress, checkFilled, type FormSubmission, submitForm } from './FormSubmission';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    passwordReset: PasswordReset;
  }
}

export class PasswordReset {
  constructor(readonly controller: ViewsAndUI) {}

  submitReset(submission: FormSubmission): void {
    submitForm(submission, [checkFilled, checkAddress], (form, done) => this.resetPassword(form, done));
  }

  /** Replaced when the model joins. */
  resetPassword(_submission: FormSubmission, done: (failure?: string) => void): void {
    // Until it is replaced, a valid form returns with this text as its `reason` and no fields
    // marked.
    done('Reset password not implemented. Please replace this function.');
  }
}
