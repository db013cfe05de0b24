/*
 * Divides the picture recipes into asset kinds that are made separately. A kind from createKind
 * lists what it needs, reads and writes, and when made it sends its recipes one by one through a
 * single PictureStudio. The exported list starts with the first pictures, one recipe to a kind,
 * and goes on with batches that share a surrounding. All this is worked out while the module
 * loads, so the recipes must be complete by then.
 */
import type { AssetKind } from '../AssetKind';
import { car, DESIGN_TABLES } from '../car/kind';
import { decals } from '../decals/kind';
import { pixelsToJpeg } from '../shared/jpeg';
import { encodePng } from '../shared/png';
import { city } from '../surroundings/city/kind';
import { commonSurroundings } from '../surroundings/common/kind';
import { desert } from '../surroundings/desert/kind';
import { gameRaceTrack } from '../surroundings/gameRaceTrack/kind';
import { garage } from '../surroundings/garage/kind';
import { night12 } from '../surroundings/night12/kind';
import { merchandiseBackdrops } from '../surroundings/studio/kind';
import { tarmac } from '../surroundings/tarmac/kind';
import { type CompleteCar, completeCar } from './complete-car';
import { PictureStudio } from './PictureStudio';
import { composed, type PictureRecipe, varied } from './recipes';

/** What makes the surroundings that pictures are taken in. */
const surroundings: Record<string, AssetKind> = {
  tarmac,
  night12,
  city,
  desert,
  garage,
  gameRaceTrack,
  rezezi1: merchandiseBackdrops,
};
/** What a picture needs of the car: never the coarse one, and no wheels but those that it shows. */
function carKindsFor(cars: CompleteCar[]): AssetKind[] {
  // Wheels are matched by the name of their kind, and cars with the same wheels count once.
  // Without cars no wheels are needed, but the other car kinds except the coarse one still are.
  const wheels = new Set(cars.map(({ parts }) => `car-wheels-${parts.wheels}`));
  return car.filter(({ name }) =>
    name.startsWith('car-wheels-') ? wheels.has(name) : name !== 'car-coarse',
  );
}

const RECIPE_TABLES = ['pictures/data/composed.json', 'pictures/data/varied-cars.json'];
const DEFAULT_QUALITY = 90;
/** So many pictures take up to 20 seconds. */
const PER_KIND = 10;

function createKind(name: string, stage: AssetKind['stage'], recipes: PictureRecipe[]): AssetKind {
  // Planet recipes have no `cars` at all and scenes may leave them out; both add nothing here.
  const cars = recipes.flatMap((recipe) => ('cars' in recipe ? (recipe.cars ?? []) : [])).map(completeCar);
  // Recipes that share a surrounding need it once. Each name must be a key of `surroundings`,
  // since the `!` lets a miss through as undefined.
  const places = new Set(recipes.map(({ surrounding }) => surroundings[surrounding]!));
  return {
    name: `pictures-${name}`,
    stage,
    module: import.meta.url,
    needs: [...carKindsFor(cars), decals, commonSurroundings, ...places],
    reads: { tables: [...DESIGN_TABLES, ...RECIPE_TABLES], records: [recipes, cars] },
    files: () => recipes.map(({ file }) => file),
    async make(write, { read }) {
      const studio = new PictureStudio(read);
      for (const recipe of recipes) {
        const { file, quality = DEFAULT_QUALITY } = recipe;
        const picture = await studio.take(recipe);
        write(file, file.endsWith('.png') ? encodePng(picture) : pixelsToJpeg(picture, quality));
      }
    },
  };
}

/** Start-up and the choice of an edition wait for these, so that each is drawn by itself. */
const FIRST = [
  'background',
  'preloader-background',
  'car-select-vimbra',
  'car-select-duxel',
  'car-select-pelso',
];
const isFirst = ({ file }: PictureRecipe) => FIRST.some((name) => file === `mobile/${name}.jpg`);

/**
 * A first kind is named after its file without folder and ending: `mobile/background.jpg` becomes
 * `pictures-background`.
 */
export const pictures: AssetKind[] = [
  ...composed
    .filter(isFirst)
    .map((recipe) => createKind(recipe.file.replace(/^.*\/|\.\w+$/g, ''), 'first', [recipe])),
  ...Object.keys(surroundings).flatMap((place) => {
    const here = [...composed.filter((recipe) => !isFirst(recipe)), ...varied].filter(
      ({ surrounding }) => surrounding === place,
    );
    // Recipes are dealt out in turn instead of cut into runs of ten, which keeps the batches even:
    // 23 recipes make 3 kinds of 8, 8 and 7, not 10, 10 and 3. A surrounding without recipes gets
    // no kind.
    const count = Math.ceil(here.length / PER_KIND);
    return Array.from({ length: count }, (_, i) =>
      createKind(
        `${place}-${i + 1}`,
        'later',
        here.filter((_, k) => k % count === i),
      ),
    );
  }),
];
