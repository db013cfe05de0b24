/*
 * Plays short engine revs cut from a single howler sound. The sound is made on the first init or
 * play and kept until destroy; a play after that loads it again and starts from the first rev.
 */
import { Howl } from 'howler';

/** Start and length in milliseconds. */
const SPRITES: Record<
  string,
  [start: number, length: number] | [start: number, length: number, loops: boolean]
> = {
  Vimbra_IdleEngine_Loop: [0, 3557.7551020408164, true],
  Vimbra_InitialRev: [5000, 3084.1269841269836],
  Vimbra_Rev_1: [10000, 3267.414965986394],
  Vimbra_Rev_2: [15000, 2827.437641723357],
  Duxel_IdleEngine_Loop: [19000, 4785.351473922901, true],
  Duxel_InitialRev: [25000, 2112.4036281179137],
  Duxel_Rev_1: [29000, 1764.2630385487514],
  Duxel_Rev_2: [32000, 3742.2902494331042],
};
/**
 * Two editions share one voice; an edition that is not listed stays silent.
 */
const VOICES: Record<string, string> = { pelso: 'Vimbra', vimbra: 'Vimbra', duxel: 'Duxel' };
const STAGES = ['_InitialRev', '_Rev_1', '_Rev_2'];
const FADE = 600;

/** Revs an edition's engine, each time a little differently. */
export class Engine {
  /** The next rev. */
  stage = 0;
  private sound?: Howl;

  constructor(private readonly basePath = '/assets/') {}

  init(): void {
    // Keeps the loaded sound and the present stage when play calls this again.
    if (this.sound) return;
    const file = `${this.basePath}audio/Engine/enginesounds-fade-out`;
    this.sound = new Howl({ src: [`${file}.ogg`, `${file}.mp3`], sprite: SPRITES });
    this.stage = 0;
  }

  play(edition: string): void {
    this.init();
    const voice = VOICES[edition];
    // For pelso at stage 0 this plays Vimbra_InitialRev.
    if (voice) this.sound!.play(voice + STAGES[this.stage]);
    // Goes 0, 1, 2 and back to 0, even when the edition has no voice.
    this.stage = (this.stage + 1) % STAGES.length;
  }

  destroy(): void {
    this.sound?.unload();
    this.sound = undefined;
  }

  fadeOut(): void {
    if (this.sound) this.sound.fade(1, 0, FADE);
    else console.error('Trying to fade before instance is ready');
  }
}
