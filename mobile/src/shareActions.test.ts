/*
 * Runs the GIF tweet from the registered action to the share sheet, with the dialog and the sheet
 * replaced by functions that answer at once. The tests look at the text that was handed over and
 * at the messages shown to the user.
 */
import { copy } from '@talvino/customizer/model/copy';
import { host } from '@talvino/host/host';
import type { SharedThing } from '@talvino/host/shareSheet';
import { ShareController } from '@talvino/renderer/controllers/sharing/ShareController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { afterEach, expect, test, vi } from 'vitest';
import { registerShareActions } from './shareActions';

const GIF = 'http://cloud.test/gif/1.gif';
const POSTED = 'Gif has been posted to Twitter';

/** Tweets the latest GIF with what the user makes of the suggested text, and answers for the share sheet. */
function tweet(write: (suggestion: string) => string, isCompleted: boolean) {
  const shared: SharedThing[] = [];
  const alert = vi.fn();
  // Only on iOS is the user asked for a text; elsewhere the dialog would be skipped.
  vi.spyOn(host.device, 'os', 'get').mockReturnValue('ios');
  vi.spyOn(host, 'askText').mockImplementation(({ text = '', onConfirm }) => onConfirm(write(text)));
  vi.spyOn(host, 'share').mockImplementation((thing, answer) => {
    shared.push(thing);
    answer(isCompleted);
  });
  const controller = { alert, userData: { data: { latestGifUrl: GIF } } } as unknown as ViewsAndUI;
  // Must be in place before the registration, which takes share from the controller.
  controller.share = new ShareController(controller);
  registerShareActions(controller);
  controller.share.attempt('gifMaker.twitter');
  // The message ends in a space, a line break and the site; cutting there leaves the tweet's own
  // text.
  return { text: shared[0]?.message?.split(' \n')[0], messages: alert.mock.calls.flat() };
}

afterEach(() => vi.restoreAllMocks());

test.each([
  ['the suggestion as it stands', (suggestion: string) => suggestion, 'I made my custo...'],
  ['nothing', () => ' ', copy.shareCopy.twitter.gif],
  ['words of their own', () => 'Mine', 'Mine'],
])('a tweet with %s never goes out empty', (_what, write, text) => {
  expect(tweet(write, true).text).toBe(text);
});

test('only a share that was completed counts as posted', () => {
  expect(tweet(() => 'Mine', true).messages).toContain(POSTED);
  expect(tweet(() => 'Mine', false).messages).not.toContain(POSTED);
});
