import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';

/** The renderer, as soon as the app has one. The model works without it, too. */
export const rendererLink: { renderer?: TalvinoCustomizerRenderer } = {};

/** Tells the analytics, if there are any. */
export function report(alias: string): void {
  rendererLink.renderer?.analytics.report(alias);
}
