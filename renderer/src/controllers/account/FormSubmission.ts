/** What a page hands over: the entered texts by field. */
export interface FormSubmission {
  data: Record<string, string>;
  callback: (error?: FormError | string) => void;
}

export interface FormError {
  /** Shown beside the submit button. */
  reason: string;
  /** Keys of the fields to mark. */
  badFields: string[];
}

/** Names must do without these. */
export const SPECIAL_CHARACTER = /[-!$%^&*()_+|~=`{}[\]:";'<>?,./]/;

type LastStep = (submission: FormSubmission, done: (failure?: string) => void) => void;

/** Finds the first thing wrong with a form; the checks run in their order. */
export type Check = (data: Record<string, string>) => FormError | undefined;

/** A valid address, in whole: a local part, "@" and a domain. */
const EMAIL_ADDRESS =
  /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\])|(([a-zA-Z\-0-9]+\.)+[a-zA-Z]{2,}))$/;

export const checkFilled: Check = (data) => {
  const badFields = Object.keys(data).filter((key) => !data[key]);
  return badFields.length ? { badFields, reason: 'Fill in required fields.' } : undefined;
};

export const isEmailAddress = (text: string): boolean => EMAIL_ADDRESS.test(text);

export const checkAddress: Check = ({ emailAddress = '' }) =>
  isEmailAddress(emailAddress)
    ? undefined
    : { badFields: ['emailAddress'], reason: 'Invalid email address.' };

/** Hands a form on to its last step, unless a check finds a fault. */
export function submitForm(submission: FormSubmission, checks: Check[], lastStep: LastStep): void {
  for (const check of checks) {
    const error = check(submission.data);
    if (!error) continue;
    submission.callback(error);
    return;
  }
  lastStep(submission, (failure) =>
    submission.callback(failure === undefined ? undefined : { badFields: [], reason: failure }),
  );
}
