/*
 * Checks at intervals which environment's sound should play, and asks for silence where the
 * current section or environment has none.
 */
import { environmentAudio } from '../../environments/environmentAudio';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Where the surroundings are heard. */
const SECTIONS: ReadonlySet<string> = new Set([
  'customizer',
  'customizerUI',
  'capture',
  'colors',
  'decals',
  'wheels',
  'licensePlates',
  'captureFlash',
  'captureUI',
  'captured',
  'saveCar',
  'saveCarUI',
]);
/**
 * Counted in frames, so the delay depends on the frame rate: at 60 per second it is about 0.8
 * seconds.
 */
const INTERVAL = 50;

/** Looks every so many frames which place should be heard. */
export function EnvironmentAudioController(controller: ViewsAndUI): void {
  let frames = 0;
  controller.onEnterFrameSignal.add(() => {
    frames++;
    // Counting goes on while there is no environment, so a check that is due runs as soon as one
    // appears.
    if (frames < INTERVAL || !controller.environment) return;
    frames = 0;
    const section = controller.navigation.getCurrentSectionName();
    // Without a section the sound stays as it is until the next check.
    if (!section) return;
    const place = controller.environment.getCurrentEnvironmentName();
    environmentAudio.play(SECTIONS.has(section) && environmentAudio.has(place) ? place : null);
  });
}
