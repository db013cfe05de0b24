/*
 * Tests the form checks through sign-up and the passing on of the last step's answer through
 * login.
 */
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { LoginEmail } from './LoginEmail';
import { SignUpEmail } from './SignUpEmail';

/**
 * Empty is enough, since neither form class reads its controller here.
 */
const controller = {} as ViewsAndUI;
const password = 'a long road';
/**
 * A form that passes each check, so a refused case fails only by what it overrides. "Ann 2" shows
 * that spaces and digits are allowed in names, and the password has 11 characters.
 */
const account = {
  firstName: 'Ann 2',
  lastName: 'Lee',
  emailAddress: 'ann@example.org',
  password,
  confirmPassword: password,
};
/**
 * Fills both fields alike unless a second text is given, so length cases do not differ in
 * confirmation too.
 */
const passwords = (text: string, again = text) => ({ password: text, confirmPassword: again });
const BOTH = ['password', 'confirmPassword'];

test.each<[wrong: Partial<typeof account>, badFields: string[], reason: string]>([
  [{ firstName: '', password: '' }, ['firstName', 'password'], 'Fill in required fields.'],
  [{ emailAddress: 'ann@example' }, ['emailAddress'], 'Invalid email address.'],
  [{ emailAddress: 'a..b@example.org' }, ['emailAddress'], 'Invalid email address.'],
  [passwords('abc'), BOTH, 'Password must be at least 8 characters.'],
  [passwords('x'.repeat(31)), BOTH, 'Password must be no longer than 30 characters.'],
  [passwords('12345678', '87654321'), BOTH, 'Passwords do not match.'],
  [{ firstName: 'Ann-Lee.' }, ['firstName'], 'First name must not use special characters (-).'],
  [{ lastName: 'O"Neil' }, ['lastName'], 'Last name must not use special characters (").'],
])('a sign-up with %j is refused', (wrong, badFields, reason) => {
  const form = new SignUpEmail(controller);
  form.registerOrUpdate = vi.fn();
  const callback = vi.fn();
  form.submitSignUp({ data: { ...account, ...wrong }, callback });
  // Compares the full list of calls, so the page must be answered exactly once, with the first
  // fault only.
  expect(callback.mock.calls).toEqual([[{ badFields, reason }]]);
  expect(form.registerOrUpdate).not.toHaveBeenCalled();
});

test.each([
  ['a failure', 'Taken.', [{ badFields: [], reason: 'Taken.' }]],
  ['success', undefined, [undefined]],
])('%s of the last step reaches the page', (_name, failure, answer) => {
  const form = new LoginEmail(controller);
  form.login = (_submission, done) => done(failure);
  const callback = vi.fn();
  // A quoted local part with a space and a bracketed number address are both valid. Were this
  // refused, the replaced `login` would not be reached.
  form.submitLogin({ data: { emailAddress: '"a b"@[1.2.3.4]', password }, callback });
  expect(callback.mock.calls).toEqual([answer]);
});
