import { editions, partTable } from '../catalogue/part-table';
import type { CarRecipe } from './recipes';

export type CompleteCar = CarRecipe & Required<Pick<CarRecipe, 'paint' | 'wheels' | 'parts'>>;

/** Fills in what a recipe leaves out, with a design for each category that has pieces. */
export function completeCar(recipe: CarRecipe): CompleteCar {
  const edition = editions.find(({ slug }) => slug === recipe.edition);
  const choose = (slug: string) => recipe.parts?.[slug] ?? edition?.parts[slug];
  return {
    wheels: 'anodized-aluminum',
    paint: edition?.color ?? 'quill-silver',
    ...recipe,
    parts: Object.fromEntries(partTable.map(({ slug, choices }) => [slug, choose(slug) ?? choices[0]![0]])),
  };
}
