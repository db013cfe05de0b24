export interface Axis {
  offset: number;
  scale: number;
}

/** Maps what lies between two points into the unit square, and the control points with it. */
export function createNormalizedRelationship<Key extends string>(
  keys: readonly Key[],
  p1: Readonly<Record<Key, number>>,
  p2: Readonly<Record<Key, number>>,
  controls: readonly Readonly<Record<Key, number>>[],
  normalizedControls: readonly Record<Key, number>[],
  transform: Record<Key, Axis>,
): void {
  for (const key of keys) {
    const offset: number = p1[key];
    const scale = p2[key] - offset;
    transform[key] = { offset, scale };
    controls.forEach((control, i) => {
      Object.assign(normalizedControls[i]!, { [key]: (control[key] - offset) / scale });
    });
  }
}
