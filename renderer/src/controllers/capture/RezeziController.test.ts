/*
 * Runs the capture of a print against a hand-built controller and a clock that the test moves by
 * hand. The stubs keep the callbacks for the picture and for the server's answer, so the test
 * decides when each step ends and whether it fails. A smaller controller takes `preview` just as
 * far as a failed change of surroundings.
 */
import { Signal } from '@talvino/signal';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import { RezeziController } from './RezeziController';
import type { PictureOptions } from './ScreenShotDecorator';

const PICTURE = 'data:image/jpeg;base64,QQ==';
const ADDRESS = 'http://localhost/cloud/rezezi/1.jpg';

let clock: ManualTime;
beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
});
afterEach(() => useTimeSource());

/**
 * Shaped as `send` passes it: a function for success that carries `onError` as a property.
 */
type Answer = ((address: string) => void) & { onError?: () => void };

/** The curtain opens as soon as a load reports its end; the picture and the server wait for the test. */
function setUp() {
  const alerts: string[] = [];
  const pictures: PictureOptions[] = [];
  let takePicture: (picture: string) => void = () => {};
  let answer: Answer | undefined;
  const data = { captureTileOffset: { x: 46, y: 120 }, rezeziImageUrl: undefined as string | undefined };
  const controller = {
    onEnterFrameSignal: new Signal(),
    environment: { settings: { width: 14, height: 12 } },
    userData: { data, changeRezeziImageUrl: (address: string) => (data.rezeziImageUrl = address) },
    analytics: { report: vi.fn() },
    dataProvider: {
      getCurrentCar: () => ({ id: 7, rezeziRequest: (_request: object, then: Answer) => (answer = then) }),
    },
    car: {
      loadByName: (_name: string, _deep: boolean, _progress: undefined, done: () => void) => done(),
      showByName() {},
      getObjectByName() {},
    },
    alert: (message: string) => alerts.push(message),
    captureIndex: () => 0.5,
    captureImageData(options: PictureOptions, done: (picture: string) => void) {
      pictures.push(options);
      takePicture = done;
    },
    showPreloader(onStart: () => void, _onCover: undefined, onComplete: () => void) {
      clock.setTimeout(onStart, 0);
      return (progress: number) => {
        if (progress === 1) onComplete();
      };
    },
  };
  const rezezi = new RezeziController(controller as unknown as ViewsAndUI);
  const capture = (duration: number, end: (answer: Answer) => void) => {
    const done = vi.fn();
    rezezi.capture(done);
    // The order matters: the advance runs the curtain's start, which asks for the picture, and
    // only the picture leads to the request that sets `answer`.
    clock.advance(duration);
    takePicture(PICTURE);
    end(answer!);
    return done;
  };
  return { capture, alerts, pictures, data, report: controller.analytics.report };
}

test('what has been sent is remembered, and the messages go on where they were', () => {
  const { capture, alerts, pictures, data, report } = setUp();
  // Messages come every 3500 ms, at 3500, 7000 and 10500, so 11000 ms bring three.
  const failed = capture(11_000, (answer) => answer.onError!());
  expect([failed.mock.calls.length, data.rezeziImageUrl]).toEqual([0, undefined]);
  expect(alerts).toEqual(['Making Magic', 'Revving up the Internet', 'Shifting into 2nd']);

  // A failed sending must stop the interval too, or this minute would bring further messages.
  clock.advance(60_000);
  expect(alerts).toHaveLength(3);
  // The new interval fires at 3500 and 7000, so two more messages follow the first three.
  const done = capture(8_000, (answer) => answer(ADDRESS));
  expect([done.mock.calls.length, data.rezeziImageUrl]).toEqual([1, ADDRESS]);
  expect(alerts.slice(3)).toEqual(['Locked and Loading', 'We Got You Some Merch']);
  expect(report.mock.calls).toEqual([['rezeziComplete']]);
  // 14 by 12 units at 150 pixels each give 2100 by 1800; six tiles in each direction make one 350
  // by 300.
  expect(pictures[0]).toMatchObject({
    size: { width: 2100, height: 1800 },
    tileSize: { width: 350, height: 300 },
  });
});

test('without its surroundings a print leaves the menu at the last step', () => {
  const data = { rezeziSectionId: 3 };
  const fail = (_name: string, _withPreloader: boolean, done: (error: Error) => void) => done(new Error());
  const controller = { userData: { data }, Renderer: { changeEnvironment: fail } };
  // `preview` returns as soon as it has the error, so this controller needs neither a camera nor
  // navigation.
  new RezeziController(controller as unknown as ViewsAndUI).preview();
  expect(data.rezeziSectionId).toBe(2);
});
