/*
 * Makes the mesh files of the opponent's car, one for each ghost part. Car pieces are built once,
 * sorted into the body and four corners, merged, laid on their side and written with an even
 * shade. The file list and the writing both take their names from `ghostParts`, so the two agree.
 */
import type { AssetKind } from '../../AssetKind';
import { CarParts, type CarPiece } from '../../car/CarParts';
import { partTable } from '../../catalogue/part-table';
import { detail } from '../../geometry/detail';
import { mergeMeshes, type TriangleMesh } from '../../geometry/TriangleMesh';
import { encodeMesh } from '../../shared/mesh';
import { geometryFile } from '../meshes/scene';
import { type GhostPart, ghostGeometry, ghostParts } from './ghostNode';

const BODY_ALWAYS = ['shell', 'glass', 'details'];
/** Nothing of these can be told apart on a car of crystal. */
const LEFT_OUT = new Set(['wheels', 'license-plates', 'badges-back']);

/** Crystal shines so brightly that its shape would drown in white. */
const DIMMED = 0.22;

/** Lays the car on its side: its height becomes z. */
function layDown(mesh: TriangleMesh): TriangleMesh {
  // A quarter turn about x: (1, 2, 3) becomes (1, -3, 2). Being a turn and not a mirroring, it
  // leaves the triangles' winding right, so the index is kept. The quaternion in ghostNode turns
  // the car back.
  const turn = (values: number[]) =>
    values.map((_, i) => {
      const start = i - (i % 3);
      if (i % 3 === 0) return values[start]!;
      return i % 3 === 1 ? -values[start + 2]! : values[start + 1]!;
    });
  return { position: turn(mesh.position), normal: turn(mesh.normal), index: mesh.index };
}

const cornerNames: Partial<Record<GhostPart, string>> = {
  wheel_fl: 'front-left',
  wheel_fr: 'front-right',
  wheel_rl: 'rear-left',
  wheel_rr: 'rear-right',
};

/** The opponent's car in a race. */
export const ghostCar: AssetKind = {
  name: 'surroundings-ghost',
  stage: 'later',
  module: import.meta.url,
  files: () => ghostParts.map((part) => geometryFile(ghostGeometry(part))),
  make(write) {
    // The switch belongs to the whole module, so it is set before the first piece is made.
    detail.isCoarse = true;
    const car = new CarParts();
    const body = [
      ...BODY_ALWAYS.flatMap((category) => car.make(category, 'standard')),
      ...partTable
        .filter(({ slug }) => !LEFT_OUT.has(slug))
        .flatMap(({ slug, choices }) => car.make(slug, choices[0]![0])),
    ];
    const wheels = partTable.find(({ slug }) => slug === 'wheels')!;
    const corners = [...car.make('wheels', wheels.choices[0]![0]), ...car.make('tires', 'standard')];
    for (const part of ghostParts) {
      const corner = cornerNames[part];
      // Wheels and tyres are told apart by the last name in their path, which has to begin with
      // the corner's name; a piece that matches no corner is dropped. The body has no corner and
      // takes all its pieces.
      const pieces: CarPiece[] = corner
        ? corners.filter(({ path }) => path.at(-1)!.startsWith(corner))
        : body;
      const mesh = layDown(mergeMeshes(...pieces.map((piece) => piece.mesh)));
      // One value for each vertex, hence a third of the coordinates.
      const shade = new Array<number>(mesh.position.length / 3).fill(DIMMED);
      write(geometryFile(ghostGeometry(part)), encodeMesh({ ...mesh, shade }));
    }
  },
};
