interface Item {
  width: number;
  height: number;
}
export type Place = [x: number, y: number];
/** A level stretch of what is filled so far. */
interface Step {
  x: number;
  y: number;
  width: number;
}

/** Where the item would lie if its left edge stood on a step, and the room that it would waste below it. */
function dropOn(steps: Step[], first: number, width: number): { y: number; waste: number } {
  const below: Step[] = [];
  let left = width;
  for (let i = first; left > 0; i++) {
    const step = steps[i]!;
    below.push({ ...step, width: Math.min(left, step.width) });
    left -= step.width;
  }
  const y = Math.max(...below.map((step) => step.y));
  return { y, waste: below.reduce((sum, step) => sum + (y - step.y) * step.width, 0) };
}

function cover(steps: Step[], top: Step): Step[] {
  const end = top.x + top.width;
  const parts = steps.flatMap(({ x, y, width }) => [
    { x, y, width: Math.min(width, top.x - x) },
    { x: Math.max(x, end), y, width: Math.min(width, x + width - end) },
  ]);
  const next = [...parts.filter(({ width }) => width > 0), top].sort((a, b) => a.x - b.x);
  const joined: Step[] = [];
  for (const step of next) {
    const last = joined.at(-1);
    if (last?.y === step.y) last.width += step.width;
    else joined.push({ ...step });
  }
  return joined;
}

/** Finds a place for each item, on whatever lies below it. Best when the tallest come first. */
export function pack(items: Item[], pageWidth: number, pageHeight: number): Place[] {
  let steps: Step[] = [{ x: 0, y: 0, width: pageWidth }];
  return items.map(({ width, height }) => {
    let best: { score: number; x: number; y: number } | undefined;
    steps.forEach(({ x }, i) => {
      if (x + width > pageWidth) return;
      const { y, waste } = dropOn(steps, i, width);
      const score = y + height + waste / 64;
      if (y + height <= pageHeight && (!best || score < best.score)) best = { score, x, y };
    });
    if (!best) throw new Error(`${items.length} pictures do not fit on ${pageWidth} × ${pageHeight} texels`);
    const { x, y } = best;
    steps = cover(steps, { x, y: y + height, width });
    return [x, y];
  });
}
