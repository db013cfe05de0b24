/*
 * Drives the host record against a live page, with real dialogs, history moves and messages; only
 * the opening of windows is replaced. Dialogs are answered through their shadow roots, and since
 * closing and messaging are asynchronous, the tests wait for results. Listeners hooked to the
 * window and the history entries outlast a test, so each dialog opened here is also answered here.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { HiddenContext } from './HiddenContext';
import { host } from './host';

afterEach(() => vi.restoreAllMocks());

/**
 * Each sheet hangs in its own holder, appended last to the body, so the last element belongs to
 * the newest dialog.
 */
const openDialog = () => document.body.lastElementChild!.shadowRoot!;

test('a password is asked for masked, and the answer comes once', async () => {
  const answers: string[] = [];
  host.askText({ type: 'password', message: 'Password', onConfirm: (text) => answers.push(text) });
  const input = openDialog().querySelector('input')!;
  expect(input.type).toBe('password');
  input.value = 'secret';
  openDialog().querySelector<HTMLButtonElement>('button[value=ok]')!.click();
  await vi.waitFor(() => expect(answers).toEqual(['secret']));
  expect(document.querySelector('dialog')).toBeNull();
});

test('the second tap of two answers no question that the first has opened', async () => {
  host.confirm('Sure?', () => {});
  const button = openDialog().querySelector<HTMLButtonElement>('button[value=ok]')!;
  const { left, top } = button.getBoundingClientRect();
  // For 400 ms the dialog's children take no pointer events, so a hit 5 px inside the button's
  // corner finds the dialog itself.
  const touched = () => openDialog().elementFromPoint(left + 5, top + 5);
  expect(touched()).toBe(openDialog().querySelector('dialog'));
  await vi.waitFor(() => expect(touched()).toBe(button));
  button.click();
});

test('the back button leaves an open dialog before it leads back in the app, and links do not press it', async () => {
  const goBack = vi.fn(() => true);
  host.hookBackButton(goBack);
  const answer = vi.fn();
  host.confirm('Sure?', answer);
  // This uses up the entry that hooking pushed. The dialog closes with an empty value, which
  // counts as a no, and a new entry is pushed.
  history.back();
  await vi.waitFor(() => expect(answer.mock.calls).toEqual([[false]]));
  host.listenForLinks(() => {});
  // Setting the hash fires popstate as well, which the back button must ignore. The link listener
  // then clears the hash.
  location.hash = 'link=talvino://challenge';
  await vi.waitFor(() => expect(location.hash).toBe(''));
  expect(goBack).not.toHaveBeenCalled();
  history.back();
  await vi.waitFor(() => expect(goBack).toHaveBeenCalledTimes(1));

  // When neither a dialog nor the app takes the press, no entry is pushed until the next
  // pointerdown.
  goBack.mockReturnValueOnce(false);
  history.back();
  await vi.waitFor(() => expect(goBack).toHaveBeenCalledTimes(2));
  // The app stands here still, and its user goes on.
  const arm = vi.spyOn(history, 'pushState');
  window.dispatchEvent(new PointerEvent('pointerdown'));
  expect(arm).toHaveBeenCalledTimes(1);
});

test.each([
  ['https://example.org/', true],
  ['dealer.html', true],
  ['javascript:alert(1)', false],
  ['file:///etc/passwd', false],
])('%s opens outside the app: %s', (address, opens) => {
  // The second tap falls within the 1000 ms of the first: it still answers true, but opens no
  // second window.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  // Also when it is tapped twice.
  for (let tap = 0; tap < 2; tap++) expect(host.openOutside(address)).toBe(opens);
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
});

/**
 * A blob address has the origin of the page that made it.
 */
const pageOf = (script: string) =>
  URL.createObjectURL(new Blob([`<script type=module>${script}</script>`], { type: 'text/html' }));

test('a hidden page that greets can be called and calls back; others cannot', async () => {
  const context = new HiddenContext();
  const heard: unknown[] = [];
  const page = pageOf(`
    addEventListener('message', ({ data }) => parent.postMessage({ call: 'reply', args: data.args }, '*'));
    parent.postMessage({ call: 'hello', args: [] }, '*');`);
  const loaded = new Promise<void>((resolve) =>
    context.load(page, { reply: (...args) => heard.push(args) }, () => resolve()),
  );
  // Called before the page has greeted, this must still arrive, and ahead of later calls.
  context.call('find', 'early');
  await loaded;
  // Its shape and origin are right, but its source is this window and not the hidden page.
  window.postMessage({ call: 'reply', args: ['forged'] }, '*');
  context.call('find', 1, 'two');
  await vi.waitFor(() => expect(heard).toEqual([['early'], [1, 'two']]));
});

test('a hidden page that never greets is reported as failed', async () => {
  const context = new HiddenContext();
  const error = await new Promise<Error | undefined>((resolve) => context.load(pageOf(''), {}, resolve));
  expect(error).toBeInstanceOf(Error);
  expect(context.isLoaded).toBe(false);
});
