import { host } from '@talvino/host/host';
import { handleOpenURL } from '@talvino/mobile/emailChallenge';
import { entry } from '@talvino/mobile/entry';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';

declare global {
  interface Window {
    /** For the browser's console, and for tests that drive the whole app. */
    Renderer: TalvinoCustomizerRenderer;
    /** A phone's own container calls it for each link of the app's own scheme. */
    handleOpenURL: typeof handleOpenURL;
  }
}

host.whenReady(() => {
  window.Renderer = entry();
  window.handleOpenURL = handleOpenURL;
  host.listenForLinks(handleOpenURL);
});
