import type { SocialClient } from '@talvino/renderer/game/types';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';

/** The renderer and the social network, as soon as the app has them. The model works without them, too. */
export const rendererLink: { renderer?: TalvinoCustomizerRenderer; social?: SocialClient } = {};

/** Tells the analytics, if there are any. */
export function report(alias: string): void {
  rendererLink.renderer?.analytics.report(alias);
}
