/** What a driver can do; recordings hold these numbers. */
export const EVENTS = {
  useNitro: 0,
  shiftUp: 1,
  shiftDown: 2,
  brakesStart: 3,
  brakesEnd: 4,
  gasStart: 5,
  gasEnd: 6,
  clutchStart: 7,
  clutchEnd: 8,
} as const;

export interface RaceEvent {
  /** Milliseconds since the gas was first pressed. */
  time: number;
  /** One of `EVENTS`; a recording that another phone sent may hold anything. */
  type: number;
}

interface RaceDataText {
  events?: unknown;
  finishTime?: number;
  finishDistance?: number;
  brakingBonus?: number;
  accelerationBonus?: number;
}

/** One car's race, as it was driven: replayed, it runs again to the step. */
export class RaceDataModel {
  events: RaceEvent[] = [];
  finishTime?: number;
  finishDistance?: number;
  accelerationBonus?: number;
  brakingBonus?: number;
  /** The car has stopped: nothing is added any more. */
  finalized = false;

  constructor(text?: string) {
    if (text) this.parse(text);
  }

  parse(text: string): void {
    this.events = [];
    const data = JSON.parse(text) as RaceDataText | null;
    if (data === null) return;
    this.finishTime = data.finishTime;
    this.accelerationBonus = data.accelerationBonus || 1;
    this.brakingBonus = data.brakingBonus || 1;
    const { events } = data;
    if (!Array.isArray(events)) throw new Error('events string should be a JSONified array.');
    if (events.length % 2) throw new Error('events array is not the expected size.');
    for (let i = 0; i < events.length; i += 2) this.addEvent(events[i + 1], events[i]);
  }

  addEvent(type: number, time: number): void {
    this.events.push({ time, type });
  }

  setFinishTime(milliseconds: number): void {
    this.finishTime = milliseconds;
  }

  setFinishDistance(metres: number): void {
    this.finishDistance = metres;
  }

  /** A list of its own, in the order of time. */
  getConsumableEvents(): RaceEvent[] {
    return this.events.toSorted((a, b) => a.time - b.time);
  }

  stringify(): string {
    const { finishTime, finishDistance, brakingBonus, accelerationBonus } = this;
    const events = this.events.flatMap(({ time, type }) => [time, type]);
    return JSON.stringify({ events, finishTime, finishDistance, brakingBonus, accelerationBonus });
  }
}
