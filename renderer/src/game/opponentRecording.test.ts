/*
 * Checks which texts count as no recording and which recordings can be driven.
 */
import { expect, test } from 'vitest';
import { hasRecording, isDrivable } from './opponentRecording';

test.each([null, undefined, '', 'null', 'undefined'])('%j is nobody', (text) =>
  expect(hasRecording(text)).toBe(false),
);

// Events are written as pairs of time and code in one flat list. JSON reads 1e999 as Infinity, so
// the last row fails for its value, not its syntax.
test.each<[string, string, boolean]>([
  ['a race', '{"events":[0,5,3000,1],"finishTime":18000}', true],
  ['no JSON', 'x', false],
  ['events that are none', '{"events":{"0":1}}', false],
  ['half an event', '{"events":[0]}', false],
  ['an input that does not exist', '{"events":[0,9]}', false],
  ['a time before the start', '{"events":[-5,5]}', false],
  ['a text for a time', '{"events":["0",5]}', false],
  ['a bonus without end', '{"events":[],"accelerationBonus":1e999}', false],
])('%s', (_, text, expected) => expect(isDrivable(text)).toBe(expected));
