import { deployment } from '@talvino/deployment/services';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { CurrentCar } from '../model/CurrentCar';
import { CurrentUser } from '../model/CurrentUser';
import { copy } from '../model/copy';
import { rendererLink } from '../rendererLink';
import { settings } from '../settings';
import './WebSdk';

/** Places in the app that have share texts of their own, in the order in which a section's name is tried. */
const SECTIONS = ['streetview', 'gif', 'garage', 'customizer'] as const;
type Section = (typeof SECTIONS)[number];

const CAPTURE = /1200x600_\d+\.jpg$/i;
const texts = copy.shareCopy;

/** Remembers the network for the next report. */
function note(network: string): void {
  const data = rendererLink.renderer?.controller?.analytics.data;
  if (data) Object.assign(data.share, { socialNetwork: network });
}

const address = (page: string, query: Record<string, string>) =>
  `${page}?${Object.entries(query)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join('&')}`;

const { microBlog, blog, pinBoard } = deployment.sharing;
const defaultPicture = `${settings.ASSETS_URL}images/share.jpg`;

/** Addresses of the networks' own pages for a new post. */
const links = {
  twitter(url: string, text: string): string {
    note('twitter');
    return address(`${microBlog}/share`, { url, text });
  },
  tumblr(url: string, description: string): string {
    note('tumblr');
    return address(`${blog}/share/link`, { url, name: 'Talvino Customizer', description });
  },
  tumblrGif(url: string, caption: string): string {
    note('tumblr');
    return address(`${blog}/widgets/share/tool`, { url, caption });
  },
  pinterest(url: string, media: string, description: string): string {
    note('pinterest');
    return address(`${pinBoard}/pin/create/bookmarklet/`, { media, url, is_video: 'false', description });
  },
  email(body: string, subject: string): string {
    note('email');
    return `mailto:?Subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`;
  },
};

/** What the texts of a share are about, by the section that the user is in; without a renderer the address names it. */
export function getSectionForShare(): Section {
  const controller = rendererLink.renderer?.controller;
  const name = (controller ? controller.navigation.getCurrentSectionName() : globalThis.location?.hash) ?? '';
  return SECTIONS.find((section) => name.toLowerCase().includes(section)) ?? 'customizer';
}

/** The addresses under which a picture of the car is shared from the current section. */
function socialShare(picture: string) {
  const section = getSectionForShare();
  const site = settings.BASE_URL;
  const { subject, body } = texts.email[section];
  return {
    url: picture,
    twitter: links.twitter(picture, texts.twitter[section]),
    tumblr: links.tumblr(picture, texts.tumblr[section] + site),
    pinterest: links.pinterest(site, picture, texts.pinterest[section]),
    email: links.email(body + site, subject),
  };
}

/** Lets the user post through the social network's own dialog. */
function openFeedDialog(post: { name: string; link: string; picture: string; caption: string }): void {
  if (globalThis.socialNetwork) globalThis.socialNetwork.ui({ method: 'feed', ...post });
  else rendererLink.renderer?.controller?.alert('failed to share via facebook');
}

/** Links and texts for everything that can be shared. */
export const share = {
  ...links,
  socialShare,
  experience: () => socialShare(defaultPicture),

  /** The addresses under which a GIF is shared; the page that shows it makes no difference. */
  gifShare(_page: string, gif: string) {
    const site = settings.BASE_URL;
    return {
      url: gif,
      twitter: links.twitter(gif, texts.twitter.gif),
      tumblr: links.tumblrGif(gif, texts.tumblr.gif + site),
      pinterest: links.pinterest(site, gif, texts.pinterest.gif),
      email: links.email(texts.email.gif.body + site, texts.email.gif.subject),
    };
  },

  /** The social network's page for a new post that leads to the app. */
  facebookShareGif(): string {
    note('facebook');
    const { site: network } = deployment.socialNetwork;
    const site = settings.BASE_URL;
    const query = {
      app_id: settings.FACEBOOK_ID,
      display: 'popup',
      href: site,
      picture: site,
      caption: texts.facebook.gif.description,
    };
    return `${address(`${network}/dialog/share`, query)}&redirect_uri=${network}/`;
  },

  /** Shares the car as it was last pictured. */
  facebookShare: () => () => {
    const { title, description } = texts.facebook[getSectionForShare()];
    openFeedDialog({
      name: title,
      link: settings.BASE_URL,
      picture: CurrentCar.captureImages.large || defaultPicture,
      caption: description,
    });
  },

  /** What the buttons of a street view do where no share sheet is. */
  streetviewShareHandlers(link: string, picture: string) {
    const { facebook, twitter, tumblr, pinterest, email } = texts;
    const open = (page: string) => void window.open(page, '_blank', 'noopener');
    return {
      twitter: () => open(links.twitter(link, twitter.streetview)),
      tumblr: () => open(links.tumblr(link, tumblr.streetview)),
      pinterest: () => open(links.pinterest(link, picture, pinterest.streetview)),
      email: () => open(links.email(email.streetview.body + link, email.streetview.subject)),
      facebook() {
        note('facebook');
        const { title, description } = facebook.streetview;
        openFeedDialog({ name: title, link, picture, caption: description });
      },
    };
  },

  getGifURL: (): string => settings.BASE_URL,
  getStreetViewShareURL: (query: string): string => `${settings.BASE_URL}share.html?${query}`,

  /** The page of the current car in its owner's garage. */
  getUserURL(): string | undefined {
    const { id, user } = CurrentCar;
    const owner = (typeof user === 'object' && user.id) || CurrentUser.id;
    return id && CurrentUser.id ? `#!/user/${owner}/${id}/` : undefined;
  },

  /** A capture only counts when the server has finished it. */
  getImageURL(preferCapture: boolean): string {
    const capture = CurrentCar.captureImages.large ?? '';
    if (preferCapture && CAPTURE.test(capture)) return capture;
    return CurrentCar.images.large || CurrentCar.defaultCarImage;
  },
};

/** The car in its place, as a link that brings it back. */
export function getStreetViewLink({ streetView }: ViewsAndUI): string {
  return share.getStreetViewShareURL(
    streetView.getShareQuery({ id: Number(CurrentCar.id) || deployment.sharing.unsavedCar }),
  );
}
