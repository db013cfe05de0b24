/*
 * Checks the form for a new or changed account and hands it to `registerOrUpdate` if nothing is
 * wrong. The checks run in list order and the first fault ends the run, so a page gets one reason
 * at a time.
 */
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  type Check,
  checkAddress,
  checkFilled,
  type FormSubmission,
  SPECIAL_CHARACTER,
  submitForm,
} from './FormSubmission';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    signUpEmail: SignUpEmail;
  }
}

const PASSWORD_LENGTH = { min: 8, max: 30 };

/**
 * Both fields are marked whichever rule fails. Lengths 8 and 30 are still accepted; 7 and 31 are
 * not.
 */
const checkPassword: Check = ({ password = '', confirmPassword }) => {
  const badFields = ['password', 'confirmPassword'];
  if (password.length < PASSWORD_LENGTH.min)
    return { badFields, reason: 'Password must be at least 8 characters.' };
  if (password.length > PASSWORD_LENGTH.max)
    return { badFields, reason: 'Password must be no longer than 30 characters.' };
  if (password !== confirmPassword) return { badFields, reason: 'Passwords do not match.' };
  return undefined;
};

const checkName =
  (field: string, label: string): Check =>
  (data) => {
    // Only the first special character is named: "Ann-Lee." reports "-". A missing field is read
    // as empty text and passes.
    const [character] = SPECIAL_CHARACTER.exec(data[field] ?? '') ?? [];
    return character
      ? { badFields: [field], reason: `${label} name must not use special characters (${character}).` }
      : undefined;
  };

/**
 * `checkFilled` comes first so that an empty field is reported as such and not as a bad address or
 * a short password.
 */
const CHECKS = [
  checkFilled,
  checkAddress,
  checkPassword,
  checkName('firstName', 'First'),
  checkName('lastName', 'Last'),
];

/** Serves the sign-up page and the profile page. */
export class SignUpEmail {
  constructor(readonly controller: ViewsAndUI) {}

  submitSignUp(submission: FormSubmission): void {
    submitForm(submission, CHECKS, (form, done) => this.registerOrUpdate(form, done));
  }

  /** Replaced when the model joins. */
  registerOrUpdate(_submission: FormSubmission, done: (failure?: string) => void): void {
    done('Register Or Update not implemented.');
  }
}
