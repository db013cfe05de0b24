import type { CarPart, CarRecord } from '@talvino/renderer/car-types';
import { groupBy } from '@talvino/renderer/util/small-helpers';
import { CarData } from './model/CarData';
import type { Part } from './model/Part';

/** The parts that have to come with a part, by category. */
function companionsOf(part: CarPart): Map<string, Part[]> {
  const source = part as Part;
  if (!source.associatedParts) {
    console.log('no associated parts!');
    source.associatedParts = [];
  }
  const companions = source.associatedParts
    .sort()
    .map((id) => CarData.partsByID[id])
    .filter((companion) => companion !== undefined);
  return groupBy(companions, ({ category }) => category);
}

const isSame = (a?: CarPart, b?: CarPart) => a?._id !== undefined && a._id === b?._id;

/** The given parts with everything that has to come with them, one part for each category and mesh. */
export function findAssociatedParts(given: CarPart[], car: CarRecord): CarPart[] {
  const result = [...given];
  const visited = new Set<string>();
  // The list grows while it is walked: what a part brings may bring more.
  const queue = [...given];
  for (const part of queue) {
    for (const [category, group] of companionsOf(part)) {
      if (visited.has(category)) continue;
      visited.add(category);
      const present = car.parts?.current?.[category];
      if (group.some((companion) => isSame(companion, present))) continue;
      const [companion] = group;
      if (!companion) continue;
      if (!result.includes(companion)) result.push(companion);
      queue.push(companion);
    }
  }

  const meshes = new Set<string | null | undefined>();
  const categories = new Set<string>();
  return result.filter(({ meshId, category }) => {
    if (meshes.has(meshId)) return false;
    meshes.add(meshId);
    if (categories.has(category)) {
      console.warn(
        'Category is being asked to load two parts based on associated parts. This is being prevented, but you should check the parts database to see why it happened.',
      );
      return false;
    }
    categories.add(category);
    return true;
  });
}
