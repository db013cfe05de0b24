/** Named events of one object, each with one value. */
export class Events<EventMap extends object> {
  /**
   * A listener that is added twice is held twice and called twice. A name without an entry simply
   * has no listeners.
   */
  private readonly listeners: { [K in keyof EventMap]?: ((value: EventMap[K]) => void)[] } = {};

  on<K extends keyof EventMap>(name: K, listener: (value: EventMap[K]) => void): void {
    const list = this.listeners[name];
    if (list) list.push(listener);
    else this.listeners[name] = [listener];
  }

  /** Drops all listeners of the name. */
  off(name: keyof EventMap): void {
    delete this.listeners[name];
  }

  remove<K extends keyof EventMap>(name: K, listener: (value: EventMap[K]) => void): void {
    const list = this.listeners[name];
    const index = list?.indexOf(listener) ?? -1;
    // Takes out the first match only. A listener that is not held gives -1, and nothing changes.
    if (index >= 0) list?.splice(index, 1);
  }

  trigger<K extends keyof EventMap>(name: K, value: EventMap[K]): void {
    // Runs over a copy, so a listener that removes itself while being called does not make the
    // loop skip the next one.
    for (const listener of [...(this.listeners[name] ?? [])]) listener(value);
  }
}
