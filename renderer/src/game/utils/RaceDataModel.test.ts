/*
 * Checks that RaceDataModel writes events as a flat list of time and type in turn, reads them
 * back, and refuses malformed text.
 */
import { expect, test } from 'vitest';
import { RaceDataModel } from './RaceDataModel';

test('a recording survives its text, but for where the car crossed the line', () => {
  const recording = new RaceDataModel();
  recording.addEvent(5, 0);
  recording.addEvent(1, 3000);
  // Finish time and the other unset fields are undefined, so JSON.stringify leaves them out.
  expect(recording.stringify()).toBe('{"events":[0,5,3000,1]}');
  recording.setFinishTime(19000);
  recording.setFinishDistance(805.3);
  const read = new RaceDataModel(recording.stringify());
  expect(read).toMatchObject({
    events: recording.events,
    finishTime: 19000,
    accelerationBonus: 1,
    brakingBonus: 1,
  });
  expect(read.finishDistance).toBeUndefined();
});

test('events of one moment keep their order', () => {
  const recording = new RaceDataModel('{"events":[3000,5,0,4,3000,1,0,6]}');
  // The pairs are 3000/5, 0/4, 3000/1 and 0/6; a stable sort by time gives 4, 6, 5, 1.
  expect(recording.getConsumableEvents().map(({ type }) => type)).toEqual([4, 6, 5, 1]);
  // Sorting made a copy, so the recording still begins with 3000.
  expect(recording.events[0]!.time).toBe(3000);
});

test.each([
  ['null', undefined],
  ['{}', 'events string should be a JSONified array.'],
  ['{"events":[0,5,3]}', 'events array is not the expected size.'],
  ['{"events":', 'JSON'],
])('%s reads as no race, or is refused', (text, error) => {
  if (error) expect(() => new RaceDataModel(text)).toThrow(error);
  else expect(new RaceDataModel(text).events).toEqual([]);
});
