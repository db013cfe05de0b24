/*
 * Turns sound designs into samples. tap and whoosh give single sounds, ambience and running give
 * loops, and revving follows a pedal from start to end; isLoop tells which it is. Hits go through
 * strike, while both engine builders make a run first, pass it to soundEngine and mix the parts
 * that come back. Noise is drawn from the caller's seed plus fixed offsets, which keep the layers
 * of one sound apart; changing an offset changes the sound.
 */
import {
  type EngineDesign,
  type Run,
  runByPedal,
  runSteadily,
  runThrough,
  type Starter,
  soundEngine,
  soundTurbo,
} from './engine';
import {
  addInto,
  type Curve,
  type Filter,
  fadeOut,
  filter,
  follow,
  makeNoise,
  type Samples,
  smooth,
  sweep,
  TURN,
  wander,
} from './signal';

/** A sound before it is levelled; a loop closes on itself. */
export interface Sound {
  channels: Samples[];
  /**
   * For running this is not quite the rate that was asked for.
   */
  rate: number;
  isLoop: boolean;
}

/** A struck body. */
interface Hit {
  /**
   * In seconds, and it may be negative: then only the tail is heard.
   */
  at: number;
  /** Of its start, in milliseconds. */
  soft: number;
  /**
   * Frequencies are in hertz, decays in milliseconds.
   */
  modes: [frequency: number, decay: number, gain: number][];
  dust?: [gain: number, frequency: number, width: number, decay: number];
}

export interface TapDesign {
  make: 'tap';
  hits: Hit[];
}
export interface WhooshDesign {
  make: 'whoosh';
  tone?: Filter[];
  bands: { f: Curve; q: number; level: Curve; flutter?: [slowest: number, fastest: number, depth: number] }[];
  hits?: Hit[];
  fade?: number;
}
export interface AmbienceDesign {
  make: 'ambience';
  tone?: Filter[];
  layers: {
    f: number;
    q: number;
    gain: number;
    /**
     * In octaves: the swell stays between -1 and 1, so 1 lets the band move between half and twice
     * f.
     */
    wander: number;
    /** Decibels, and the number of waves in the loop. */
    swell: [depth: number, slowest: number, fastest: number];
    /** How much of their noise both sides have in common, and how much later one side swells. */
    share: number;
    lag: number;
  }[];
  /** Something that drives by, far away. */
  passes?: [at: number, width: number, from: number, to: number, gain: number, frequency: number][];
}
export type RunningDesign = {
  make: 'running';
  engine: string;
  /** Of exhaust, intake and ticks. */
  parts: [number, number, number];
  /** A short loop comes round often: below 1 this takes out of it what the ear would count. */
  even?: number;
  tone?: Filter[];
} & ({ rpm: number; load: number } | { speed: Curve; foot: Curve });
export interface RevvingDesign {
  make: 'revving';
  engine: string;
  pedal: Curve;
  fade: [number, number];
  squeeze: number;
  crank?: Starter;
}

function strike(sum: Samples, { at, soft, modes, dust }: Hit, rate: number, seed: number): void {
  const first = Math.round(at * rate);
  const count = sum.length;
  const rise = soft / 1000;
  for (const [frequency, decay, gain] of modes) {
    const seconds = decay / 1000;
    // After nine decay times a mode is down to e^-9, about 0.0001, and can be cut off unheard.
    for (let i = Math.max(0, first); i < Math.min(count, first + 9 * seconds * rate); i++) {
      const time = i / rate - at;
      if (time <= 0) continue;
      // The squared rise starts at 0 with no slope, so the hit begins without a click; a larger
      // soft makes it duller.
      const level = Math.exp(-time / seconds) * (1 - Math.exp(-time / rise)) ** 2;
      sum[i]! += gain * level * Math.sin(TURN * frequency * time);
    }
  }
  if (!dust) return;
  const [gain, frequency, width, decay] = dust;
  const length = Math.ceil((8 * decay * rate) / 1000);
  const noise = filter(makeNoise(length, seed + 7), [['bp', frequency, width]], rate);
  for (let i = 0; i < length && first + i < count; i++) {
    const time = i / rate;
    const level = Math.exp((-time / decay) * 1000) * (1 - Math.exp(-time / rise)) ** 2;
    // The noise is counted from the hit's own start, so a hit before 0 skips its first samples
    // instead of shifting them.
    if (first + i >= 0) sum[first + i]! += gain * noise[i]! * level;
  }
}

export function tap({ hits }: TapDesign, seconds: number, rate: number, seed: number): Sound {
  const samples = new Float64Array(Math.round(seconds * rate));
  for (const [i, hit] of hits.entries()) strike(samples, hit, rate, seed + i);
  return { channels: [fadeOut(samples, rate, 0.02)], rate, isLoop: false };
}

