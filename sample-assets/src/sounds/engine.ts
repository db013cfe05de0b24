/*
 * Turns an engine's design, and a record of how its crank turned, into samples of sound. A Run
 * comes first, from even running, from curves, or from a pedal that drives a small model of the
 * engine. The engine's sound then places a pulse for each firing that the run's phase passes, and
 * exhaust, intake and ticks come back apart. Whole cycles in a run mark it as a loop, and then
 * pulses, pipes and filters wrap round its ends. The turbo's sound needs the boost and vent that
 * running by pedal records.
 */
import { createRandom } from '../shared/random';
import {
  addInto,
  type Curve,
  clamp,
  type Filter,
  filter,
  follow,
  makeNoise,
  rounds,
  type Samples,
  smooth,
  sweep,
  TURN,
} from './signal';

interface Pipe {
  gain: number;
  /** Milliseconds farther away than the other. */
  far: number;
  sections: { ms: number; back: number; dull: number }[];
}

/** What makes one engine sound unlike another. Times are milliseconds unless said otherwise. */
export interface EngineDesign {
  /**
   * Turns per minute, as is the limit.
   */
  idle: number;
  limit: number;
  /** Cylinders in the order in which they fire, and the exhaust that each one leads to. */
  order: number[];
  /**
   * For each cylinder, counted from 0, the index of its pipe in pipes.
   */
  banks: number[];
  runner: number[];
  strength: number[];
  /** Spread between firings, at idle and at speed. */
  uneven: [number, number];
  attack: [number, number];
  /**
   * Milliseconds at 3000 turns per minute. Slower running stretches it: at 750 it is 4 ** 0.65, or
   * about 2.5 times, as long.
   */
  decay: number;
  stroke: number;
  /**
   * Turns per minute gained in each second with full fuel at the best speed, before drag is taken
   * off.
   */
  push: number;
  /**
   * Turns per minute lost in each second: a fixed part, and a part for each 1000 above idle.
   */
  drag: [number, number];
  /**
   * The chance that a firing pops when overrun is 1.
   */
  crackle: number;
  /** Noise in the flow: with the pulses, its frequency, and steady. */
  rush: [number, number, number];
  pipes: Pipe[];
  radiate: number;
  silencer: Filter[];
  bend: number;
  tone: Filter[];
  intake: { level: number; breath: number; modes: [frequency: number, width: number, gain: number][] };
  ticks: [level: number, frequency: number];
  turbo?: Turbo;
  pop: number;
}

interface Turbo {
  level: number;
  /**
   * The frequency without boost, and what full boost adds to it. The blowoff follows the vent in
   * the same way.
   */
  whistle: [number, number];
  puff: number;
  blowoff: [number, number];
  flutter: [number, number];
}

export interface Starter {
  seconds: number;
  rpm: number;
  teeth: number;
  level: number;
}

/** How the crank turned, sample by sample. A phase counts cycles of two turns. */
export interface Run {
  count: number;
  rpm: Samples;
  load: Samples;
  phase: Samples;
  /** Whole cycles, when the run is a loop. */
  cycles?: number;
  overrun?: Samples;
  boost?: Samples;
  vent?: Samples;
}

/** Even running that closes on itself after a whole number of cycles. */
export function runSteadily(rpm: number, load: number, count: number, rate: number): Run {
  // The speed asked for gives way so that the loop closes: 1000 turns a minute for one second are
  // 8.33 cycles, which become 8, and the speed becomes 960.
  const cycles = Math.round((rpm / 120) * (count / rate));
  return {
    count,
    cycles,
    rpm: new Float64Array(count).fill((cycles * 120 * rate) / count),
    load: new Float64Array(count).fill(load),
    phase: new Float64Array(count).map((_, i) => (i * cycles) / count),
  };
}

