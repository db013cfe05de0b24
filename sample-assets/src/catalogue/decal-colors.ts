import { builtInParts } from '@talvino/customizer/model/builtInParts';
import type { AllData } from '@talvino/customizer/model/CarData';

/** Editions on whose paint decals in the usual light grey would not be seen. */
const COLORS = { pelso: 0x24262a };
const CATEGORY = 'decal-colors';

/** Adds what these editions' decals are painted with. All cars and pictures are made anew when the catalogue itself changes. */
export function addDecalColors({ categories, parts, vehicles, ...others }: AllData): AllData {
  const usual = builtInParts.find(({ category }) => category === CATEGORY)!;
  const colors = Object.entries(COLORS).map(([edition, diffuse]) => ({
    _id: `part-${CATEGORY}-${edition}`,
    slug: edition,
    name: 'Decal Color',
    category: `category-${CATEGORY}`,
    customData: JSON.stringify({ ...(usual.customData as object), diffuse, metalBaseColor: diffuse }),
    defaultVehicles: vehicles.filter(({ slug }) => slug === edition).map(({ _id }) => _id),
  }));
  return {
    ...others,
    vehicles,
    categories: [
      ...categories,
      { _id: `category-${CATEGORY}`, slug: CATEGORY, name: CATEGORY, description: '', hidden: true },
    ],
    parts: [...parts, ...colors],
  };
}