/** Moving air: noise through bands whose place and strength follow curves. */
export function whoosh(
  { bands, hits = [], tone = [], fade = 0.08 }: WhooshDesign,
  seconds: number,
  rate: number,
  seed: number,
): Sound {
  const sum = new Float64Array(Math.round(seconds * rate));
  bands.forEach(({ f, q, level, flutter }, k) => {
    const strength = follow(level);
    const band = sweep(makeNoise(sum.length, seed + k), follow(f), () => q, rate);
    // wander takes numbers of waves, so rates per second are multiplied by the length and rounded
    // up: 2.5 a second over 1.5 seconds makes 4.
    const shake = flutter
      ? wander(seconds, Math.ceil(flutter[0] * seconds), Math.ceil(flutter[1] * seconds), seed + 30 + k)
      : () => 0;
    addInto(
      sum,
      band.map((value, i) => strength(i / rate) * (1 + (flutter?.[2] ?? 0) * shake(i / rate)) * value),
    );
  });
  for (const [i, hit] of hits.entries()) strike(sum, hit, rate, seed + 60 + i);
  return { channels: [fadeOut(filter(sum, tone, rate), rate, fade)], rate, isLoop: false };
}

/** Values that change slowly need not be worked out for every sample. */
const SLOW_STEP = 64;
/**
 * Calls value once every 64 samples and draws straight lines between: from 0 to 1, sample 16 gets
 * 0.25. The last call can lie past the end, so value must be defined there, too.
 */
export function slowly(count: number, value: (i: number) => number): Samples {
  const output = new Float64Array(count);
  let from = value(0);
  for (let i = 0; i < count; i += SLOW_STEP) {
    const to = value(i + SLOW_STEP);
    for (let j = 0; j < SLOW_STEP && i + j < count; j++) output[i + j] = from + ((to - from) * j) / SLOW_STEP;
    from = to;
  }
  return output;
}

/** Two sides that share part of their noise; swells cross from one to the other. */
export function ambience(
  { layers, passes = [], tone = [] }: AmbienceDesign,
  seconds: number,
  rate: number,
  seed: number,
): Sound {
  const count = Math.round(seconds * rate);
  const sides = [new Float64Array(count), new Float64Array(count)];
  layers.forEach((layer, k) => {
    const [depth, slowest, fastest] = layer.swell;
    // One drift serves both sides of a layer, which is what lets a swell cross over.
    const drift = wander(seconds, slowest, fastest, seed + 11 * k);
    // No gust so strong that one waits for it to come round again.
    const tamed = (time: number) => Math.tanh(1.6 * drift(time));
    const common = makeNoise(count, seed + 100 + k);
    sides.forEach((side, c) => {
      const own = makeNoise(count, seed + 200 + 10 * k + c);
      // With a lag of 2, the second side has at 3 seconds the swell that the first has at 5.
      const swell = (time: number) => tamed(time + c * layer.lag);
      // The squares of both factors add up to 1, so the loudness does not depend on share: 0.25
      // gives 0.5 and 0.87.
      const mixed = common.map(
        (value, i) => Math.sqrt(layer.share) * value + Math.sqrt(1 - layer.share) * own[i]!,
      );
      const band = sweep(
        mixed,
        (time) => layer.f * 2 ** (layer.wander * swell(time)),
        () => layer.q,
        rate,
        true,
      );
      // Depth is in decibels: at a swell of 1, a depth of 6 doubles the gain, and at -1 it halves
      // it.
      const level = slowly(count, (i) => layer.gain * 10 ** ((depth * swell(i / rate)) / 20));
      addInto(
        side,
        band.map((value, i) => value * level[i]!),
      );
    });
  });
  passes.forEach(([at, width, from, to, gain, frequency], k) => {
    // Measures to the nearest repetition of the pass, so one near the end runs on at the start: in
    // a loop of 20 seconds with a pass at 19, time 1 counts as 2 seconds after it.
    const place = (time: number) => (time - at - seconds * Math.round((time - at) / seconds)) / width;
    // The pitch sinks from 12 percent above the frequency to 12 percent below as the pass goes by.
    const band = sweep(
      makeNoise(count, seed + 400 + k),
      (time) => frequency * (1 - 0.12 * Math.tanh(place(time))),
      () => 0.8,
      rate,
      true,
    );
    [Math.cos, Math.sin].forEach((share, c) => {
      const level = slowly(count, (i) => {
        const u = place(i / rate);
        // Turns a position from -1 to 1 into an angle from 0 to a quarter turn. Cosine and sine
        // share the sound so that its power stays the same on the way: -1 is wholly the first
        // side, 0 is both alike.
        const angle = (from + (to - from) * (0.5 + 0.5 * Math.tanh(u)) + 1) * 0.25 * Math.PI;
        return gain * Math.exp(-0.5 * u * u) * share(angle);
      });
      addInto(
        sides[c]!,
        band.map((value, i) => value * level[i]!),
      );
    });
  });
  return { channels: sides.map((side) => filter(side, tone, rate, true)), rate, isLoop: true };
}

