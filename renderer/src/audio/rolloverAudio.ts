/*
 * Names six click files for `createSoundSet`; with `releasesAtEnd` off, a player that has been
 * loaded is kept for the next click.
 */
import { createSoundSet } from './sound-set';

const buttonClick = (option: number) => `Talvino_Customizer_SD_Button_Rollover_Opt${option}`;

/** Clicks of buttons, dots and cells. */
export const rolloverAudio = createSoundSet({
  folder: 'RollOver',
  files: {
    rollover1: buttonClick(1),
    rollover2: buttonClick(2),
    rollover3: buttonClick(3),
    rollover4: buttonClick(4),
    rollover5: buttonClick(5),
    rollover6: 'Talvino_rectangle_rollOver',
  },
  defaultName: 'rollover1',
  releasesAtEnd: false,
});
