import { dehydrateParts } from '@talvino/customizer/model/Car';
import { CurrentCar } from '@talvino/customizer/model/CurrentCar';
import type { SavedCar } from '@talvino/customizer/model/records';
import { host } from '@talvino/host/host';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { time } from '@talvino/time';

/** Where the user was, with the car as it looked. */
interface Place {
  section: string;
  car?: SavedCar;
  /** Of the loss, in milliseconds since 1970. */
  time: number;
}

const KEY = 'placeToResume';
/** Sections that need nothing but the car; after any other the car is found in the customiser. */
const RESUMABLE = new Set(['customizer', 'colors', 'decals', 'wheels', 'licensePlates', 'dashboard']);
/** A place older than this, in milliseconds, is forgotten. */
const MAX_AGE = 12 * 3600_000;
/** Graphics that are lost again so soon may not come back: to start then would begin an endless round. */
const MIN_TIME_BETWEEN_LOSSES = 10_000;

/**
 * Phones take the graphics away from apps that lie in the background. Everything on the screen is gone then: the
 * app starts again as soon as it is looked at, and goes on where it was.
 */
export function resumeAfterLostGraphics(renderer: TalvinoCustomizerRenderer): void {
  const begin = time.now();
  const { canvas } = renderer.getView();
  const startAgain = () => {
    // Until the first section opens, the place of the last run still waits for it.
    if (renderer.controller.navigation.getCurrentSectionName())
      host.storage.setItem(KEY, JSON.stringify(describePlace(renderer)));
    host.whenVisible(() => location.reload());
  };
  canvas.addEventListener('webglcontextlost', () => {
    if (time.now() - begin >= MIN_TIME_BETWEEN_LOSSES) startAgain();
    else canvas.addEventListener('webglcontextrestored', startAgain, { once: true });
  });
}

/** Gives the car its unsaved changes back, and answers where to go; nothing after an ordinary start. */
export function resumePlace(): string | undefined {
  const text = host.storage.getItem(KEY);
  if (!text) return undefined;
  host.storage.removeItem(KEY);
  const { section, car, time: lostAt } = JSON.parse(text) as Place;
  if (time.now() - lostAt > MAX_AGE) return undefined;
  if (car) CurrentCar.load(car);
  return section;
}

function describePlace({ controller }: TalvinoCustomizerRenderer): Place {
  const { model, parts } = CurrentCar;
  const section = controller.navigation.getCurrentSectionName()?.replace(/UI$/, '') ?? '';
  return {
    section: RESUMABLE.has(section) ? section : model ? 'customizer' : 'splash',
    time: time.now(),
    car: model ? { ...CurrentCar.toRecord(), parts: dehydrateParts(parts.current) } : undefined,
  };
}
