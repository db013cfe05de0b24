import { editions, partTable } from '../catalogue/part-table';
import type { CarRecipe } from './recipes';

/** Everything that a car is made of: a design for each category that has pieces. */
export function choosePieces({ edition, parts = {} }: CarRecipe): Record<string, string> {
  const own = editions.find(({ slug }) => slug === edition)?.parts ?? {};
  return Object.fromEntries(
    partTable.map(({ slug, choices }) => [slug, parts[slug] ?? own[slug] ?? choices[0]![0]]),
  );
}
