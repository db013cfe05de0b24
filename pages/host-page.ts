import { host } from '@talvino/host/host';
import { handleOpenURL } from '@talvino/mobile/emailChallenge';
import { entry } from '@talvino/mobile/entry';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { NEXT_FILES, preload } from './preloads';

declare global {
  interface Window {
    /** For the browser's console, and for tests that drive the whole app. */
    Renderer: TalvinoCustomizerRenderer;
    /** A phone's own container calls it for each link of the app's own scheme. */
    handleOpenURL: typeof handleOpenURL;
  }
}

for (const file of NEXT_FILES) {
  const link = document.createElement('link');
  for (const [name, value] of Object.entries(preload(file))) link.setAttribute(name, value);
  document.head.append(link);
}

host.whenReady(() => {
  window.Renderer = entry();
  window.handleOpenURL = handleOpenURL;
  host.listenForLinks(handleOpenURL);
});
