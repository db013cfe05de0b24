import { clamp } from '../../geometry/vector';
import { Light } from './Light';
import { type LightPicture, readPicture } from './LightPicture';

/** Light that a lens scatters: how far, in degrees, and which share. */
export type Glare = [radius: number, share: number][];

/** Only what is brighter than this scatters, and no lamp counts for more than the highest value. */
const BRIGHT = 1.2;
const BRIGHTEST = 60;
/** Scattered light is soft: it is worked out on a picture this many times smaller. */
const SHRINK = 4;

/** The mean over `2 * radius + 1` values of a line, for each of its places. */
function blurLine(
  count: number,
  radius: number,
  read: (i: number) => number,
  write: (i: number, mean: number) => void,
) {
  let sum = 0;
  for (let i = -radius; i <= radius; i++) sum += read(i);
  for (let i = 0; i < count; i++) {
    write(i, sum / (2 * radius + 1));
    sum += read(i + radius + 1) - read(i - radius);
  }
}

/** Columns go on round the picture, rows end at its edges. */
function blurBox({ width, height, data }: LightPicture, radius: number): LightPicture {
  const across = new Float32Array(data.length);
  const both = new Float32Array(data.length);
  for (let row = 0; row < height; row++)
    for (let c = 0; c < 3; c++) {
      const start = row * width * 3 + c;
      blurLine(
        width,
        radius,
        (i) => data[start + ((i + width) % width) * 3]!,
        (i, mean) => {
          across[start + i * 3] = mean;
        },
      );
    }
  for (let start = 0; start < width * 3; start++)
    blurLine(
      height,
      radius,
      (i) => across[start + clamp(i, 0, height - 1) * width * 3]!,
      (i, mean) => {
        both[start + i * width * 3] = mean;
      },
    );
  return { width, height, data: both };
}

function shrinkBright({ width, height, data }: LightPicture): LightPicture {
  const small = {
    width: width / SHRINK,
    height: height / SHRINK,
    data: new Float32Array(data.length / SHRINK ** 2),
  };
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      const from = (row * width + column) * 3;
      const brightest = Math.max(data[from]!, data[from + 1]!, data[from + 2]!);
      if (brightest <= BRIGHT) continue;
      const to = (Math.floor(row / SHRINK) * small.width + Math.floor(column / SHRINK)) * 3;
      const share = (Math.min(brightest, BRIGHTEST) - BRIGHT) / brightest / SHRINK ** 2;
      for (let c = 0; c < 3; c++) small.data[to + c]! += data[from + c]! * share;
    }
  return small;
}

/** Lets the lamps of a panorama shine into what lies beside them. */
export function addGlare(picture: LightPicture, glare: Glare): void {
  const { width, height, data } = picture;
  const lamps = shrinkBright(picture);
  const scattered = { ...lamps, data: new Float32Array(lamps.data.length) };
  for (const [degrees, share] of glare) {
    const radius = Math.max(1, Math.round(((degrees / 360) * lamps.width) / 1.8));
    // Three boxes come close to a bell.
    const bell = blurBox(blurBox(blurBox(lamps, radius), radius), radius);
    for (let i = 0; i < bell.data.length; i++) scattered.data[i]! += bell.data[i]! * share;
  }
  const light = new Light();
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      readPicture(
        scattered,
        (column + 0.5) / SHRINK - 0.5 + scattered.width,
        (row + 0.5) / SHRINK - 0.5,
        light,
      );
      const at = (row * width + column) * 3;
      data[at]! += light.r;
      data[at + 1]! += light.g;
      data[at + 2]! += light.b;
    }
}
