/*
 * Runs the stitcher in a real browser, with the image source setter replaced so that no picture
 * comes from a network. servePictures() decides which columns load, fail or stay silent, and
 * load() collects what the signals report until the panorama is complete. The last two tests build
 * the stitcher themselves, because they check what happens when tiles stay away or loading is
 * stopped.
 */
import { ManualTime, PATIENCE, useTimeSource } from '@talvino/time';
import { afterEach, expect, test, vi } from 'vitest';
import { StreetViewTileStitcher } from './index';

const hosts = { tiles: 'tiles.example', photos: 'photos.example' };
const PICTURE = { width: 512, height: 512 };

interface Service {
  width: number;
  height: number;
  /** Columns whose pictures there are none of, or that get no answer. */
  missing?: number;
  silent?: number;
}

/** Pictures that are red. */
function servePictures({ missing, silent, ...size }: Service): void {
  const canvas = Object.assign(document.createElement('canvas'), size);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'red';
  context.fillRect(0, 0, size.width, size.height);
  const picture = canvas.toDataURL();
  // The real setter is fetched before the spy replaces it, since the replacement still needs it to
  // load the picture.
  const { set } = Object.getOwnPropertyDescriptor(HTMLImageElement.prototype, 'src')!;
  vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (
    this: HTMLImageElement,
    url,
  ) {
    // Without a source the image fires neither load nor error, like a server that never answers.
    if (url.includes(`&x=${silent}&`)) return;
    // The short data address holds no picture, so the browser reports an error for it.
    set!.call(this, url.includes(`&x=${missing}&`) ? 'data:,' : picture);
  });
}

afterEach(() => {
  vi.restoreAllMocks();
  useTimeSource();
});

/**
 * Gives 255 where the upper left pixel was painted and 0 where the canvas is clear.
 */
const alphaAt = (image: CanvasImageSource) => {
  const context = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')!;
  context.drawImage(image, 0, 0);
  return context.getImageData(0, 0, 1, 1).data[3];
};

async function load(id: string, zoom: number) {
  const stitcher = new StreetViewTileStitcher(id, { hosts, zoom, crossOrigin: 'anonymous' });
  const pieces: { at: string; size: string; alpha?: number; count: string }[] = [];
  const notFound = vi.fn();
  stitcher.onNotFoundSignal.add(notFound);
  // Size and alpha are read inside the listener, because the stitcher may draw the next piece on
  // the same canvas.
  stitcher.onProgressSignal.add(({ position, image, count, total }) =>
    pieces.push({
      at: String(position),
      size: `${image.width} ${image.height}`,
      alpha: alphaAt(image),
      count: `${count}/${total}`,
    }),
  );
  await new Promise((resolve) => stitcher.onCompleteSignal.add(resolve));
  return { pieces, notFound };
}

test('tiles are cut to the panorama, and a missing one leaves a cleared piece', async () => {
  servePictures({ ...PICTURE, missing: 2 });
  const { pieces, notFound } = await load('a', 2);
  // Column 2 is missing in both rows, hence two reports.
  expect(notFound).toHaveBeenCalledTimes(2);
  expect(pieces.map(({ count }) => count)).toEqual(Array.from({ length: 8 }, (_, i) => `${i + 1}/8`));
  const find = (at: string) => pieces.find((piece) => piece.at === at);
  expect(find('0,0')).toMatchObject({ size: '512 512', alpha: 255 });
  expect(find('1024,512')).toMatchObject({ size: '512 320', alpha: 0 });
  // The panorama is 1664 by 832 here, so the last column keeps 1664 - 1536 = 128 pixels and the
  // second row 832 - 512 = 320.
  expect(find('1536,512')).toMatchObject({ size: '128 320', alpha: 255 });
});

test("a user's picture fills the panorama, whatever its size", async () => {
  servePictures({ width: 300, height: 150 });
  const { pieces } = await load('F:-a', 1);
  // One picture of 300 by 150 is stretched over 832 by 416 and cut at 512, which leaves 320 for
  // the second piece.
  expect(pieces).toEqual([
    { at: '0,0', size: '512 416', alpha: 255, count: '1/2' },
    { at: '512,0', size: '320 416', alpha: 255, count: '2/2' },
  ]);
});

test('tiles that never come hold up nobody for long', async () => {
  const clock = new ManualTime();
  useTimeSource(clock);
  servePictures({ ...PICTURE, silent: 2 });
  const stitcher = new StreetViewTileStitcher('a', { hosts, zoom: 2 });
  const progress = vi.fn();
  const complete = vi.fn();
  stitcher.onProgressSignal.add(progress);
  stitcher.onCompleteSignal.add(complete);
  // Sets off the stitcher's zero-delay start. The pictures themselves load in real time, which is
  // why the next line waits.
  clock.advance(1);
  await vi.waitFor(() => expect(progress).toHaveBeenCalledTimes(6));
  expect(complete).not.toHaveBeenCalled();
  // Gives up on the two silent tiles, which brings the count from 6 to 8 and completes the
  // panorama.
  clock.advance(PATIENCE);
  expect(progress).toHaveBeenCalledTimes(8);
  expect(complete).toHaveBeenCalledTimes(1);
});

test('a stopped one falls silent', async () => {
  servePictures(PICTURE);
  const stitcher = new StreetViewTileStitcher('a', { hosts, zoom: 2 });
  // Stops from within the first piece's listener, so that neither later pieces nor the completion
  // may follow.
  const progress = vi.fn(() => stitcher.stop());
  const complete = vi.fn();
  stitcher.onProgressSignal.add(progress);
  stitcher.onCompleteSignal.add(complete);
  await vi.waitFor(() => expect(progress).toHaveBeenCalled());
  // Real time, in which the other pictures could still arrive.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(progress).toHaveBeenCalledTimes(1);
  expect(complete).not.toHaveBeenCalled();
});
