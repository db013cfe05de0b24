/*
 * Builds the preview card of a link from its address, title and picture, leaving out what is
 * missing.
 */
import { type Html, html, webAddress } from './html';

/** What is told of a link where it is posted. */
export interface LinkPreview {
  title?: string;
  picture?: string;
}

/**
 * A path such as `/share.html` cannot be parsed without a base, so it gets no site name.
 */
export const nameSite = (url: string | null | undefined): string | undefined =>
  url && URL.canParse(url) ? new URL(url).hostname : undefined;

export const showLink = ({
  url,
  picture,
  title,
}: LinkPreview & { url?: string | null }): Html => html`<a class="preview" href="${webAddress(url)}">
  ${picture && html`<img src="${webAddress(picture)}" width="1200" height="630" alt="">`}
  <span><small>${nameSite(url)}</small><strong>${title}</strong></span>
</a>`;
