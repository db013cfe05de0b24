import { EVENTS, RaceDataModel } from './utils/RaceDataModel';

/** Older records write down in several ways that there is no recording. */
const NO_RECORDING = new Set<unknown>([undefined, null, '', 'null', 'undefined']);

export const hasRecording = (text?: string | null): text is string => !NO_RECORDING.has(text);

const isNumber = (value: unknown) => value === undefined || value === null || Number.isFinite(value);
const KNOWN = new Set<number>(Object.values(EVENTS));

/** Another player's phone sent it: a race that could not be driven must not begin. */
export function isDrivable(text: string): boolean {
  try {
    const { events, finishTime, finishDistance, accelerationBonus, brakingBonus } = new RaceDataModel(text);
    return (
      events.every(({ time, type }) => Number.isFinite(time) && time >= 0 && KNOWN.has(type)) &&
      [finishTime, finishDistance, accelerationBonus, brakingBonus].every(isNumber)
    );
  } catch {
    return false;
  }
}
