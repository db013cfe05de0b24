import { host } from '@talvino/host/host';
import { handleOpenURL } from '@talvino/mobile/emailChallenge';
import { entry } from '@talvino/mobile/entry';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';

declare global {
  interface Window {
    /** For the browser's console, and for tests that drive the whole app. */
    Renderer: TalvinoCustomizerRenderer;
  }
}

host.whenReady(() => {
  const renderer = entry();
  window.Renderer = renderer;
  host.listenForLinks((url) =>
    handleOpenURL(url, () => renderer.controller?.gamedoniaCtl?.checkEmailChallenge()),
  );
});
