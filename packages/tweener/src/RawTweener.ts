import { type Ease, linear } from '@talvino/eases';

interface TweenSettings {
  /** Milliseconds; wins over the seconds that `to` is given. */
  duration?: number;
  /** Milliseconds of the clock. */
  delay?: number;
  ease?: Ease;
  onUpdate?: () => void;
  onUpdateScope?: unknown;
  onComplete?: () => void;
  onCompleteScope?: unknown;
}

const RESERVED: ReadonlySet<string> = new Set([
  'onComplete',
  'duration',
  'target',
  'onCompleteScope',
  'onUpdate',
  'onUpdateScope',
  'delay',
  'override',
  'ease',
  'animatedProperties',
]);

/** Beside the settings, every key names a numeric field of the target, its value being where that field goes. */
export type TweenOptions<Target extends object> = TweenSettings & {
  [Key in keyof Target as Target[Key] extends number | undefined
    ? Exclude<Key, keyof TweenSettings>
    : never]?: number;
};

interface AnimatedProperty {
  key: string;
  start: number;
  end: number;
}

export interface Tween extends TweenSettings {
  target: object;
  duration: number;
  delay: number;
  ease: Ease;
  animatedProperties: AnimatedProperty[];
  startTime: number;
  endTime: number;
}

const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value);

/** A clock that moves numeric fields of objects over time; it stands still until `tick` is called. */
export class RawTweener {
  now = 0;
  protected readonly tweens: Tween[] = [];
  private readonly finished: Tween[] = [];
  // The walk of the running tick. Callbacks may add and remove tweens, so removals correct it.
  private cursor = -1;
  private walkEnd = 0;

  /** The options become the record of the tween: give each call its own. */
  to<Target extends object>(target: Target, seconds: number, options: TweenOptions<Target>): Tween {
    const { ease = linear, delay = 0, duration = seconds * 1000 } = options;
    if (typeof ease !== 'function') {
      throw new Error(
        'ease must be an easing function that takes in a number (0..1) and returns a number (0..1)',
      );
    }
    const animatedProperties: AnimatedProperty[] = [];
    for (const [key, end] of Object.entries(options)) {
      if (RESERVED.has(key)) continue;
      const start: unknown = Reflect.get(target, key);
      if (!isNumber(start) || !isNumber(end)) throw new Error('values must be numbers');
      animatedProperties.push({ key, start, end });
    }
    const startTime = this.now + delay;
    const endTime = startTime + duration;
    const tween = Object.assign(options, {
      target,
      duration,
      delay,
      ease,
      animatedProperties,
      startTime,
      endTime,
    });
    this.tweens.push(tween);
    return tween;
  }

  tick(milliseconds: number): void {
    this.now += milliseconds;
    if (this.tweens.length === 0) return;
    this.walkEnd = this.tweens.length;
    for (this.cursor = 0; this.cursor < this.walkEnd; this.cursor++) {
      const tween = this.tweens[this.cursor]!;
      if (tween.startTime < this.now) this.step(tween);
    }
    this.cursor = -1;
    for (let i = 0; i < this.finished.length; i++) this.complete(this.finished[i]!);
    this.finished.length = 0;
  }

  /** The fields stay where they are and no callback is called. */
  killTweensOf(target: object): void {
    for (let i = this.tweens.length - 1; i >= 0; i--) if (this.tweens[i]!.target === target) this.removeAt(i);
  }

  toString(): string {
    return '[object RawTweener]';
  }

  private step(tween: Tween): void {
    const isOver = this.now >= tween.endTime;
    // Computed, the last step could round to a little less: what fades out would stay visible for ever.
    const progress = tween.ease(isOver ? 1 : (this.now - tween.startTime) / tween.duration);
    for (const { key, start, end } of tween.animatedProperties) {
      Reflect.set(tween.target, key, start + (end - start) * progress);
    }
    if (isOver) this.finished.push(tween);
    tween.onUpdate?.call(tween.onUpdateScope);
  }

  private complete(tween: Tween): void {
    const index = this.tweens.indexOf(tween);
    if (index === -1) return;
    this.removeAt(index);
    for (const { key, end } of tween.animatedProperties) Reflect.set(tween.target, key, end);
    tween.onComplete?.call(tween.onCompleteScope);
  }

  private removeAt(index: number): void {
    this.tweens.splice(index, 1);
    if (index <= this.cursor) this.cursor--;
    if (index < this.walkEnd) this.walkEnd--;
  }
}
