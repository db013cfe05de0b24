import { Howl } from 'howler';
import { assetBase } from '../util/asset-base';

const DEFAULT_VOLUME = 0.4;

export interface SoundSet<Name extends string> {
  play(name?: Name, volume?: number): void;
  init(name: Name, volume: number): void;
  destroy(name: Name): void;
  initializePaths(): void;
}

interface SoundSetOptions<Name extends string> {
  folder: string;
  /** File names without their endings; the first one plays when none is named. */
  files: Record<Name, string>;
  defaultName: NoInfer<Name>;
  /** Lets go of a sound when it has ended; it is loaded again when it is next played. */
  releasesAtEnd: boolean;
}

/** Short sounds by name, each loaded when it is first played. Without a player the app stays silent. */
export function createSoundSet<Name extends string>(options: SoundSetOptions<Name>): SoundSet<Name> {
  const players = new Map<Name, Howl>();
  let root: string | undefined;

  const set: SoundSet<Name> = {
    initializePaths() {
      root ??= `${assetBase.path}audio/${options.folder}/`;
    },
    init(name, volume) {
      set.initializePaths();
      const file = root + options.files[name];
      const player = new Howl({ src: [`${file}.ogg`, `${file}.mp3`], volume });
      if (options.releasesAtEnd) player.on('end', () => set.destroy(name));
      players.set(name, player);
    },
    play(name = options.defaultName, volume) {
      const loudness = volume || DEFAULT_VOLUME;
      const known = players.get(name);
      if (known) known.volume(loudness);
      else set.init(name, loudness);
      players.get(name)!.play();
    },
    destroy(name) {
      players.get(name)?.unload();
      players.delete(name);
    },
  };
  return set;
}