/** Running whose speed and load change, and end as they began. */
export function runThrough(speed: Curve, foot: Curve, count: number, rate: number): Run {
  const read = (curve: Curve) => {
    const valueAt = follow(curve);
    return new Float64Array(count).map((_, i) => valueAt(i / rate));
  };
  const rpm = read(speed);
  let turned = 0;
  // Each sample gets the phase before its own step, so the first stands at 0 and the whole sum
  // belongs to the loop's end.
  const phase = rpm.map((value) => {
    const before = turned;
    turned += value / 120 / rate;
    return before;
  });
  const cycles = Math.round(turned);
  // Stretching the phase makes the end a whole cycle: a sum of 12.3 is scaled by 12 / 12.3. The
  // recorded speed stays as the curve gave it.
  return { count, cycles, rpm, load: read(foot), phase: phase.map((value) => (value * cycles) / turned) };
}

const CRANK_START = 60;
/**
 * The model's speed is kept above zero, because the length of a turn is later found by dividing by
 * it.
 */
const SLOWEST = 150;

/** The driver's foot turns the crank of an engine out of gear; a starter may turn it first. */
export function runByPedal(
  engine: EngineDesign,
  pedal: (time: number) => number,
  seconds: number,
  rate: number,
  starter?: Starter,
): Run {
  const count = Math.round(seconds * rate);
  const make = () => new Float64Array(count);
  const run = {
    count,
    rpm: make(),
    load: make(),
    phase: make(),
    overrun: make(),
    boost: make(),
    vent: make(),
  };
  const { idle, limit, push, drag, order } = engine;
  let speed = starter ? CRANK_START : idle;
  let air = 0;
  let phase = 0;
  let isCut = false;
  let boost = 0;
  let vent = 0;
  let closedFor = 0;
  for (let i = 0; i < count; i++) {
    const time = i / rate;
    const foot = pedal(time);
    // The throttle follows the foot with a lag of 45 ms, also while the starter turns.
    air += (foot - air) / (0.045 * rate);
    // Once cut, the fuel stays off until the speed has dropped by 220. With a limit of 7000 it
    // returns at 6780, so the cut stutters rather than flickering at each sample.
    isCut = speed > limit || (isCut && speed > limit - 220);
    // At idle speed the first term is zero and the second roughly pays for the fixed drag. At 900
    // with an idle of 1000 the first adds 0.25.
    const governed = clamp(((idle - speed) / idle) * 2.5 + drag[0] / push, 0, 0.5);
    const fuel = isCut ? 0 : Math.max(air, governed * (1 - air));
    if (starter && time < starter.seconds) {
      // Each compression holds the starter back a little.
      const turning = starter.rpm * (1 - 0.16 * Math.cos(TURN * phase * order.length));
      // The speed reached here carries over, so the engine catches from the starter's speed
      // without a jump. Boost, vent and overrun stay at zero meanwhile.
      speed += (turning - speed) / (0.05 * rate);
      phase += speed / 120 / rate;
      run.rpm[i] = speed;
      run.phase[i] = phase;
      run.load[i] = 0.02;
      continue;
    }
    // Strongest at 65% of the limit; at the limit itself about 0.9 is left.
    const torque = 1 - 0.35 * ((speed / limit - 0.65) / 0.65) ** 2;
    const change = push * fuel * torque - drag[0] - drag[1] * ((speed - idle) / 1000);
    speed = Math.max(SLOWEST, speed + change / rate);
    phase += speed / 120 / rate;
    closedFor = foot < 0.05 ? closedFor + 1 / rate : 0;
    const spin = Math.sqrt(air) * clamp(speed / limit, 0, 1);
    // Boost builds with a time constant of 0.25 s and fades with one of 0.5 s.
    boost += (spin - boost) / ((spin > boost ? 0.25 : 0.5) * rate);
    // True for the first sample after the foot lifts, when closedFor is one sample long. The half
    // sample more avoids comparing fractions for equality. Later samples let the vent die away.
    if (closedFor > 0 && closedFor <= 1.5 / rate) vent = boost;
    vent *= Math.exp(-1 / (0.2 * rate));
    run.rpm[i] = speed;
    run.load[i] = fuel;
    run.phase[i] = phase;
    run.boost[i] = boost;
    run.vent[i] = vent;
    // The wait of 60 ms keeps a short lift of the foot from crackling.
    run.overrun[i] = closedFor > 0.06 || isCut ? smooth(idle * 2, limit * 0.75, speed) : 0;
  }
  return run;
}

