import { expect, test } from 'vitest';
import { useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { createKitController } from '../../ui/kit/createKitController';
import { MessageBlock } from '../../ui/meshes/MessageBlock';
import { MessageOverlayControllerDecorator } from './MessageOverlayControllerDecorator';

const clock = useTestTime();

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
  tap();
  clock.frame(1, 600);
  tap();
  expect(opened).toEqual(['first', 'first', 'second']);
  // The banner still turns away.
  controller.messageOverlay.clearMessages();
  tap();
  expect(opened).toHaveLength(3);
});
