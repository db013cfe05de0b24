import { rendererLink } from '@talvino/customizer/rendererLink';
import { time } from '@talvino/time';

/** A challenge that came by e-mail: the app was opened through its link. */
export interface EmailChallenge {
  newChallenge: boolean;
  receivedURL: string;
}

/** Kept until the game backend can ask for it. */
export let emailChallenge: EmailChallenge | undefined;

/** The host calls this for each link of the app's own scheme. */
export function handleOpenURL(url: string): void {
  time.setTimeout(() => {
    emailChallenge = { newChallenge: true, receivedURL: url };
    rendererLink.renderer?.controller?.gamedoniaCtl?.checkEmailChallenge();
  }, 0);
}
