import { assertNumber } from './small-helpers';

interface EvenDivision {
  /** Middles of the pieces. */
  positions: number[];
  unitSize: number;
}

function divide(count: number, first: number, step: number, unitSize: number, offset: number): EvenDivision {
  return { positions: Array.from({ length: count }, (_, i) => first + i * step - offset), unitSize };
}

/** Equal pieces with a margin around each; `centered` measures from the middle of the length. */
export function divisionMaker(length: number, count: number, margin: number, centered = false): EvenDivision {
  const size = (length - margin * (count + 1)) / count;
  return divide(count, margin + size / 2, size + margin, size, centered ? length / 2 : 0);
}

/** Equal pieces with gaps only between them. */
export function divisionMakerMarginless(
  length: number,
  count: number,
  gap: number,
  centered = false,
): EvenDivision {
  const size = (length - gap * (count - 1)) / count;
  return divide(count, size / 2, size + gap, size, centered ? length / 2 : 0);
}

/** Pieces by weight, as fractions of the end of the last one. */
export function divisionMakerWeighted(
  length: number,
  weights: number[],
  margin = 0,
  startShare = 0,
  endShare = 0,
  centered = false,
): { positions: number[]; unitSizes: number[] } {
  const space = length - margin * (weights.length + 1);
  const content = space * (1 - startShare - endShare);
  let cursor = margin + space * startShare;
  const pieces = weights.map((weight) => {
    const size = content * weight;
    const middle = cursor + size / 2;
    cursor += size + margin;
    return { size, middle };
  });
  const offset = centered ? length / 2 : 0;
  return {
    positions: pieces.map(({ middle }) => middle / cursor - offset),
    unitSizes: pieces.map(({ size }) => size / cursor),
  };
}

/** What asks for a share of a length; the working values are kept on it. */
export interface FairShareItem {
  sizeMin?: number;
  sizeMax?: number;
  sizePriority?: number;
  size?: number;
  sizeRange?: number;
  fairShare?: number;
}

/** Shares what is left beyond the least sizes by priority, as far as each item can grow. */
export function divisionMakerFairShare(
  length: number,
  items: FairShareItem[],
  gap: number,
  centered = false,
): { positions: number[]; sizes: number[] } {
  for (const item of items) {
    item.size = assertNumber(item.sizeMin);
    item.sizeRange = assertNumber(item.sizeMax) - item.size;
    item.fairShare = 0;
  }
  const available = length - gap * (items.length - 1);
  let spare = Math.max(0, available - items.reduce((sum, { size }) => sum + size!, 0));
  let growing = items.filter(({ sizeRange }) => sizeRange! > 0);
  while (spare > 0 && growing.length) {
    const priorities = growing.reduce((sum, { sizePriority = 1 }) => sum + sizePriority, 0);
    const given = spare;
    spare = 0;
    for (const item of growing) {
      const share = item.fairShare! + (given * (item.sizePriority ?? 1)) / priorities;
      item.fairShare = Math.min(share, item.sizeRange!);
      spare += share - item.fairShare;
    }
    growing = growing.filter(({ fairShare, sizeRange }) => fairShare! < sizeRange!);
  }
  let cursor = centered ? -length / 2 : 0;
  const sizes = items.map(({ size, fairShare }) => size! + fairShare!);
  const positions = sizes.map((size) => {
    const middle = cursor + size / 2;
    cursor += size + gap;
    return middle;
  });
  return { positions, sizes };
}
