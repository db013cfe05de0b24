/** How the car stands in its place and how one looks at it, as a link carries it. */
export interface StreetViewShareQuery {
  /** Latitude and longitude. */
  location: string;
  /** x, y and z of the car. */
  position: string;
  rotationY: string | number;
  /** How far the eye is turned and raised. */
  workingViewData: string;
}

const DIGITS = 5;
const UNENCODED = /[!'()*]/g;

export const round = (value: number): number => Number(value.toFixed(DIGITS));
export const joinRounded = (...values: number[]): string => values.map(round).join();

/** The numbers of a text like "1,2.5"; what is not one counts as 0. */
export function readNumbers(text = ''): number[] {
  return text.split(',').map((part) => {
    const value = Number.parseFloat(part);
    return Number.isFinite(value) ? value : 0;
  });
}

const encode = (text: string) =>
  encodeURIComponent(text).replace(UNENCODED, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

/** The same values always make the same text. */
export const encodeQuery = (values: object): string =>
  Object.entries(values)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, value]) => `${encode(key)}=${encode(String(value))}`)
    .join('&');
