import { time } from '@talvino/time';
import { Howl } from 'howler';

/** Start and length in milliseconds, and whether it goes round and round. */
const CUTS: Record<string, [start: number, length: number, loops: boolean]> = {
  base: [20, 509, true],
  high: [1510, 1316, true],
  idle: [3981, 1108, true],
  intake: [6480, 1096, true],
  low: [8959, 888, true],
  mid: [10423, 571, true],
  start: [11976, 2099, true],
  shift1: [38963, 997, false],
  shift2: [40055, 1187, false],
  shift3: [37824, 1234, false],
  roll: [47500, 3299.9999999999973, true],
  wind: [52000, 9864.013605442175, true],
  screech: [62530, 1430, true],
};

/** Milliseconds. Most people race again, and it takes a while to decode. */
const KEPT_FOR = 60_000;

let sheet: Howl | undefined;
let users = 0;
let timer: number | undefined;

/** The sounds of the race, decoded once for all cars. Each sound that takes it gives it back. */
export function takeEngineSheet(assets: string): Howl {
  users++;
  if (timer !== undefined) time.clearTimeout(timer);
  timer = undefined;
  const file = `${assets}audio/Engine/sprites`;
  sheet ??= new Howl({ src: [`${file}.mp3`, `${file}.ogg`, `${file}.wav`], sprite: CUTS, volume: 0 });
  return sheet;
}

export function returnEngineSheet(): void {
  users--;
  if (users) return;
  timer = time.setTimeout(() => {
    timer = undefined;
    sheet?.unload();
    sheet = undefined;
  }, KEPT_FOR);
}
