import { Signal } from '@talvino/signal';

/** Copies what an outside record holds; it never takes the place of an operation or a signal. */
export function copyData(target: object, record: object): void {
  for (const [key, value] of Object.entries(record)) {
    const present = Reflect.get(target, key);
    if (key === '__proto__' || typeof present === 'function' || present instanceof Signal) continue;
    if (value !== undefined && typeof value !== 'function') Reflect.set(target, key, value);
  }
}

/** A map whose keys come from outside: no name is taken beforehand. */
export const emptyMap = <T>(): Record<string, T> => Object.create(null);
