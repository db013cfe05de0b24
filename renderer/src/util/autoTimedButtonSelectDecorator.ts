import { time } from '@talvino/time';

interface TimedButton {
  onSelect?: () => void;
  onOver?: () => void;
}

/** Selects a button by itself after a while, unless the user is faster; before that it may light up. */
export function autoTimedButtonSelectDecorator<B extends TimedButton>(
  button: B,
  select: (this: B) => void,
  delay = 4000,
  overDelay?: number,
): void {
  const timers = [time.setTimeout(() => select.call(button), delay)];
  if (overDelay !== undefined) timers.push(time.setTimeout(() => button.onOver?.(), overDelay));
  button.onSelect = () => {
    for (const timer of timers) time.clearTimeout(timer);
    select.call(button);
  };
}
