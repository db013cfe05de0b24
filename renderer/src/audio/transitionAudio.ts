/*
 * Names three whoosh files; each player is unloaded at its end, so a later play loads it anew.
 */
import { createSoundSet } from './sound-set';

const whoosh = (option: number) => `Talvino_Customizer_SD_Transition_Opt${option}`;

/** The whoosh of the curtain. */
export const transitionAudio = createSoundSet({
  folder: 'Transition',
  files: { transition1: whoosh(1), transition2: whoosh(2), transition3: whoosh(3) },
  defaultName: 'transition1',
  releasesAtEnd: true,
});
