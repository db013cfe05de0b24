/*
 * Makes the sound files from the designs in a JSON file and offers them as one asset kind per
 * group. A design picks its builder, and the result is brought to its loudness and held under its
 * ceiling. Files with sprites add their cuts into one sheet; others are a single sound. The
 * finished samples are encoded as Ogg and MP3, and for some files as WAV too.
 */
import type { AssetKind } from '../AssetKind';
import type {
  AmbienceDesign,
  RevvingDesign,
  RunningDesign,
  Sound,
  TapDesign,
  WhooshDesign,
} from './builders';
import * as builders from './builders';
import { encodeMp3, encodeOgg, encodeWav } from './encode';
import type { EngineDesign } from './engine';
import { limit, measureLoudness } from './levels';
import { resample } from './resample';
import { type RushDesign, rush, type SquealDesign, squeal } from './road';
import { filter, fromDecibels, type Samples, smooth } from './signal';
import data from './sounds.json';

interface Level {
  seed: number;
  lufs: number;
  /** Judged by its loudest moment rather than as a whole. */
  by?: 'momentary';
  /** Everything below this frequency is left out. */
  floor?: number;
  /** Of its peaks, in decibels. */
  ceiling?: number;
}
type Design = Level &
  (TapDesign | WhooshDesign | AmbienceDesign | RunningDesign | RevvingDesign | RushDesign | SquealDesign);
/** A cut of a sheet, in milliseconds. */
type Cut = Design & { start: number; length: number };

interface FileDesign {
  seconds: number;
  quality: [ogg: number, mp3: number];
  /** Whether there is also a large one for players that know neither. */
  hasWav?: boolean;
}
/**
 * Having sprites or not tells the two forms apart.
 */
type SoundFile = FileDesign & (Design | { sprites: Record<string, Cut> });

const { rate: RATE, oversample, ceiling: CEILING, loopCut, cut: CUT, joinMs } = data.output;
/**
 * The casts switch off type checks, so a misspelt key in the JSON is not caught when compiling.
 */
const engines = data.engines as unknown as Record<string, EngineDesign>;
const files = data.files as unknown as Record<string, SoundFile>;

function create(design: Design, seconds: number): Sound {
  const { seed } = design;
  switch (design.make) {
    case 'tap':
      return builders.tap(design, seconds, RATE, seed);
    case 'whoosh':
      return builders.whoosh(design, seconds, RATE, seed);
    case 'ambience':
      return builders.ambience(design, seconds, RATE, seed);
    case 'rush':
      return rush(design, seconds, RATE, seed);
    case 'squeal':
      return squeal(design, seconds, RATE, seed);
    case 'running':
      // Engines are made at a multiple of the output rate. Whoever uses the result must go by the
      // rate that comes with it.
      return builders.running(design, engines[design.engine]!, seconds, RATE * oversample, seed);
    case 'revving':
      return builders.revving(design, engines[design.engine]!, seconds, RATE * oversample, seed);
  }
}

/** Levels, limits, and levels again: the limiter takes a little loudness away. */
const LEVELLINGS = 3;

function createLevelled(design: Design, seconds: number): Sound {
  const { channels, rate, isLoop } = create(design, seconds);
  let levelled = channels.map((channel) => filter(channel, [['hp', design.floor ?? 25]], rate, isLoop));
  for (let i = 0; i < LEVELLINGS; i++) {
    const loudness = measureLoudness(levelled, rate, isLoop);
    // If -18 is wanted and -24 measured, the gain is 6 dB, about 2. Should the limiter then leave
    // -18.5, the next pass adds the missing 0.5. Limiting comes last in each pass, so the ceiling
    // holds at the end.
    const gain = fromDecibels(design.lufs - (design.by ? loudness.momentary : loudness.integrated));
    levelled = levelled.map((channel) =>
      limit(
        channel.map((value) => value * gain),
        fromDecibels(design.ceiling ?? CEILING),
        rate,
        isLoop,
      ),
    );
  }
  return { channels: levelled, rate, isLoop };
}

