interface Binding<Args extends unknown[]> {
  listener: (...args: Args) => void;
  context: unknown;
  priority: number;
  once: boolean;
  active: boolean;
}

/**
 * A list of listeners that is told about an event. Listeners of higher priority come first, equal ones in
 * the order they were added. A listener is kept once for each context.
 */
export class Signal<Args extends unknown[] = []> {
  // Replaced, never changed in place: a running dispatch keeps walking the list it began with.
  private bindings: readonly Binding<Args>[] = [];
  private halted = false;

  add(listener: (...args: Args) => void, context?: unknown, priority = 0): void {
    this.insert(listener, context, priority, false);
  }

  /** The listener is taken out before its first call. */
  addOnce(listener: (...args: Args) => void, context?: unknown, priority = 0): void {
    this.insert(listener, context, priority, true);
  }

  remove(listener: (...args: Args) => void, context?: unknown): void {
    const binding = this.find(listener, context);
    if (binding) this.drop(binding);
  }

  has(listener: (...args: Args) => void, context?: unknown): boolean {
    return this.find(listener, context) !== undefined;
  }

  get listenerCount(): number {
    return this.bindings.length;
  }

  dispatch(...args: Args): void {
    const bindings = this.bindings;
    this.halted = false;
    for (let i = 0; i < bindings.length; i++) {
      const binding = bindings[i]!;
      if (!binding.active) continue;
      if (binding.once) this.drop(binding);
      binding.listener.apply(binding.context, args);
      if (this.halted) break;
    }
    this.halted = false;
  }

  /** Called by a listener: the listeners behind it are not told of the event now being dispatched. */
  halt(): void {
    this.halted = true;
  }

  private find(listener: (...args: Args) => void, context: unknown): Binding<Args> | undefined {
    return this.bindings.find((b) => b.listener === listener && b.context === context);
  }

  private insert(listener: (...args: Args) => void, context: unknown, priority: number, once: boolean): void {
    if (this.find(listener, context)) return;
    const behind = this.bindings.findIndex((b) => b.priority < priority);
    const at = behind === -1 ? this.bindings.length : behind;
    this.bindings = this.bindings.toSpliced(at, 0, { listener, context, priority, once, active: true });
  }

  private drop(binding: Binding<Args>): void {
    binding.active = false;
    this.bindings = this.bindings.filter((b) => b !== binding);
  }
}
