import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import type { RoundButtonData } from '../meshes/RoundRollingIconButtonBar';
import { CaptureFrame } from './CaptureFrame';
import { closeEntry } from './round-buttons';

/** What can be done with the picture just taken; who has it gives the buttons their actions. */
export class Captured extends CaptureFrame<'download' | 'share' | 'close'> {
  constructor(options: ViewOptions) {
    const { navigation } = options.controller;
    const entry = (icon: string): RoundButtonData => ({ icon, dotParams: { color: colors.red } });
    super(options, {
      download: { ...entry('capture-download.png'), timeRemapDelay: 0.1 },
      share: entry('capture-share.png'),
      close: closeEntry(() => {
        // Pressed again while the car comes back, it would lead one step further.
        if (navigation.getCurrentSectionName() === 'captured') navigation.go('close', smoothly);
      }),
    });
  }
}