/** Loops run on before and behind their cut: a player that is some milliseconds off finds no edge there. */
function place(sheet: Samples, { start, length, ...design }: Cut): void {
  const seconds = length / 1000;
  const at = start / 1000;
  const { channels, rate, isLoop } = createLevelled(design, seconds);
  const margin = isLoop ? joinMs / 1000 : 0;
  // The tiny subtraction absorbs rounding errors: 480.0000000001 would otherwise become 481.
  const first = Math.max(0, Math.ceil((at - margin) * RATE - 1e-6));
  const last = Math.round((at + seconds + margin) * RATE);
  // A sheet has one channel, so the first is taken. Reading starts before the sound's own start by
  // the margin: for a cut at 1 s with a margin of 0.1 s it begins at -0.1 s, which a loop takes
  // from its end.
  const samples = resample(channels[0]!, {
    rate,
    from: (first / RATE - at) * rate,
    step: rate / RATE,
    count: last - first,
    cut: isLoop ? loopCut : CUT,
    isLoop,
  });
  const edge = 0.25 * margin * RATE;
  samples.forEach((value, i) => {
    // The fades take a quarter of the margin and so leave the cut itself at full level. A loop at
    // the very front of the sheet has no fade in, as that would eat into the cut.
    const fade = isLoop ? (first ? smooth(0, edge, i) : 1) * smooth(0, edge, samples.length - 1 - i) : 1;
    // Adding lets neighbouring margins overlap, and what falls beyond the sheet's end is dropped
    // by the array.
    sheet[first + i]! += value * fade;
  });
}

function render(file: SoundFile): Samples[] {
  const count = Math.round(file.seconds * RATE);
  if ('sprites' in file) {
    const sheet = new Float64Array(count);
    for (const cut of Object.values(file.sprites)) place(sheet, cut);
    return [sheet];
  }
  // Nothing is resampled here, yet the encoders are told RATE, so such a design must be made at
  // that rate.
  return createLevelled(file, file.seconds).channels;
}

/** Nothing above this frequency is left in it, and so it needs half the samples only. */
const WAV_CUT = 10_000;
/**
 * The cut must stay below a quarter of RATE, since half the samples can carry no higher frequency.
 * An odd last sample is dropped.
 */
const createWav = (samples: Samples) => {
  const count = Math.floor(samples.length / 2);
  const reading = { rate: RATE, from: 0, step: 2, count, cut: WAV_CUT, isLoop: false };
  return encodeWav(resample(samples, reading), RATE / 2);
};

/** Sounds that take long are made side by side. */
const GROUPS = {
  interface: /RollOver|Transition/,
  ambience: /Environments/,
  engine: /Engine\/enginesounds/,
  race: /Engine\/sprites/,
};

export const sounds: AssetKind[] = Object.entries(GROUPS).map(([name, pattern]) => {
  // A path that fits no pattern is not made at all, and one that fits two would be made twice.
  const own = Object.entries(files).filter(([path]) => pattern.test(path));
  return {
    name: `sounds-${name}`,
    stage: name === 'interface' ? 'first' : 'later',
    module: import.meta.url,
    // Names the outputs without rendering them, so it must stay in step with what make writes.
    files: () =>
      own.flatMap(([path, { hasWav }]) => [`${path}.ogg`, `${path}.mp3`, ...(hasWav ? [`${path}.wav`] : [])]),
    async make(write) {
      for (const [path, file] of own) {
        const channels = render(file);
        write(`${path}.ogg`, await encodeOgg(channels, RATE, file.quality[0]));
        write(`${path}.mp3`, await encodeMp3(channels, RATE, file.quality[1]));
        if (file.hasWav) write(`${path}.wav`, createWav(channels[0]!));
      }
    },
  };
});
