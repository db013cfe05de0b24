import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';

type Ask = () => void;

/** Milliseconds until what is lost is asked for again; each time twice as long, since it may not exist at all. */
const FIRST_PAUSE = 2000;
const LONGEST_PAUSE = 60_000;

/** What is shown already has got a file that it lacked. */
export const onLateFileSignal = new Signal();

const lost = new Set<Ask>();
let pause = FIRST_PAUSE;
let timer = 0;
let lastAsked = 0;

function askForAll(): void {
  time.clearTimeout(timer);
  timer = 0;
  lastAsked = time.now();
  const asks = [...lost];
  lost.clear();
  for (const ask of asks) ask();
}

/**
 * Remembers how to ask for a file that could not be had: as soon as the network is back, and now and then, since a
 * phone does not know whether its connection leads anywhere.
 */
export function askAgainLater(ask: Ask): void {
  lost.add(ask);
  if (timer) return;
  // Since the last time all has come that was asked for.
  if (time.now() - lastAsked > LONGEST_PAUSE) pause = FIRST_PAUSE;
  timer = time.setTimeout(() => {
    pause = Math.min(2 * pause, LONGEST_PAUSE);
    askForAll();
  }, pause);
}

/** The network is back. */
export function askAgainNow(): void {
  pause = FIRST_PAUSE;
  askForAll();
}
