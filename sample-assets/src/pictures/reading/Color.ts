/** Red, green and blue as they are shown; 1 is the brightest that a screen has. */
export type Color = [r: number, g: number, b: number];

/**
 * Expects a sign and six digits, as the first character is dropped unread: `#ff8000` gives 1,
 * about 0.5 and 0. A `strength` above 1 gives light brighter than the screen's white.
 */
export function readHex(text: string, strength = 1): Color {
  const value = Number.parseInt(text.slice(1), 16);
  const channel = (shift: number) => (((value >> shift) & 255) / 255) * strength;
  return [channel(16), channel(8), channel(0)];
}

export function setColor(color: Color, other: Color): void {
  color[0] = other[0];
  color[1] = other[1];
  color[2] = other[2];
}

export function multiplyColor(color: Color, other: Color): void {
  color[0] *= other[0];
  color[1] *= other[1];
  color[2] *= other[2];
}

/**
 * `share` is not clamped: outside 0 to 1 the result runs past `a` or `b`.
 */
export const mix = (a: number, b: number, share: number): number => a + (b - a) * share;
export const mixColors = (a: Color, b: Color, share: number): Color => [
  mix(a[0], b[0], share),
  mix(a[1], b[1], share),
  mix(a[2], b[2], share),
];
