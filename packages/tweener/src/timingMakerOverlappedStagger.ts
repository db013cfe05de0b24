/** Splits 0..1 into windows of equal length that overlap by a fraction; the last one ends at 1. */
export function timingMakerOverlappedStagger(
  count: number,
  overlap: number,
): { duration: number; delays: number[] } {
  return {
    duration: (1 + (count - 1) * overlap) / count,
    delays: Array.from({ length: count }, (_, i) => (i / count) * (1 - overlap)),
  };
}
