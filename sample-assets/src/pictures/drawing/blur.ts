/** Numbers in rows, some of them for each place. */
export interface Grid {
  width: number;
  height: number;
  channels: number;
  data: Float32Array;
}

/** Mixes along one direction: `count` places that lie `step` apart, in lines that start `lineStep` apart. */
function blurLines(
  from: Float32Array,
  to: Float32Array,
  channels: number,
  radius: number,
  [count, step]: [number, number],
  [lineCount, lineStep]: [number, number],
): void {
  const whole = Math.floor(radius);
  const part = radius - whole;
  const factor = 1 / (2 * radius + 1);
  for (let line = 0; line < lineCount; line++)
    for (let channel = 0; channel < channels; channel++) {
      const start = line * lineStep + channel;
      const at = (i: number) => from[start + (i < 0 ? 0 : i >= count ? count - 1 : i) * step]!;
      let sum = 0;
      for (let i = -whole; i <= whole; i++) sum += at(i);
      for (let i = 0; i < count; i++) {
        to[start + i * step] = (sum + part * (at(i - whole - 1) + at(i + whole + 1))) * factor;
        sum += at(i + whole + 1) - at(i - whole);
      }
    }
}

/** Three boxes one after another make a soft round spot. Radii in places. */
export function blur({ width, height, channels, data }: Grid, radiusX: number, radiusY = radiusX): Grid {
  let from = data.slice();
  let to = new Float32Array(data.length);
  const across: [number, number] = [width, channels];
  const down: [number, number] = [height, width * channels];
  for (const [radius, along, lines] of [
    [radiusX, across, down],
    [radiusY, down, across],
  ] as const) {
    // Less than half a place is not worth it.
    for (let i = 0; i < 3 && radius >= 0.5; i++) {
      blurLines(from, to, channels, radius, along, lines);
      [from, to] = [to, from];
    }
  }
  return { width, height, channels, data: from };
}

/** Reads between the places of a smaller grid; `x` and `y` count its places from the middle of the first. */
export function sampleGrid(
  { width, height, channels, data }: Grid,
  x: number,
  y: number,
  result: number[],
): void {
  const left = Math.min(width - 1, Math.max(0, x));
  const top = Math.min(height - 1, Math.max(0, y));
  const column = Math.floor(left);
  const row = Math.floor(top);
  const right = left - column;
  const down = top - row;
  const at = (row * width + column) * channels;
  const next = column + 1 < width ? channels : 0;
  const below = row + 1 < height ? width * channels : 0;
  for (let c = at, i = 0; i < channels; c++, i++)
    result[i] =
      (data[c]! * (1 - right) + data[c + next]! * right) * (1 - down) +
      (data[c + below]! * (1 - right) + data[c + below + next]! * right) * down;
}
