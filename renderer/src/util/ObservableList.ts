import { Signal } from '@talvino/signal';

/** A list that tells of every item that comes or goes, once the list has changed. */
export class ObservableList<T> extends Array<T> {
  // Made on first use: the array operations that build a new list call the constructor with a length.
  private signals?: { add: Signal<[T]>; remove: Signal<[T]> };

  /** Copies, slices and the like are plain lists that tell nobody. */
  static override get [Symbol.species](): ArrayConstructor {
    return Array;
  }

  private get both() {
    this.signals ??= { add: new Signal<[T]>(), remove: new Signal<[T]>() };
    return this.signals;
  }

  get addSignal(): Signal<[T]> {
    return this.both.add;
  }

  get removeSignal(): Signal<[T]> {
    return this.both.remove;
  }

  override push(...items: T[]): number {
    const length = super.push(...items);
    for (const item of items) this.addSignal.dispatch(item);
    return length;
  }

  override unshift(...items: T[]): number {
    const length = super.unshift(...items);
    for (const item of items) this.addSignal.dispatch(item);
    return length;
  }

  override pop(): T | undefined {
    const item = super.pop();
    if (item) this.removeSignal.dispatch(item);
    return item;
  }

  override shift(): T | undefined {
    const item = super.shift();
    if (item) this.removeSignal.dispatch(item);
    return item;
  }

  override splice(start: number, deleteCount = this.length - start, ...items: T[]): T[] {
    const removed = super.splice(start, deleteCount, ...items);
    for (const item of removed) this.removeSignal.dispatch(item);
    for (const item of items) this.addSignal.dispatch(item);
    return removed;
  }
}
