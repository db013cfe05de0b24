import { time } from '@talvino/time';

interface TimedButton {
  onSelect?: () => void;
  onOver?: () => void;
}

/** Selects a button by itself after a while, unless the user is faster. */
export function autoTimedButtonSelectDecorator<B extends TimedButton>(
  button: B,
  select: (this: B) => void,
  delay = 4000,
  alsoOver = false,
): void {
  const timers = [time.setTimeout(() => select.call(button), delay)];
  if (alsoOver) timers.push(time.setTimeout(() => button.onOver?.(), delay));
  button.onSelect = () => {
    for (const timer of timers) time.clearTimeout(timer);
    select.call(button);
  };
}
