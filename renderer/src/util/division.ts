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

/** What asks for a share of a length. */
export interface FairShareItem {
  sizeMin?: number;
  sizeMax?: number;
  sizePriority?: number;
}

/** Shares a length by priority, as far as each can grow; what one cannot take goes to the others. */
export function shareFairly(length: number, ranges: number[], priorities: number[]): number[] {
  const shares = ranges.map(() => 0);
  let spare = length;
  let growing = [...ranges.keys()].filter((i) => ranges[i]! > 0 && priorities[i]! > 0);
  while (spare > 0 && growing.length) {
    const all = growing.reduce((sum, i) => sum + priorities[i]!, 0);
    const given = spare;
    spare = 0;
    for (const i of growing) {
      const share = shares[i]! + (given * priorities[i]!) / all;
      shares[i] = Math.min(share, ranges[i]!);
      spare += share - shares[i]!;
    }
    growing = growing.filter((i) => shares[i]! < ranges[i]!);
  }
  return shares;
}

/** Shares what is left beyond the least sizes by priority, as far as each item can grow. */
export function divisionMakerFairShare(
  length: number,
  items: FairShareItem[],
  gap: number,
  centered = false,
): { positions: number[]; sizes: number[] } {
  const least = items.map(({ sizeMin }) => assertNumber(sizeMin));
  const available = length - gap * (items.length - 1);
  const shares = shareFairly(
    available - least.reduce((sum, size) => sum + size, 0),
    items.map(({ sizeMax }, i) => assertNumber(sizeMax) - least[i]!),
    items.map(({ sizePriority = 1 }) => sizePriority),
  );
  let cursor = centered ? -length / 2 : 0;
  const sizes = least.map((size, i) => size + shares[i]!);
  const positions = sizes.map((size) => {
    const middle = cursor + size / 2;
    cursor += size + gap;
    return middle;
  });
  return { positions, sizes };
}