/**
 * Scales the irregular parts of an engine in a copy; 1 leaves them as they are. The second number
 * of rush is not scaled.
 */
const calm = ({ uneven, rush, ...engine }: EngineDesign, even: number): EngineDesign => ({
  ...engine,
  uneven: [uneven[0] * even, uneven[1] * even],
  rush: [rush[0] * even, rush[1], rush[2] * even],
});

/** An engine as a loop of whole cycles. */
export function running(
  design: RunningDesign,
  engine: EngineDesign,
  seconds: number,
  wantedRate: number,
  seed: number,
): Sound {
  const count = Math.round(seconds * wantedRate);
  // The loop must last exactly its seconds in whole samples, so the rate gives way: 0.7301 seconds
  // at 22050 are 16098.7 samples, which become 16099 at about 22050.4.
  const rate = count / seconds;
  const { parts, even = 1, tone = [] } = design;
  const run =
    'rpm' in design
      ? runSteadily(design.rpm, design.load, count, rate)
      : runThrough(design.speed, design.foot, count, rate);
  const { exhaust, intake, ticks } = soundEngine(calm(engine, even), run, rate, seed);
  const sum = new Float64Array(count);
  // The order must match that of parts in the design.
  for (const [i, part] of [exhaust, intake, ticks].entries()) addInto(sum, part, parts[i]);
  return { channels: [filter(sum, tone, rate, true)], rate, isLoop: true };
}

/** A phone is heard in a room: quiet parts come nearer to the loud ones, too slowly to touch a single pulse. */
function squeeze(samples: Samples, strength: number, rate: number): Samples {
  // Makes the level follow the power with a time constant of 0.08 seconds.
  const softness = 1 - Math.exp(-1 / (0.08 * rate));
  const power = new Float64Array(samples.length);
  let level = 0;
  for (let i = 0; i < samples.length; i++) {
    level += softness * (samples[i]! ** 2 - level);
    power[i] = level;
  }
  // Going back over the curve evens out the delay of the first pass, so the gain already gives way
  // before a loud part begins.
  for (let i = samples.length - 1; i >= 0; i--) {
    level += softness * (power[i]! - level);
    power[i] = level;
  }
  // Strength 0 changes nothing, and 1 brings loud and quiet nearly level. At 0.5, a part with a
  // hundredth of the power gets about 3.2 times the gain. The small addend limits the gain in
  // silence.
  return samples.map((value, i) => value * (power[i]! + 5e-4) ** (-strength / 2));
}

function soundStarter(starter: Starter, { count, rpm }: Run, rate: number, seed: number): Samples {
  const hiss = filter(makeNoise(count, seed), [['bp', 1500, 0.7]], rate);
  let phase = 0;
  return new Float64Array(count).map((_, i) => {
    const time = i / rate;
    if (time > starter.seconds + 0.12) return 0;
    const level =
      starter.level * smooth(0, 0.03, time) * smooth(starter.seconds + 0.1, starter.seconds - 0.02, time);
    // The phase is summed in turns, since the speed changes and a product with time would jump.
    // 240 rpm with 10 teeth is 40 hertz. The limit keeps the gear from following the engine once
    // it runs by itself.
    phase += (Math.min(rpm[i]!, starter.rpm * 1.6) * starter.teeth) / 60 / rate;
    const gear = Math.sin(TURN * phase);
    return (
      level *
      (0.5 * gear +
        0.35 * Math.sin(2 * TURN * phase + 1) +
        0.2 * Math.sin(3 * TURN * phase) +
        0.9 * hiss[i]! * (1 + 0.5 * gear))
    );
  });
}

/** The pedal drives the crank. */
export function revving(
  { pedal, fade, crank, squeeze: strength }: RevvingDesign,
  engine: EngineDesign,
  seconds: number,
  rate: number,
  seed: number,
): Sound {
  const run = runByPedal(engine, follow(pedal), seconds, rate, crank);
  // The run decides the length, as its arrays are read sample by sample.
  const sum = new Float64Array(run.count);
  for (const part of Object.values(soundEngine(engine, run, rate, seed))) addInto(sum, part);
  if (engine.turbo) addInto(sum, soundTurbo(engine.turbo, run, rate, seed + 9));
  const even = squeeze(sum, strength, rate);
  // Added after the squeeze, so that the starter neither changes the engine's gain nor is changed
  // by it; the fades below still apply to both.
  if (crank) addInto(even, soundStarter(crank, run, rate, seed + 5));
  const faded = even.map(
    (value, i) => value * smooth(0, fade[0], i / rate) * smooth(seconds, seconds - fade[1], i / rate),
  );
  return { channels: [faded], rate, isLoop: false };
}
