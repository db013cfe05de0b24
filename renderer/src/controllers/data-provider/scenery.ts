/*
 * Supplies the lists of environments, decals, captions and film clips, and reads or changes the
 * current choice among them. Environment and decal choices live with the current car and the decal
 * controller, whereas the user's own caption is the first entry of the shared caption list. Clips
 * are kept here, in four numbered slots.
 */
import { FIRST_ENVIRONMENT } from '../../environments/names';
import type { DecalCustomData } from '../car/DecalDecorator';
import type { ViewsAndUI } from '../ViewsAndUI';
import {
  defaultMassiveTextSettings,
  type MassiveTextSettings,
  massiveText,
  OWN_CAPTION,
  rezeziAngles,
  rezeziCaptions,
} from './captions';
import {
  decals,
  environmentNames,
  environmentNamesGif,
  extraNames,
  movieClipNames,
  rezeziEnvironments,
} from './catalogue';
import { temporary } from './placeholder';

/** A move of the camera: from the pose `name-start` to `name-stop`. */
export interface MovieMakerClip {
  name: string;
  /** Seconds. */
  duration: number;
  /** The caption that stands beside the car meanwhile. */
  massiveText?: string;
  /** The caption is the user's own. */
  editMassiveText?: boolean;
}

/** Environments, decals, captions and the clips of films. */
export function sceneryMembers(controller: ViewsAndUI) {
  // The index is the slot number, 1 to 4. A slot that was never set reads as undefined.
  const clips: MovieMakerClip[][] = [];
  const setClips = (slot: number) => (list: MovieMakerClip[]) => {
    clips[slot] = list;
  };
  const getClips = (slot: number) => () => clips[slot];

  return {
    ...temporary({
      getEnvironmentNames: (): string[] => environmentNames,
      // An empty slug falls back to the first environment too, not just a missing car.
      getCustomEnvironmentName: (): string =>
        controller.Renderer.currentCar?.environment.slug || FIRST_ENVIRONMENT,
      setCustomEnvironmentName(name: string): void {
        const car = controller.Renderer.currentCar;
        // Without a current car the name is dropped, not kept for later.
        if (car) car.environment.slug = name;
      },
      getEnvironmentNamesGif: (): string[] => environmentNamesGif,
      getExtraNames: (): string[] => extraNames,
      getDecals(): { customData: DecalCustomData }[] {
        return decals;
      },
      getCurrentDecal(): { customData: DecalCustomData } {
        const texture = controller.decals.getCurrent()?.texture;
        const matches = decals.filter(({ customData }) => customData.texture === texture);
        // The texture is all that identifies the decal, so two with the same one cannot be told
        // apart.
        if (matches.length > 1) throw new Error('Which decal?');
        // No match falls back to the first decal, which relies on the list not being empty.
        return matches[0] ?? decals[0]!;
      },

      getMassiveText: (): string[] => massiveText,
      setCustomMassiveText(text: string): void {
        // Changes the shared array in place, so whoever already holds the list sees the new
        // caption. An empty text restores the default one.
        massiveText[0] = text || OWN_CAPTION;
      },
    }),
    resetMassiveTextToDefault(): void {
      massiveText[0] = OWN_CAPTION;
    },
    // `toSpliced` works on a copy; inserting into the shared list would add one more 'Talvino'
    // with each call.
    getRezeziCaptions: (): string[] => rezeziCaptions.toSpliced(1, 0, 'Talvino'),
    getRezeziEnvironments: (): string[] => rezeziEnvironments,
    getRezeziAngles: () => rezeziAngles,
    getMassiveTextSettings: (angle: string): MassiveTextSettings | undefined =>
      rezeziAngles[angle]?.massiveText,
    getDefaultMassiveTextSettings: (): MassiveTextSettings => defaultMassiveTextSettings(),

    ...temporary({
      getMovieClipNames: (): string[] => movieClipNames,
      setMovieClips1: setClips(1),
      setMovieClips2: setClips(2),
      setMovieClips3: setClips(3),
      setMovieClips4: setClips(4),
      getMovieClips1: getClips(1),
      getMovieClips2: getClips(2),
      getMovieClips3: getClips(3),
      getMovieClips4: getClips(4),
    }),
  };
}
