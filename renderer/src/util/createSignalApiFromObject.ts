import { Signal } from '@talvino/signal';
import { ObservableList } from './ObservableList';
import { capitalizeFirstLetter } from './text-case';

type ListKeys<T> = { [K in keyof T]: T[K] extends ObservableList<infer _> ? K : never }[keyof T] & string;
type ValueKeys<T> = Exclude<keyof T & string, ListKeys<T>>;
type Listener<V> = (value: V) => void;
type Item<L> = L extends ObservableList<infer I> ? I : never;

/** The members that a record's keys become: for a key `carName`, `changeCarName`, `listenToCarName` and so on. */
export type SignalApi<T> = {
  [K in ValueKeys<T> as `change${Capitalize<K>}`]: (value: T[K]) => void;
} & {
  [K in ValueKeys<T> as `listenTo${Capitalize<K>}` | `stopListeningTo${Capitalize<K>}`]: (
    listener: Listener<T[K]>,
  ) => void;
} & {
  [K in ListKeys<T> as `${'listenTo' | 'stopListeningTo'}${Capitalize<K>}${'Add' | 'Remove'}`]: (
    listener: Listener<Item<T[K]>>,
  ) => void;
};

type AnyListener = Listener<never>;

/** Listeners that listen to some key of some record: one that listens to two is likely a mistake. */
const listening = new WeakSet<AnyListener>();

function markListening(listener: AnyListener): void {
  if (listening.has(listener)) {
    console.warn('This callback has been assigned to listen to more than one provider.');
  }
  listening.add(listener);
}

/** Lets others change every key of the record, and hear of its changes, through members of the target. */
export function createSignalApiFromObject<T extends object>(record: T, target: object): void {
  const members = target as Record<string, (argument: never) => void>;
  for (const [key, initial] of Object.entries(record)) {
    const name = capitalizeFirstLetter(key);
    if (initial instanceof ObservableList) {
      initial.name = key;
      addListMembers(members, name, initial);
    } else {
      addValueMembers(members, name, record as Record<string, unknown>, key);
    }
  }
}

function addValueMembers(
  members: Record<string, (argument: never) => void>,
  name: string,
  record: Record<string, unknown>,
  key: string,
): void {
  const signal = new Signal<[unknown]>();
  let isTelling = false;
  members[`change${name}`] = (value: unknown) => {
    if (record[key] === value) return;
    record[key] = value;
    const isNested = isTelling;
    isTelling = true;
    signal.dispatch(value);
    isTelling = isNested;
    // A listener changed the value while the old one was being told: the other listeners need not hear that one.
    if (isNested) signal.halt();
  };
  members[`listenTo${name}`] = (listener: Listener<unknown>) => {
    markListening(listener);
    signal.add(listener);
    listener(record[key]);
  };
  members[`stopListeningTo${name}`] = (listener: Listener<unknown>) => {
    listening.delete(listener);
    signal.remove(listener);
  };
}

function addListMembers(
  members: Record<string, (argument: never) => void>,
  name: string,
  list: ObservableList<unknown>,
): void {
  for (const [event, signal] of [
    ['Add', list.addSignal],
    ['Remove', list.removeSignal],
  ] as const) {
    members[`listenTo${name}${event}`] = (listener: Listener<unknown>) => {
      markListening(listener);
      signal.add(listener);
    };
    members[`stopListeningTo${name}${event}`] = (listener: Listener<unknown>) => {
      listening.delete(listener);
      signal.remove(listener);
    };
  }
}
