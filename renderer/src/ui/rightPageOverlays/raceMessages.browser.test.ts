/*
 * Runs the splash messages on the test kit's controller, with navigation's `go` replaced by a mock
 * and time moved by hand through `seconds`. Each test opens a message with `open`, lets time pass
 * and looks at the calls of `go`. Both tests share the one mock, so it is cleared before each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { startTestKit } from '../kit/startTestKit';
import { BeginBrakeTest, raceMessages } from './raceMessages';

const { controller, seconds } = startTestKit();
const go = vi.fn();
controller.navigation.go = go;
beforeEach(() => go.mockClear());

function open(Message: (typeof raceMessages)['GameSplashMessageYouWin'] | typeof BeginBrakeTest) {
  const { renderRegionRight: renderRegion, gui2d } = controller;
  const message = new Message({ controller, renderRegion, camera: gui2d.camera });
  message.onResize(0, 0, 667, 375);
  message.show(() => {});
  seconds(1.5);
  return message;
}

test('patience leads on as a tap does, but only from a message that still stands', () => {
  const message = open(raceMessages.GameSplashMessageYouWin);
  expect(go).not.toHaveBeenCalled();
  seconds(1.1);
  expect(go.mock.calls.map(([section]) => section)).toEqual(['gameResultVSChallenge']);
  // Either way of leaving comes one second into a new showing, before patience runs out; five
  // seconds more must add no call.
  for (const leave of [() => message.onSelect(), () => message.hide(() => {})]) {
    message.show(() => {});
    seconds(1);
    go.mockClear();
    leave();
    const calls = go.mock.calls.length;
    seconds(5);
    expect(go).toHaveBeenCalledTimes(calls);
  }
  message.dispose();
});

test('the banner over the race leads nowhere', () => {
  const banner = open(BeginBrakeTest);
  seconds(5);
  expect(go).not.toHaveBeenCalled();
  banner.dispose();
});
