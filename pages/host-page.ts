import { host } from '@talvino/host/host';
import { handleOpenURL } from '@talvino/mobile/emailChallenge';
import { entry } from '@talvino/mobile/entry';

host.whenReady(() => {
  const renderer = entry();
  host.listenForLinks((url) =>
    handleOpenURL(url, () => renderer.controller?.gamedoniaCtl?.checkEmailChallenge()),
  );
});
