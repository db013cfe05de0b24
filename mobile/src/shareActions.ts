/*
 * Registers one action for each pair of thing and network, such as 'gifMaker.twitter', with the
 * controller's share. GIF actions go through withGif, which needs an uploaded GIF, and on through
 * shareGif to the phone's sheet. Street views go through streetView, which adds the picture and a
 * link to the current view, except on Facebook, where the feed dialog takes them. Only the street
 * view actions report back to their caller; the GIF ones end in an alert or a log line.
 */
import { copy } from '@talvino/customizer/model/copy';
import { settings } from '@talvino/customizer/settings';
import { getStreetViewLink } from '@talvino/customizer/sharing/share';
import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';
import type { SharedThing } from '@talvino/host/shareSheet';
import type { ShareAction } from '@talvino/renderer/controllers/sharing/ShareController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { facebook } from './util/facebook';

const { facebook: facebookCopy, twitter, tumblr, pinterest } = copy.shareCopy;
/** So much of the usual text is suggested for a tweet: the rest is up to the user. */
const EXCERPT = 15;
const picture = deployment.sharing.streetViewPicture;

/** Lets the phone's share sheet share GIFs and street views. */
export function registerShareActions(controller: ViewsAndUI): void {
  const { share, alert, userData } = controller;

  /** The GIF that was uploaded last; without one there is nothing to share. */
  const withGif = (action: (gif: string) => void) => () => {
    // Read when the action runs and not when it is registered, so the latest upload counts.
    const { latestGifUrl } = userData.data;
    if (latestGifUrl) action(latestGifUrl);
    else console.log('Url missing');
  };
  /** Says what came of it: a sheet that was dismissed has shared nothing. */
  const shareGif = (thing: SharedThing, onSuccess = () => {}) =>
    host.share(thing, (completed, error) => {
      if (error) alert(error.message);
      else if (completed) onSuccess();
    });
  // A function, so that each share uses the address that the settings hold at that time.
  const site = () => settings.BASE_URL;

  const tweet = (gif: string) => {
    // Elsewhere than on iOS the full text goes straight to the sheet, without asking.
    if (host.device.os !== 'ios') {
      shareGif({ message: twitter.gif + site(), image: gif, socialMedia: 'twitter' });
      return;
    }
    host.askText({
      type: 'text',
      title: 'Twitter',
      message: 'Add text to your tweet',
      text: `${twitter.gif.slice(0, EXCERPT)}...`,
      button: 'Add',
      onConfirm(text) {
        // Text of nothing but blanks falls back to the whole usual text, not to the excerpt. Other
        // text is sent as typed, its outer blanks included.
        const message = text.trim() ? text : twitter.gif;
        alert('Uploading Gif to Twitter');
        shareGif({ message: `${message} \n${site()}`, url: '', image: gif, socialMedia: 'twitter' }, () =>
          alert('Gif has been posted to Twitter'),
        );
      },
    });
  };

  // Builds an action in two steps: describe gives what differs between networks and, being spread
  // last, could also replace the picture or link. It runs at each share, as does the making of the
  // link.
  const streetView =
    (describe: () => SharedThing, success?: string): ShareAction =>
    (callback) => {
      host.share(
        { image: picture, url: getStreetViewLink(controller), ...describe() },
        (completed, error) => {
          if (completed && success) alert(success);
          // Called however the sheet ends. A dismissed one brings no error, so the caller gets
          // undefined, just as after a success.
          callback(error?.message);
        },
      );
    };

  const tweetStreetView = streetView(
    () => ({ message: twitter.streetview, socialMedia: 'twitter' }),
    'Streetview link posted to Twitter!',
  );

  const actions: Record<string, ShareAction> = {
    'gifMaker.twitter': withGif(tweet),
    'gifMaker.tumblr': withGif((gif) =>
      shareGif(
        {
          message: `${tumblr.gif}\n${site()}`,
          image: gif,
          subject: 'Talvino Customizer Gifs',
          socialMedia: 'tumblr',
          url: site(),
        },
        () => console.log('Tumblr share complete'),
      ),
    ),
    'gifMaker.pinterest': withGif((gif) =>
      shareGif({ message: pinterest.gif, image: gif, socialMedia: 'pinterest', url: site() }),
    ),
    'gifMaker.facebook': withGif((gif) =>
      shareGif({ message: facebookCopy.gif.description, url: gif, socialMedia: 'facebook' }),
    ),
    'streetview.facebook': (callback) =>
      facebook.facebookFeedDialog(
        picture,
        getStreetViewLink(controller),
        facebookCopy.streetview.description,
        callback,
      ),
    'streetview.twitter': (callback) => {
      alert('Sharing Streetview link to Twitter');
      // Any error is replaced by one short text; without an error, undefined is passed on.
      tweetStreetView((error) => callback(error && 'Twitter error!'));
    },
    'streetview.pinterest': streetView(() => ({ message: pinterest.streetview, socialMedia: 'pinterest' })),
    'streetview.tumblr': streetView(
      () => ({ message: tumblr.streetview, subject: 'Talvino Streetview', socialMedia: 'tumblr' }),
      'Tumblr share complete',
    ),
  };
  for (const [key, action] of Object.entries(actions)) share.register(key, action);
}
