import { time } from '@talvino/time';
import type { MovieMakerClip } from '../../controllers/data-provider/scenery';
import { drawCar } from './drawCar';
import { isHovered, requireKeys, withPicture } from './withPicture';

/** A move of the camera round the car, which runs under the pointer. */
export const movieClip = withPicture<void>((cell) => {
  const { movieMaker } = cell.controller;
  let clip: MovieMakerClip;
  let shownTime = 0;

  const findTime = () => movieMaker.getQuantizedClipTime(clip, time.now() / 1000);
  const draw = () => {
    shownTime = findTime();
    // Words are read where the clip begins.
    const fraction = clip.massiveText ? 0 : shownTime / clip.duration;
    drawCar(cell, () => movieMaker.seekClip(clip, fraction));
  };

  return {
    setData({ clip: chosen }) {
      requireKeys({ clip: chosen });
      clip = chosen!;
      cell.data = undefined;
      cell.object3D.content?.setPencil?.(Boolean(clip.editMassiveText));
    },
    load: (done) => done(),
    draw,
    onEnterFrame() {
      if (isHovered(cell) && findTime() !== shownTime) draw();
    },
  };
});
