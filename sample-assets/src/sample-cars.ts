import { createCatalogue } from './catalogue/catalogue';
import { completeCar } from './pictures/complete-car';
import { getFinish, mixPaint } from './pictures/paint-library';
import { varied } from './pictures/recipes';
import { createPlate } from './pictures/scene/draw-plate';
import { carNames, chooseBuild } from './pictures/varied-cars';

/** A car to begin with: as the app would save it, with a picture of the asset tree. */
export interface SampleCar {
  name: string;
  model: string;
  parts: Record<string, object>;
  picture: string;
}

const { parts: catalogue, categories } = createCatalogue();

function findPart(category: string, slug: string) {
  const { _id } = categories.find((candidate) => candidate.slug === category)!;
  const part = catalogue.find((candidate) => candidate.category === _id && candidate.slug === slug);
  if (!part) throw new Error(`the catalogue has no ${category} "${slug}"`);
  return part;
}

/** The surroundings that the app begins with; paints that were chosen there are saved so. */
const SURROUNDING = 'tarmac';

/** Cars of other people: each is the one in its picture. */
export const sampleCars: SampleCar[] = carNames.map((name, i) => {
  const { file, cars } = varied[i]!;
  const { paint, color, wheels, decal, plate, parts } = completeCar(cars![0]!);
  const pieces = Object.entries(parts).map(([category, design]) => [
    category,
    { _id: findPart(category, design)._id },
  ]);
  const saved: Record<string, { _id?: string; customData?: object }> = Object.fromEntries(pieces);
  saved.wheels!.customData = getFinish(wheels, SURROUNDING);
  saved['license-plates']!.customData = createPlate(plate);
  saved.colors = {
    // A colour that was mixed is no part of the catalogue.
    ...(!color && { _id: findPart('colors', paint)._id }),
    customData: mixPaint({ paint, color }, SURROUNDING),
  };
  const picture = findPart('decals', decal?.picture ?? 'none');
  saved.decals = { _id: picture._id, customData: JSON.parse(String(picture.customData)) };
  if (decal) saved['decal-colors'] = { customData: mixPaint(decal, SURROUNDING) };
  return { name, model: chooseBuild(i).model, parts: saved, picture: file };
});
