import type { AssetKind, Write } from '../AssetKind';
import { createCatalogue, meshGroupOf } from '../catalogue/catalogue';
import { partTable } from '../catalogue/part-table';
import { detail } from '../geometry/detail';
import { Occluder } from '../geometry/Occluder';
import { encodeMesh } from '../shared/mesh';
import { createHierarchy, findNode } from '../shared/scene-hierarchy';
import { CarParts, type CarPiece, makeShadowPlane } from './CarParts';
import { parts, wheels } from './design';
import { createShade } from './shade';

type Quality = 'fine' | 'coarse';
/** The race drives a coarser car, with the same names. */
export const folders: Record<Quality, string> = {
  fine: 'cars/talvino2015',
  coarse: 'cars/talvino2015-low-poly',
};

interface Choice {
  category: string;
  design: string;
}
const standard = partTable.map(({ slug, choices }): Choice => ({ category: slug, design: choices[0]![0] }));
const everything = partTable.flatMap(({ slug, choices }) =>
  choices.map(([design]): Choice => ({ category: slug, design })),
);

/** A geometry is named for its node, so no two nodes share one: paint and decals write into it. */
const geometryOf = ({ path }: CarPiece): string => path.join('/');

/** Glass lets the light through, and the number plate would leave smudges on the paint behind it. */
const CLEAR = new Set(['glassWindow', 'glassClear', 'glassRed', 'licensePlate']);
const createOccluders = (pieces: CarPiece[]) =>
  pieces.filter(({ material }) => !CLEAR.has(material)).map(({ mesh }) => new Occluder(mesh));

/** Writes the meshes of some choices. Each is shaded by itself and by the standard parts of all other categories. */
function writeGeometry(write: Write, quality: Quality, choices: Choice[]): void {
  detail.isCoarse = quality === 'coarse';
  const car = new CarParts();
  const surroundings = standard.map(({ category, design }) => ({
    category,
    occluders: createOccluders(car.make(category, design)),
  }));
  for (const { category, design } of choices) {
    const pieces = car.make(category, design);
    const others = surroundings.filter((other) => other.category !== category);
    const shade = createShade([...others.flatMap((other) => other.occluders), ...createOccluders(pieces)]);
    for (const piece of pieces)
      write(
        `${folders[quality]}/geometry/${geometryOf(piece)}.b3d.dflr`,
        encodeMesh({ ...piece.mesh, uv: piece.uv, shade: shade(piece.mesh, piece.material) }),
      );
  }
}

/** What is known of a piece of the car; the rest of the tables is about other pieces. */
const designOf = ({ category, design }: Choice) =>
  category === 'wheels' ? wheels.designs[design] : parts[category]?.[design];
export const DESIGN_TABLES = ['car/data/parts.json', 'car/data/wheels.json', 'catalogue/part-table.ts'];

const createGeometryKind = (name: string, quality: Quality, choices: Choice[]): AssetKind => {
  const groups = new Set(
    choices.map(
      ({ category, design }) => meshGroupOf(category) + (category === 'wheels' ? `/${design}` : ''),
    ),
  );
  return {
    name: `car-${name}`,
    stage: 'first',
    module: import.meta.url,
    reads: {
      tables: DESIGN_TABLES,
      records: [
        { ...wheels, designs: undefined },
        ...[...choices, ...standard].map((choice) => [choice, designOf(choice)]),
      ],
    },
    files: () => [...groups].map((group) => `${folders[quality]}/geometry/${group}/`),
    make: (write) => writeGeometry(write, quality, choices),
  };
};

/** Shading takes long, so it is shared out: every wheel by itself, then about equal shares of all else. */
const SHARES = [
  ['grilles-upper', 'tail-lamps-upper'],
  ['rocker-panels', 'body', 'grilles-lower'],
  ['glass', 'bumper-rear', 'tires'],
  ['shell', 'hood'],
];
const isApart = ({ category }: Choice) => category === 'wheels' || SHARES.flat().includes(category);
const fineKinds = [
  createGeometryKind(
    'rest',
    'fine',
    everything.filter((choice) => !isApart(choice)),
  ),
  ...SHARES.map((share) =>
    createGeometryKind(
      share[0]!,
      'fine',
      everything.filter(({ category }) => share.includes(category)),
    ),
  ),
  ...everything
    .filter(({ category }) => category === 'wheels')
    .map((choice) => createGeometryKind(`wheels-${choice.design}`, 'fine', [choice])),
];

const hierarchies: AssetKind = {
  name: 'car',
  stage: 'first',
  isList: true,
  module: import.meta.url,
  files: () =>
    Object.values(folders).flatMap((folder) => [
      `${folder}/parts.hierarchy.json`,
      `${folder}/geometry/shadowPlane.b3d.dflr`,
    ]),
  make(write) {
    const shadow = makeShadowPlane();
    for (const quality of ['fine', 'coarse'] as const) {
      detail.isCoarse = quality === 'coarse';
      const car = new CarParts();
      const pieces = [...everything.flatMap(({ category, design }) => car.make(category, design)), shadow];
      const hierarchy = createHierarchy(
        pieces.map((piece) => ({ path: piece.path, material: piece.material, geometry: geometryOf(piece) })),
        [
          ...everything.map(({ category, design }) => [meshGroupOf(category), design]),
          // Answers for parts that the car does not know, by showing nothing.
          ...standard.map(({ category }) => [meshGroupOf(category), 'notFound']),
        ],
      );
      for (const { meshId } of createCatalogue().parts)
        if (meshId && !findNode(hierarchy, meshId)) throw new Error(`the ${quality} car lacks ${meshId}`);
      write(`${folders[quality]}/parts.hierarchy.json`, JSON.stringify(hierarchy));
      write(
        `${folders[quality]}/geometry/${geometryOf(shadow)}.b3d.dflr`,
        encodeMesh({ ...shadow.mesh, uv: shadow.uv }),
      );
    }
  },
};

export const car: AssetKind[] = [
  ...fineKinds,
  createGeometryKind('coarse', 'coarse', everything),
  hierarchies,
];
