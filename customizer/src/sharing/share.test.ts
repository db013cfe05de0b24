/*
 * Checks which section's texts a share takes, and that links and texts come back unchanged from
 * the query of a share page. The section is read from the address until a renderer is linked, so
 * both are reset after each test.
 */
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { afterEach, expect, test, vi } from 'vitest';
import { copy } from '../model/copy';
import { rendererLink } from '../rendererLink';
import { settings } from '../settings';
import { getSectionForShare, share } from './share';

afterEach(() => {
  rendererLink.renderer = undefined;
  vi.unstubAllGlobals();
});

const standIn = (section: string) => {
  const navigation = { getCurrentSectionName: () => section };
  rendererLink.renderer = { controller: { navigation } } as unknown as TalvinoCustomizerRenderer;
};

// "moviePreview" contains none of the section names, so it falls back to "customizer".
test.each([
  ['streetViewFull', 'streetview'],
  ['gifMaker', 'gif'],
  ['moviePreview', 'customizer'],
])('in %s one shares with the texts for %s, with and without a renderer', (name, section) => {
  vi.stubGlobal('location', { hash: `#!${name}` });
  expect(getSectionForShare()).toBe(section);
  // The address now names another section, so the second check passes only if the renderer's
  // answer wins.
  vi.stubGlobal('location', { hash: '#!garage' });
  standIn(name);
  expect(getSectionForShare()).toBe(section);
});

test('a share page gets links and texts whole', () => {
  // Unencoded, the "&" and "#" would cut this address short inside the query.
  const gif = 'https://cloud.example/gif/1.gif?a=b&c=#d';
  const { url, ...pages } = share.gifShare('', gif);
  const read = (page: string) => new URL(page, 'https://x.example').searchParams;
  const { twitter, pinterest, email } = copy.shareCopy;
  expect(url).toBe(gif);
  expect(Object.fromEntries(read(pages.twitter))).toEqual({ url: gif, text: twitter.gif });
  expect(read(pages.pinterest).get('media')).toBe(gif);
  expect(read(pages.pinterest).get('description')).toBe(pinterest.gif);
  expect(read(pages.email).get('Subject')).toBe(email.gif.subject);
  expect(read(share.facebookShareGif()).get('picture')).toBe(settings.BASE_URL);
});
