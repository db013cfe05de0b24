import { Signal } from '@talvino/signal';

/** A splice also tells where the item stood in what it removed. */
type RemoveSignal<T> = Signal<[item: T, index?: number, removed?: readonly T[]]>;

/** A list that tells of every item that comes or goes, once the list has changed. */
export class ObservableList<T> extends Array<T> {
  /** What the console calls the list. */
  name?: string;
  // Made on first use: the array operations that build a new list call the constructor with a length.
  private signals?: { add: Signal<[T]>; remove: RemoveSignal<T> };

  /** Copies, slices and the like are plain lists without signals. */
  static override get [Symbol.species](): ArrayConstructor {
    return Array;
  }

  private get both() {
    this.signals ??= { add: new Signal<[T]>(), remove: new Signal() };
    return this.signals;
  }

  get addSignal(): Signal<[T]> {
    return this.both.add;
  }

  get removeSignal(): RemoveSignal<T> {
    return this.both.remove;
  }

  override push(...items: T[]): number {
    const length = super.push(...items);
    this.tellOfAdded(items);
    return length;
  }

  override unshift(...items: T[]): number {
    const length = super.unshift(...items);
    this.tellOfAdded(items);
    return length;
  }

  override pop(): T | undefined {
    const item = super.pop();
    this.tellOfRemoved(item);
    return item;
  }

  override shift(): T | undefined {
    const item = super.shift();
    this.tellOfRemoved(item);
    return item;
  }

  override splice(start: number, deleteCount = this.length - start, ...items: T[]): T[] {
    const removed = super.splice(start, deleteCount, ...items);
    for (const [i, item] of removed.entries()) this.removeSignal.dispatch(item, i, removed);
    for (const item of items) this.addSignal.dispatch(item);
    return removed;
  }

  private tellOfAdded(items: T[]): void {
    for (const item of items) {
      console.log(this.name, 'add', item);
      this.addSignal.dispatch(item);
    }
  }

  private tellOfRemoved(item: T | undefined): void {
    if (!item) return;
    console.log(this.name, 'remove', item);
    this.removeSignal.dispatch(item);
  }
}
