import { dismissSheet } from './sheet';

/**
 * The phone's back button is the browser's. The page keeps one entry of its history in front of itself, so
 * that the button can be pressed without leaving. What lies over the app takes the press first; else `handle`
 * says whether the app took it for itself.
 */
export function hookBackButton(handle: () => boolean): void {
  const arm = () => history.pushState({ inApp: true }, '');
  arm();
  window.addEventListener('popstate', () => {
    // A link that is opened moves through the history, too.
    if (location.hash.startsWith('#link=')) return;
    if (dismissSheet() || handle()) arm();
    // The app should have ended, but browsers may keep it: a user who goes on in it needs the button again.
    else window.addEventListener('pointerdown', arm, { once: true });
  });
}
