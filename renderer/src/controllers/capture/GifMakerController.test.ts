/*
 * Tests the making, uploading and sharing of GIFs without a network, a renderer or real waiting.
 * The fake renderer hands over a GIF at once but keeps the callback that ends the capture, and the
 * fake upload keeps its callback as well. Each test thus decides in which order the curtain opens
 * and the answer arrives, and moves a manual clock for the time between. Links, alerts and
 * progress are collected in lists that are emptied before each test.
 */
import { host } from '@talvino/host/host';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GifMakerController, type UploadAnswer } from './GifMakerController';

type Answer = (error: Error | undefined, answer?: UploadAnswer) => void;

const clock = new ManualTime();
const LINK = 'https://cloud/gif/1.gif';
let maker: GifMakerController;
let clips: { name: string; massiveText?: string }[];
let environment: string;
let links: string[];
let alerts: string[];
let progress: number[];
let areButtonsEnabled: boolean;
/** Uploads that wait for their answer. */
let uploads: Answer[];
/**
 * Ends the capture; set anew by each call of `captureGifData`.
 */
let openCurtain: () => void;

beforeEach(() => {
  useTimeSource(clock);
  vi.spyOn(console, 'error').mockReturnValue();
  [clips, links, alerts, progress, uploads] = [[{ name: 'gif-1-a' }], [], [], [], []];
  environment = 'tarmac';
  areButtonsEnabled = true;
  const buttonBar = {
    enableButtons: () => (areButtonsEnabled = true),
    disableButtons: () => (areButtonsEnabled = false),
  };
  maker = new GifMakerController({
    Renderer: {
      currentCar: { name: 'Bolt', parts: {} },
      getEnvironment: () => environment,
      captureGifData(data: (gif: string) => void, done: () => void) {
        openCurtain = done;
        data('data:image/gif;base64,AA==');
      },
    },
    movieMaker: { clips },
    paths: { cloudUrl: 'https://cloud' },
    analytics: { report() {} },
    // Errors are kept as text, so `new Error('No network')` is found as "Error: No network".
    alert: (message: string | Error) => alerts.push(String(message)),
    messageOverlay: { clearMessages: () => alerts.splice(0) },
    showPreloader: () => (value: number) => progress.push(value),
    clipboard: { store: (text: string) => links.push(text) },
    gui2d: { getMoviePreview: () => ({ extras: { getRendered: () => ({ buttonBar }) } }) },
  } as unknown as ViewsAndUI);
  // Replaces the real upload, so a test answers a request by calling the stored function.
  maker.upload = (_gif, callback) => uploads.push(callback);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});
afterAll(() => useTimeSource());

/**
 * Answers the latest upload. The cloud address, the destination and the filename, joined by
 * slashes, make up the link that is expected.
 */
const succeed = (filename = '1.gif') => uploads.at(-1)!(undefined, { destination: 'gif', filename });

test('an unchanged film is sent once, a changed caption or place makes a new GIF', () => {
  maker.uploadAndCopyLinkToClipboard();
  maker.uploadAndCopyLinkToClipboard();
  // The second request comes while the first is still on its way, and must not start another
  // upload.
  expect([uploads.length, areButtonsEnabled]).toEqual([1, false]);
  succeed();
  openCurtain();
  maker.uploadAndCopyLinkToClipboard();
  // Three requests end in one upload and two stored links. The progress list is empty because the
  // answer was there before the curtain opened.
  expect([uploads.length, links, areButtonsEnabled, progress]).toEqual([1, [LINK, LINK], true, []]);

  clips[0]!.massiveText = 'FAST';
  maker.uploadAndCopyLinkToClipboard();
  succeed('2.gif');
  environment = 'beach';
  maker.uploadAndCopyLinkToClipboard();
  succeed('3.gif');
  // The first two links belong to the unchanged film above.
  expect(links.slice(2)).toEqual(['https://cloud/gif/2.gif', 'https://cloud/gif/3.gif']);
});

test('after a failed upload the buttons work, and the same film is sent again', () => {
  maker.uploadAndCopyLinkToClipboard();
  openCurtain();
  // Lets the upload outlast the opening of the curtain before it fails.
  clock.advance(2000);
  uploads[0]!(new Error('No network'));
  expect([links, areButtonsEnabled, progress.at(-1), alerts]).toEqual([[], true, 1, ['Error: No network']]);

  // A failed upload must not count as sent, or the unchanged film would bring no second upload
  // here.
  maker.uploadAndCopyLinkToClipboard();
  succeed();
  expect([uploads.length, links]).toEqual([2, [LINK]]);
});

test('a long upload is kept company by ten messages, then the curtain opens', () => {
  // The spy only counts: the real method still runs and fills the list of alerts.
  const show = vi.spyOn(maker, 'showAnAlertMessage');
  maker.uploadAndCopyLinkToClipboard();
  openCurtain();
  // Twenty seconds in steps of two, one message for each step. The upload is not answered in this
  // test, so the end comes from the count of messages alone.
  for (let i = 0; i < 10; i++) clock.advance(2000);
  expect([show.mock.calls.length, alerts.at(-1), progress.at(-1)]).toEqual([10, 'We Got You a GIF', 1]);
  for (let i = 0; i < 5; i++) clock.advance(2000);
  // Ten more seconds bring no further message, and the last one has been cleared.
  expect([show.mock.calls.length, alerts]).toEqual([10, []]);
});

test('outside the phone the last GIF is shared on pages of the networks', () => {
  const data = { share: { socialNetwork: 'tumblr' } };
  // A controller of its own, with just the parts that sharing uses and a link that is already
  // stored.
  const outside = new GifMakerController({
    analytics: { data },
    userData: { data: { latestGifUrl: LINK } },
    share: {
      desktopShare: {
        facebookShareGif: () => 'facebook page',
        gifShare(_page: string, gif: string) {
          // Building the share pages overwrites the network's name as a side effect. The test uses
          // this to see whether the name is put back.
          data.share.socialNetwork = 'email';
          return { url: gif, twitter: `twitter page for ${gif}` };
        },
      },
    },
  } as unknown as ViewsAndUI);
  const open = vi.fn();
  // Records the pages instead of opening them.
  vi.stubGlobal('window', { open });
  vi.spyOn(host, 'isInsideHost').mockReturnValue(false);
  outside.onSelectShareLink();
  // Sharing the bare link belongs to no network, so the earlier name must have survived the
  // "email" written by `gifShare`.
  expect(data.share.socialNetwork).toBe('tumblr');
  outside.onSelectShareTwitter();
  outside.onSelectShareFacebook();
  expect(open.mock.calls.map(([page]) => page)).toEqual([LINK, `twitter page for ${LINK}`, 'facebook page']);
  // Sharing on a network does leave its name behind, here that of the last one chosen.
  expect(data.share.socialNetwork).toBe('facebook');
  expect(() => outside.getGifShareUrl('other')).toThrow('not available');
});