/** Adds (1 - e^(-t/rise))² e^(-t/fall) at an exact time between samples: so soft a start holds nothing beyond hearing. */
function addPulse(
  sum: Samples,
  isLoop: boolean,
  at: number,
  strength: number,
  rise: number,
  fall: number,
  rate: number,
): void {
  const count = sum.length;
  const first = Math.ceil(at);
  // Multiplied out, the pulse is three plain exponentials with weights 1, -2 and 1. Each then
  // needs one multiplication per sample instead of a call to exp.
  const speeds = [1 / fall, 1 / fall + 1 / rise, 1 / fall + 2 / rise];
  // Starting values at the first whole sample: a pulse at 10.3 begins at sample 11, already 0.7
  // samples old. Rounding the time instead would make the firings jitter.
  const parts = speeds.map(
    (speed, i) => [1, -2, 1][i]! * strength * Math.exp(-((first - at) / rate) * speed),
  );
  const steps = speeds.map((speed) => Math.exp(-speed / rate));
  let [x, y, z] = parts as [number, number, number];
  const [stepX, stepY, stepZ] = steps as [number, number, number];
  // After nine falls e^-9 is left, about 78 dB down. In a loop the tail may run past the end and
  // wrap to the front.
  const end = Math.min(isLoop ? Number.POSITIVE_INFINITY : count, first + Math.ceil(9 * fall * rate));
  for (let i = first; i < end; i++) {
    const place = isLoop ? ((i % count) + count) % count : i;
    // A pulse that starts before the run still steps through its unheard part, so its tail arrives
    // at the right height.
    if (place >= 0) sum[place]! += x + y + z;
    x *= stepX;
    y *= stepY;
    z *= stepZ;
  }
}

/** What reaches an open end comes back turned over and duller, and meets the next pulse. */
function runThroughPipe(
  input: Samples,
  { ms, back, dull }: Pipe['sections'][0],
  rate: number,
  isLoop: boolean,
): Samples {
  // The delay is the length of this ring: 2 ms at 48000 samples a second are 96 places. One place
  // is the least, or the index would have nothing to wrap on.
  const line = new Float64Array(Math.max(1, Math.round((ms / 1000) * rate)));
  const softness = 1 - Math.exp((-TURN * dull) / rate);
  const output = new Float64Array(input.length);
  let at = 0;
  let echo = 0;
  for (const _ of rounds(isLoop)) {
    for (let i = 0; i < input.length; i++) {
      // Read before it is overwritten below, this place holds the output from one full ring ago.
      echo += softness * (line[at]! - echo);
      const value = input[i]! - back * echo;
      line[at] = value;
      at = (at + 1) % line.length;
      // The ring and the echo carry over from round to round, and a later round overwrites the
      // output of an earlier one.
      output[i] = value;
    }
  }
  return output;
}

