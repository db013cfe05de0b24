/*
 * Gives the camera frame two buttons, one that goes on to the flash and one that leaves. Their
 * delays and the border's stagger the entry: capture at 0.1, close at 0.4, the border at 0.6.
 */
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { CaptureFrame } from './CaptureFrame';
import { closeEntry } from './round-buttons';

/** Takes a picture of the car. */
export class Capture extends CaptureFrame<'capture' | 'close'> {
  constructor(options: ViewOptions) {
    const { navigation, Renderer } = options.controller;
    // The environment is read when the view is closed, not when it is built, so the way back fits
    // the place the car is in by then.
    const close = () =>
      navigation.go(Renderer.getEnvironment() === 'garage' ? 'garage' : 'customizer', smoothly);
    super(
      options,
      {
        capture: {
          icon: 'capture-camera.png',
          dotParams: { color: colors.red },
          timeRemapDelay: 0.1,
          timeRemapDuration: 0.8,
          onSelect: () => navigation.go('captureFlash'),
        },
        close: { ...closeEntry(close), timeRemapDelay: 0.4, timeRemapDuration: 0.8 },
      },
      { timeRemapDelay: 0.6, timeRemapDuration: 0.4 },
    );
  }
}
