/*
 * Checks that a message block wraps long messages and shows one message at a time, however many
 * follow each other. A helper works out from world matrices which faces are turned to the viewer,
 * so the repeated messages are checked by text and background colour without looking at pixels.
 */
import { Color, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { MessageBlock } from './MessageBlock';

const clock = useTestTime();
beforeEach(() => useTestFonts());

const turn = () => clock.frame(60, 10);

/** The faces that stand upright before the viewer. */
function read(block: MessageBlock): string[] {
  // The matrices read below must first take in the latest turn.
  block.updateMatrixWorld();
  return block.messageBlockFaces
    .filter((face) => {
      const right = new Vector3();
      const up = new Vector3();
      const front = new Vector3();
      face.matrixWorld.extractBasis(right, up, front);
      // A face tilted by more than about 2.6 degrees falls short of 0.999, so one that is still
      // turning does not count.
      return block.visible && face.visible && up.y > 0.999 && front.z > 0.999;
    })
    .map((face) => `${face.textMesh.getText()} ${face.bg.material.color.getHexString()}`);
}

test('a message longer than the screen goes on in a second line', () => {
  const block = new MessageBlock();
  block.onResize(0, 0, 400, 300);
  const message = Array(6).fill('message').join(' ');
  block.showMessage({ colorBg: new Color(), colorText: new Color(), messageData: { message } });
  const { textMesh } = block.getNextMessageBlockFace();
  expect(textMesh.layout.linesTotal).toBe(2);
  expect(textMesh.actualWidth).toBeLessThan(400);
});

test.each([
  ['one after another', 30],
  ['in pairs', 2],
  ['alone', 1],
])('messages that come %s are all read, however many there were', (_how, inARow) => {
  const block = new MessageBlock();
  block.onResize(0, 0, 400, 300);
  // Each message has its own colour, so a face that kept an old background would be noticed.
  const message = (i: number) => ({
    colorBg: new Color(i + 1),
    colorText: new Color(0xffffff),
    messageData: { message: `<b\n>${i}</b>` },
  });
  for (let i = 0; i < 60; i++) {
    block.showMessage(message(i));
    turn();
    expect(read(block)).toEqual([`${i} ${new Color(i + 1).getHexString()}`]);
    // With 2 in a row the block hides after messages 1, 3, 5 and so on; with 1, after each.
    if ((i + 1) % inARow) continue;
    block.hide();
    turn();
    expect([block.visible, block.showing]).toEqual([false, false]);
  }
});