/** An engine as a row of exhaust pulses in firing order, sent through its pipes. */
export function soundEngine(engine: EngineDesign, run: Run, rate: number, seed: number) {
  const { count, rpm, load, phase, overrun, cycles } = run;
  const isLoop = cycles !== undefined;
  // All chance here comes from one sequence, so one more or one fewer draw changes everything
  // drawn after it for the same seed.
  const random = createRandom(seed);
  const bell = () => random() + random() + random() + random() - 2;
  const cylinders = engine.order.length;
  const lastStrength = engine.order.map(() => 1);
  const make = () => new Float64Array(count);
  const banks = engine.pipes.map(make);
  const pops = engine.pipes.map(make);
  const breaths = make();
  const ticks = make();
  const add = (sum: Samples, at: number, strength: number, rise: number, fall: number) =>
    addPulse(sum, isLoop, at, strength, rise, fall, rate);

  // A loop of 15 cycles with 4 cylinders has 60 firings, counted from 0. Other runs count from 1,
  // as their phase is already past 0 at the first sample.
  const firings = isLoop ? cycles * cylinders : Math.floor(phase[count - 1]! * cylinders) + 1;
  let i = 0;
  for (let k = isLoop ? 0 : 1; k < firings; k++) {
    // The index moves forward only and is kept between firings, which works because the phase does
    // not fall.
    while (i < count - 1 && phase[i]! * cylinders < k) i++;
    const step = i ? phase[i]! - phase[i - 1]! : phase[1]! - phase[0]!;
    // Finds the moment between samples. If the phase gives 7.02 firings at sample 100 and gains
    // 0.05 a sample, firing 7 fell at 99.6.
    const at = i - (phase[i]! * cylinders - k) / (step * cylinders);
    const slot = k % cylinders;
    // Order counts cylinders from 1, the lists by cylinder from 0. The memory of strength goes by
    // slot instead.
    const cylinder = engine.order[slot]! - 1;
    const speed = rpm[i]!;
    const fuel = load[i]!;
    // One turn in samples: 960 at 3000 turns a minute and a rate of 48000.
    const turn = (60 / speed) * rate;
    // Idle is uneven, with much burnt gas left in the cylinders. Speed and load even it out.
    const calm = smooth(engine.idle, engine.idle * 2.6, speed);
    const spread = engine.uneven[0] * (1 - calm) + engine.uneven[1] * calm;
    // A third or so of the last strength stays, so a cylinder drifts from cycle to cycle rather
    // than leaping.
    lastStrength[slot] = 0.35 * lastStrength[slot]! + 0.65 * (1 + 2.2 * spread * bell());
    const strength =
      engine.strength[cylinder]! *
      lastStrength[slot]! *
      (0.52 + 0.48 * fuel ** 0.6) *
      (0.65 + 0.35 * Math.min(1.4, speed / 3500));
    const start = at + (engine.runner[cylinder]! / 1000) * rate + spread * 0.12 * bell() * (turn / cylinders);
    const [slowRise, fastRise] = engine.attack;
    const hurry = Math.min(1, fuel * 0.6 + (speed / engine.limit) * 0.4);
    const rise = (slowRise + (fastRise - slowRise) * hurry) / 1000;
    const fall = (engine.decay / 1000) * (3000 / speed) ** 0.65;
    const bank = engine.banks[cylinder]!;
    add(banks[bank]!, start, strength, rise, fall);
    // A second, slower push whose times are shares of a turn, so it stretches as the engine slows.
    add(
      banks[bank]!,
      start + turn * 0.12,
      strength * engine.stroke,
      (turn / rate) * 0.06,
      (turn / rate) * 0.1,
    );
    const suction = (0.12 + 0.88 * fuel) * (0.4 + 0.6 * Math.min(1.3, speed / 4000));
    add(breaths, at + turn * 0.6, -suction, (turn / rate) * 0.015, (turn / rate) * 0.055);
    add(ticks, at + turn * 0.31 + 0.0003 * rate * bell(), 0.6 + 0.4 * random(), 0.00005, 0.0007);
    add(ticks, at + turn * 0.93 + 0.0003 * rate * bell(), 0.4 + 0.4 * random(), 0.00005, 0.0005);
    // Unburnt fuel lights in the hot pipe when the foot is off.
    if (overrun && random() < overrun[i]! * engine.crackle) {
      const pop = engine.pop * (0.4 + 1.2 * random() ** 2);
      add(banks[bank]!, start + random() * turn * 0.3, pop, 0.0002, 0.0012 + 0.0014 * random());
      // This one is not heard as a pulse: it is the envelope for noise added to the flow below.
      add(pops[bank]!, start + random() * turn * 0.3, pop, 0.0003, 0.005);
    }
  }

  const noise = makeNoise(count, seed + 1);
  const [inPulses, rushFrequency, steadyRush] = engine.rush;
  const rush = filter(
    noise,
    [
      ['lp', rushFrequency, 0.6],
      ['hp', 250],
    ],
    rate,
    isLoop,
  );
  const effort = load.map((fuel, j) => fuel * (rpm[j]! / engine.limit));
  const sum = make();
  banks.forEach((pulses, j) => {
    const { gain, far, sections } = engine.pipes[j]!;
    // Each further pipe reads the noise from another place, so that two pipes do not hiss in step.
    const shift = Math.round(count / 3) * j;
    const flow = pulses.map((pulse, k) => {
      const air = rush[(k + shift) % count]!;
      const steady = steadyRush * load[k]! * (rpm[k]! / engine.limit) ** 1.5;
      return pulse * (1 + inPulses * air) + air * (pops[j]![k]! + steady);
    });
    const heard = sections.reduce<Samples>(
      (samples, section) => runThroughPipe(samples, section, rate, isLoop),
      flow,
    );
    const delay = Math.round((far / 1000) * rate);
    for (let k = 0; k < count; k++) {
      // Outside a loop the farther pipe is silent until its delay has passed; in a loop the end of
      // the run fills that gap.
      if (k >= delay || isLoop) sum[k]! += gain * heard[(k - delay + count) % count]!;
    }
  });
  // Far away one hears changes of flow. Then comes the silencer, then a gentle bend: hard pulses steepen.
  const far = filter(sum, [['rise', engine.radiate], ...engine.silencer], rate, isLoop);
  // The offset bends the two sides unequally: 1 becomes 0.60 and -1 becomes -0.88. Taking off
  // tanh(0.25) keeps silence at zero.
  const bent = far.map((value) => Math.tanh(engine.bend * value + 0.25) - Math.tanh(0.25));
  // The unequal bend leaves a constant offset, which the first filter takes out.
  const exhaust = filter(bent, [['hp', 28], ...engine.tone], rate, isLoop);

  const { breath, modes, level } = engine.intake;
  const breathing = filter(
    breaths.map((value, k) => value * (1 + breath * rush[k]!) + 0.25 * breath * rush[k]! * effort[k]!),
    [['hp', 90, 0.6]],
    rate,
    isLoop,
  );
  const intake = make();
  for (const [frequency, width, gain] of modes)
    addInto(intake, filter(breathing, [['bp', frequency, width]], rate, isLoop), gain * level);
  const [tickLevel, tickFrequency] = engine.ticks;
  const rattle = filter(
    ticks.map((value, k) => tickLevel * value * noise[(k * 7) % count]!),
    [['bp', tickFrequency, 0.9]],
    rate,
    isLoop,
  );
  return { exhaust, intake, ticks: rattle };
}

