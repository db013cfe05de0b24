import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import type { Color } from 'three';
import type { CarPart } from '../car-types';

export const md5Hex = (text: string): string => bytesToHex(md5(utf8ToBytes(text)));

/** A name that nothing else has. */
export const newKey = (): string => bytesToHex(randomBytes(16));

/** A digest that grows piece by piece. */
class Chain {
  digest = '';

  add(piece: unknown): void {
    this.digest = md5Hex(this.digest + String(piece));
  }
}

const PRECISION = 1e6;

/** Cuts a number to six decimals, once: what has been cut already stays as it is. */
const cutNumber = (value: number) =>
  Math.round(value * PRECISION) / PRECISION === value ? value : Math.floor(value * PRECISION) / PRECISION;

/** Records as sorted lists of pairs, so that the order in which keys were set does not count. */
const canonical = (value: unknown): unknown =>
  typeof value === 'object' && value !== null
    ? Object.entries(value)
        .toSorted(([a], [b]) => (a < b ? -1 : 1))
        .map(([key, field]) => [key, canonical(field)])
    : value;

function customDataText(customData: object | string): string {
  if (typeof customData === 'object') {
    const fields = customData as Record<string, unknown>;
    for (const [key, value] of Object.entries(fields)) {
      if (typeof value === 'number') fields[key] = cutNumber(value);
    }
  }
  return JSON.stringify(canonical(customData));
}

interface HashedCar {
  name: string;
  parts?: { current?: Record<string, CarPart> } | Record<string, CarPart>;
  licensePlate?: unknown;
}

/** Names the look of a car: equal looks give equal names. */
export function hashCar(car: HashedCar, log = false): string {
  const chain = new Chain();
  let longText = '';
  const { parts = {} } = car;
  const current = (('current' in parts && parts.current) || parts) as Record<
    string,
    CarPart & { texture?: string }
  >;
  for (const category of Object.keys(current).sort()) {
    const part = current[category]!;
    chain.add(part.slug);
    if (category === 'decals') {
      // The picture is what shows; older records have it on the part itself.
      const texture = part.texture ?? (part.customData as { texture?: string } | undefined)?.texture;
      chain.add(texture);
      longText += texture;
    } else {
      if (part.customData) {
        const text = customDataText(part.customData);
        chain.add(text);
        longText += text;
      }
      chain.add(part.slug);
      longText += part.slug;
    }
    longText += '\n';
  }
  const plate = JSON.stringify(car.licensePlate);
  chain.add(plate);
  longText += `${plate}\n`;
  if (log) {
    console.log('carName', `"${car.name}"`);
    console.log('longString:', longText);
    console.log('md5:', chain.digest);
  }
  return `car_${car.name}_${chain.digest}`;
}

/** Names a film by its clips, field by field in their own order. */
export function hashMovie(clips: object[]): string {
  const chain = new Chain();
  for (const clip of clips) for (const value of Object.values(clip)) chain.add(value);
  return `movie_${chain.digest}`;
}

export interface SlotButtonColors {
  colorText: Color;
  colorText2: Color;
  colorOutline: Color;
}

export const hashSlotButtonMaterials = ({ colorText, colorText2, colorOutline }: SlotButtonColors): string =>
  md5Hex(`colorText${colorText}colorText2${colorText2}colorOutline${colorOutline}`);
