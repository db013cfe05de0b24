import { time } from '@talvino/time';
import { returnEngineSheet, takeEngineSheet } from './engine-sheet';

interface Layer {
  /** At full volume; nothing makes it louder. */
  level: number;
  /** Milliseconds. */
  fadeIn: number;
  /** The slowest that it plays. */
  rate?: number;
}

const layers = {
  start: { level: 0.7, fadeIn: 100 },
  idle: { level: 0.4, fadeIn: 100 },
  shift: { level: 1, fadeIn: 100 },
  roll: { level: 0.6, fadeIn: 200, rate: 0.5 },
  low: { level: 1, fadeIn: 200, rate: 0.8 },
  mid: { level: 0.9, fadeIn: 200, rate: 1 },
  intake: { level: 0.8, fadeIn: 200, rate: 1 },
  screech: { level: 1, fadeIn: 200 },
} satisfies Record<string, Layer>;
export type EngineLayer = keyof typeof layers;

const SHIFTS = 3;
/** Milliseconds. */
const STOP_FADE = 80;
const DEFAULT_VOLUME = 0.4;

/** A sound that has begun to play. */
interface Voice {
  id: number;
  level: number;
  rate: number;
}

/** One car's engine: loops and single sounds of the race's sheet, each with a level and a pitch of its own. */
export class EngineSound {
  private readonly sheet;
  private readonly voices = new Map<EngineLayer, Voice>();
  private readonly fading = new Set<number>();
  private readonly timers = new Set<number>();
  private isMuted = false;
  private isStopped = false;

  constructor(
    assets: string,
    private readonly masterVolume = DEFAULT_VOLUME,
  ) {
    this.sheet = takeEngineSheet(assets);
  }

  isPlaying(layer: EngineLayer): boolean {
    return this.voices.has(layer);
  }

  play(layer: EngineLayer): void {
    if (this.isStopped) return;
    const { fadeIn } = layers[layer];
    const level = this.getFullLevel(layer);
    const id = this.sheet.play(layer === 'shift' ? `shift${1 + Math.floor(Math.random() * SHIFTS)}` : layer);
    if (this.isMuted) this.sheet.mute(true, id);
    this.sheet.fade(0, level, fadeIn, id);
    this.voices.set(layer, { id, level, rate: 1 });
  }

  /** Lets a loop fade away. */
  end(layer: EngineLayer, milliseconds: number): void {
    const voice = this.voices.get(layer);
    if (!voice) return;
    this.voices.delete(layer);
    this.fading.add(voice.id);
    this.sheet.fade(voice.level, 0, milliseconds, voice.id);
    this.after(milliseconds, () => {
      this.fading.delete(voice.id);
      this.sheet.stop(voice.id);
    });
  }

  changePitch(layer: 'roll' | 'low' | 'mid' | 'intake', wanted: number): void {
    const voice = this.voices.get(layer);
    const rate = Math.max(layers[layer].rate, wanted);
    if (!voice || voice.rate === rate || !this.isLoaded()) return;
    voice.rate = rate;
    this.sheet.rate(rate, voice.id);
  }

  setVol(layer: EngineLayer, wanted: number): void {
    const voice = this.voices.get(layer);
    const level = Math.min(this.getFullLevel(layer), Math.max(0, wanted));
    if (!voice || voice.level === level || !this.isLoaded()) return;
    voice.level = level;
    this.sheet.volume(level, voice.id);
  }

  /** Until then the player would queue every change of every frame. */
  private isLoaded(): boolean {
    return this.sheet.state() === 'loaded';
  }

  getFullLevel(layer: EngineLayer): number {
    return layers[layer].level * this.masterVolume;
  }

  mute(): void {
    this.setMuted(true);
  }

  unMute(): void {
    this.setMuted(false);
  }

  private setMuted(isMuted: boolean): void {
    this.isMuted = isMuted;
    for (const id of this.getAudible()) this.sheet.mute(isMuted, id);
  }

  /** Also what fades away. */
  private getAudible(): number[] {
    return [...this.fading, ...Array.from(this.voices.values(), ({ id }) => id)];
  }

  /** Calls back unless the sound is stopped before. */
  after(milliseconds: number, action: () => void): void {
    const timer = time.setTimeout(() => {
      this.timers.delete(timer);
      action();
    }, milliseconds);
    this.timers.add(timer);
  }

  /** For good. */
  stop(): void {
    if (this.isStopped) return;
    this.isStopped = true;
    for (const timer of this.timers) time.clearTimeout(timer);
    const ids = this.getAudible();
    // Cut off, a loop would end with a click.
    for (const { id, level } of this.voices.values()) this.sheet.fade(level, 0, STOP_FADE, id);
    this.voices.clear();
    // What has faded goes round silently until it is stopped.
    time.setTimeout(() => {
      for (const id of ids) this.sheet.stop(id);
    }, STOP_FADE);
    returnEngineSheet();
  }
}