/** A thin whistle that follows the shaft, and the air let go when the throttle shuts. */
export function soundTurbo(turbo: Turbo, { count, boost, vent }: Run, rate: number, seed: number): Samples {
  const output = new Float64Array(count);
  // Runs not made by pedal have neither, and get silence.
  if (!boost || !vent) return output;
  const hiss = makeNoise(count, seed);
  const at = (samples: Samples, time: number) => samples[Math.min(count - 1, Math.round(time * rate))]!;
  const [lowest, range] = turbo.whistle;
  const whistling = sweep(
    hiss,
    (time) => lowest + range * at(boost, time),
    () => 14,
    rate,
  );
  const [puffLowest, puffRange] = turbo.blowoff;
  const puffing = sweep(
    hiss,
    (time) => puffLowest + puffRange * at(vent, time),
    () => 0.8,
    rate,
  );
  let phase = 0;
  let open = 0;
  return output.map((_, i) => {
    // Adding up the phase lets the pitch glide; multiplying the time by a changing frequency would
    // make it leap.
    phase += (lowest + range * boost[i]!) / rate;
    // The vent jumps within one sample. This lag of 6 ms rounds the jump off, so that it does not
    // click.
    open += (vent[i]! - open) / (0.006 * rate);
    const [speed, depth] = turbo.flutter;
    const flutter = 1 - depth * (0.5 + 0.5 * Math.cos((TURN * speed * i) / rate));
    const whistle = turbo.level * boost[i]! ** 1.6 * (0.55 * Math.sin(TURN * phase) + 1.6 * whistling[i]!);
    return whistle + turbo.puff * open ** 1.2 * flutter * puffing[i]!;
  });
}
