/*
 * Plays one looping sound for the current place. `loaded` names the loop that was started last and
 * stays set while it fades towards silence; `play` ignores calls during that time. When another
 * place has a sound, the old loop is muted and its fade is ended at once, so it is unloaded before
 * the new one starts.
 */
import { Howl } from 'howler';
import { GsapValue } from '../ui/controllers/GsapValue';
import { assetBase } from '../util/asset-base';

const LOOPS: Record<string, string> = {
  city: 'City/Talvino_City_Loop_Mix',
  night12: 'City/Talvino_City_Loop_Ambience_1',
  tarmac: 'Tarmac/Talvino_Tarmac_Loop_Mix',
  desert: 'Desert/Talvino_Desert_Loop_Mix',
};
const VOLUME = 0.4;
const FADE = 2000;

interface Loop {
  player: Howl;
  isPlaying: boolean;
  isFading: boolean;
}

const loops = new Map<string, Loop>();
let root: string | undefined;
let loaded: string | null = null;
let fadeTimer: GsapValue | undefined;

/** The sound of a place: one loop at a time, which fades when the place is left. */
export const environmentAudio = {
  has: (name: string): boolean => name in LOOPS,

  initializePaths(): void {
    root ??= `${assetBase.path}audio/Environments/`;
  },

  init(name: string): void {
    environmentAudio.initializePaths();
    const file = root + LOOPS[name]!;
    const player = new Howl({ src: [`${file}.ogg`, `${file}.mp3`], volume: VOLUME, loop: true });
    loops.set(name, { player, isPlaying: false, isFading: false });
  },

  play(name: string | null): void {
    if (loaded && loops.get(loaded)?.isFading) return;
    if (name === null) {
      if (loaded) environmentAudio.mute(loaded);
      return;
    }
    if (!loops.has(name) || name !== loaded) {
      if (loaded) environmentAudio.mute(loaded);
      if (!loops.has(name)) environmentAudio.init(name);
    }
    const loop = loops.get(name)!;
    if (loop.isPlaying) return;
    // Slightly longer than the player's own fade, 2000.1 against 2000 milliseconds, so unloading
    // comes after it.
    fadeTimer ??= new GsapValue({ durationIn: 0, durationOut: (FADE + 0.1) / 1000 });
    // Ends a fade that is still to come: the old loop stops at once.
    fadeTimer.show();
    loaded = name;
    loop.player.play();
    loop.isPlaying = true;
  },

  mute(name: string): void {
    const loop = loops.get(name);
    // A loop that does not play has nothing to fade, and no callback is set for it.
    if (!loaded || !loop?.isPlaying) return;
    loop.player.fade(VOLUME, 0, FADE);
    loop.isFading = true;
    fadeTimer?.hide(() => {
      // By the time the fade ends, the name may belong to a newer loop, which must stay.
      if (loops.get(name) !== loop) return;
      if (loaded === name) loaded = null;
      loop.player.unload();
      loops.delete(name);
    });
  },
};
