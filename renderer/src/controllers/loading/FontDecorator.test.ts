/*
 * Loads four canned files through one controller, one after another, so each expected count
 * depends on the loads before it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { FontDecorator } from './FontDecorator';

afterEach(() => void vi.unstubAllGlobals());

/** A packed file with one font of nothing. */
const FILE = new TextEncoder().encode('PBMF\x01\x01\0\x04\0\0\0BMF\x03');

test('keeps the fonts of all files in one list, and a file that fails changes nothing', async () => {
  const files: Record<string, Response> = {
    bitmap: new Response(FILE),
    fields: new Response(FILE),
    missing: new Response('', { status: 404 }),
    broken: new Response('PBMF'),
  };
  // A response body can be read only once, so each address is loaded a single time.
  vi.stubGlobal('fetch', async (url: string) => files[url]);
  const controller = {} as ViewsAndUI;
  FontDecorator(controller);
  expect(() => controller.getFonts()).toThrow('fonts not yet loaded');

  // Resolves with the error or the list's length and never rejects, so failures can be compared as
  // plain values.
  const load = (url: string, sdf?: boolean) =>
    new Promise((done) => controller.loadFonts({ url, sdf }, (error, fonts) => done(error ?? fonts?.length)));
  expect(await load('bitmap')).toBe(1);
  expect(await load('missing')).toBeInstanceOf(Error);
  expect(await load('broken')).toBeInstanceOf(Error);
  // One font from `bitmap` plus one from here; the two failures between them added none.
  expect(await load('fields', true)).toBe(2);
  expect(controller.getFonts().map(({ sdf }) => Boolean(sdf))).toEqual([false, true]);
});
