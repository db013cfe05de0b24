import type { NavEntry } from './NavDescriptor';

/** Actions that one can come back to; all others lead somewhere else at once. */
const RECORDED_ACTIONS = ['carSelect', 'customizer'];

/** The sections that were entered, oldest first. */
export class History {
  readonly names: string[] = [];
  private beforeLast: string[] = [];

  constructor(private readonly entries: ReadonlyMap<string, NavEntry>) {}

  record(name: string): void {
    this.beforeLast = [...this.names];
    const entry = this.entries.get(name);
    if (!entry) return;
    const isAction = typeof entry === 'function';
    if (isAction ? !RECORDED_ACTIONS.includes(name) : entry.skipHistory) return;
    const isRepeatable = !isAction && entry.repeatable;
    if (isRepeatable || !this.names.includes(name)) this.names.push(name);
    else this.names.length = this.names.lastIndexOf(name) + 1;
  }

  /** The section that was recorded last has not been reached. */
  forgetRecord(): void {
    this.names.splice(0, Number.POSITIVE_INFINITY, ...this.beforeLast);
  }

  /** Takes off the section being left, then everything up to the one to return to, which is returned. */
  takeBack(to: 'back' | 'close', left = ''): string | undefined {
    const entry = this.entries.get(left);
    // Other actions leave the section before them on the screen until they have led on.
    const isOver = typeof entry === 'function' ? !RECORDED_ACTIONS.includes(left) : entry?.overlay;
    if (!isOver) this.names.pop();
    while (this.names.length) {
      const name = this.names.pop()!;
      if (this.accepts(name, to)) return name;
    }
    return undefined;
  }

  private accepts(name: string, to: 'back' | 'close'): boolean {
    const entry = this.entries.get(name);
    if (!entry) return false;
    if (typeof entry === 'function') return to === 'back' || RECORDED_ACTIONS.includes(name);
    return !entry.skipHistory && !(to === 'close' ? entry.sideBar : entry.oneWay);
  }
}
