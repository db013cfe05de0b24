/*
 * Runs the message overlay on a kit controller with a test clock, and looks at the banner that it
 * adds to the full overlay scene. The first test follows the timing after a clear, the second
 * which message a tap opens.
 */
import { expect, test } from 'vitest';
import { useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { createKitController } from '../../ui/kit/createKitController';
import { MessageBlock } from '../../ui/meshes/MessageBlock';
import { MessageOverlayControllerDecorator } from './MessageOverlayControllerDecorator';

const clock = useTestTime();

// A message stands for 2 seconds once it has turned in, so the ages reach from early in its stay
// to after its end.
test.each([500, 2400, 4000])(
  'what is told after messages were cleared %d ms after the last one came is seen',
  (age) => {
    useTestFonts();
    const controller = createKitController(true);
    controller.spritesReady = true;
    MessageOverlayControllerDecorator(controller);
    const { messageOverlay, sceneFullOverlay2d } = controller;
    messageOverlay.alert({ message: 'sending' });
    clock.frame(age / 100, 100);
    // Clearing empties the queue but leaves `isShowing` as it is. While that is set, 'sent' only
    // waits in the queue until `showNext` runs again.
    messageOverlay.clearMessages();
    messageOverlay.alert({ message: 'sent' });
    const banner = sceneFullOverlay2d.children.find((child) => child instanceof MessageBlock)!;
    let framesSeen = 0;
    for (let i = 0; i < 60; i++) {
      clock.frame(1, 100);
      const face = banner.messageBlockFaces.find(({ textMesh }) => textMesh.getText() === 'sent');
      if (banner.visible && face?.visible) framesSeen++;
    }
    // 25 frames of 100 ms are 2.5 seconds, so part of the turning counts besides the 2 seconds of
    // standing.
    expect(framesSeen).toBeGreaterThanOrEqual(25);
    expect(banner.visible).toBe(false);
  },
);

test('a tap while the next message turns in opens the one before it', () => {
  useTestFonts();
  const controller = createKitController(true);
  controller.spritesReady = true;
  MessageOverlayControllerDecorator(controller);
  const opened: string[] = [];
  const tap = () =>
    controller.sceneFullOverlay2d.children.find((child) => child instanceof MessageBlock)?.onSelect();
  for (const message of ['first', 'second'])
    controller.messageOverlay.notify({ message }, () => opened.push(message));
  tap();
  clock.frame(1, 600);
  tap();
  clock.frame(1, 2100);
  clock.frame(1, 100);
  // The 2100 ms frame has ended the first message's stay, but the handler changes only once the
  // second has turned in.
  tap();
  clock.frame(1, 600);
  tap();
  expect(opened).toEqual(['first', 'first', 'second']);
  // The banner still turns away.
  controller.messageOverlay.clearMessages();
  tap();
  expect(opened).toHaveLength(3);
});
