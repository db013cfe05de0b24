import { refineMesh } from '../geometry/cut';
import {
  addVertex,
  createMesh,
  mergeMeshes,
  mirrorMesh,
  moveMesh,
  type TriangleMesh,
} from '../geometry/TriangleMesh';
import { CarBody } from './CarBody';
import { type Axle, body, type PartDesign, parts, wheels } from './design';
import { followRecipes, type Piece } from './recipes';
import { makeExtrusion } from './solidRecipes';
import { makeBrake, makeTyre, makeWheel } from './wheel';

/** A mesh and the path of its node in the car's scene. */
export interface CarPiece extends Piece {
  path: string[];
  uv?: number[];
}

/** Where a picture falls that is laid on flat, from its left edge to its right and from its lower edge to its upper. */
function projectPicture(
  mesh: TriangleMesh,
  project: (x: number, y: number, z: number) => [u: number, v: number],
) {
  const uv: number[] = [];
  const { position } = mesh;
  for (let i = 0; i < position.length; i += 3)
    uv.push(...project(position[i]!, position[i + 1]!, position[i + 2]!));
  return uv;
}

function makePlate(): CarPiece {
  const { x, y, width, height, thickness } = body.plate;
  const [right, top] = [width / 2, y + height / 2];
  const mesh = makeExtrusion({
    view: 'front',
    points: [
      [-right, top - height, 0.01],
      [right, top - height, 0.01],
      [right, top, 0.01],
      [-right, top, 0.01],
    ],
    depths: [x - thickness, x],
    bevel: 0.002,
  });
  // One reads it from behind the car, where z grows to the left.
  const uv = projectPicture(mesh, (_, up, across) => [0.5 - across / width, (up - top) / height + 1]);
  return { path: ['licensePlates', 'standard'], material: 'licensePlate', mesh, uv };
}

/** The shadow that lies below every car, whatever it is made of. */
export function makeShadowPlane(): CarPiece {
  const { x, y, length, width } = body.shadow;
  const mesh = createMesh();
  for (const [along, across] of [
    [0, 0],
    [1, 0],
    [1, 1],
    [0, 1],
  ] as const)
    addVertex(mesh, [x + (along - 0.5) * length, y, (0.5 - across) * width], [0, 1, 0]);
  mesh.index.push(0, 1, 2, 0, 2, 3);
  return { path: ['shadowPlane'], material: 'shadowPlane', mesh, uv: [0, 0, 1, 0, 1, 1, 0, 1] };
}

/** Decals are laid on vertex by vertex, and would be ragged on long triangles. */
const LONGEST_PAINTED_EDGE = 0.05;

interface Corner {
  name: string;
  tyre: string;
  axle: Axle;
  isLeft: boolean;
}
const corners: Corner[] = [
  { name: 'front-left', tyre: 'rubberTireFL', axle: body.axles.front, isLeft: true },
  { name: 'front-right', tyre: 'rubberTireFR', axle: body.axles.front, isLeft: false },
  { name: 'rear-left', tyre: 'rubberTireBL', axle: body.axles.rear, isLeft: true },
  { name: 'rear-right', tyre: 'rubberTireBR', axle: body.axles.rear, isLeft: false },
];
const front = corners.slice(0, 2);
const rear = corners.slice(2);

/** Puts a mesh that was made round the z axis onto a wheel's axle; `outwards` from the tyre's middle. */
function placeAt({ axle, isLeft }: Corner, mesh: TriangleMesh, outwards = 0): TriangleMesh {
  const placed = moveMesh(mesh, [axle.x, axle.y, axle.track + outwards]);
  return isLeft ? placed : mirrorMesh(placed);
}

/** Makes everything that the catalogue can name, by category and name. */
export class CarParts {
  private readonly body = new CarBody();

  make(category: string, name: string): CarPiece[] {
    const path = [category, name];
    switch (category) {
      case 'wheels':
        return corners.flatMap((corner) => {
          const { width } = corner.axle;
          return makeWheel(name, width).map(({ material, mesh }) => ({
            path: [...path, `${corner.name}-${material}`],
            material,
            mesh: placeAt(corner, mesh, width / 2),
          }));
        });
      case 'tires':
        return corners.map((corner) => {
          const { uv, ...mesh } = makeTyre(corner.axle.width, corner.isLeft);
          return { path: [...path, corner.name], material: corner.tyre, mesh: placeAt(corner, mesh), uv };
        });
      case 'brakes-front':
      case 'brakes-rear':
        return (category === 'brakes-front' ? front : rear).flatMap((corner) =>
          makeBrake().map(({ material, mesh }) => ({
            path: [...path, `${corner.name}-${material}`],
            material,
            mesh: placeAt(corner, mesh, corner.axle.width / 2 - wheels.brake.back),
          })),
        );
      case 'license-plates':
        return [makePlate()];
      default:
        return this.nameByMaterial(path, this.makePieces(category, name));
    }
  }

  private makePieces(category: string, name: string): Piece[] {
    switch (category) {
      case 'shell':
        return this.body.makeShell();
      case 'glass':
        return this.body.makeGlass();
      case 'interior':
        return this.body.makeInterior();
      case 'details':
        return this.body.makeDetails();
      case 'underbody':
        return this.body.makeUnderbody();
    }
    const design: PartDesign | undefined = parts[category]?.[name];
    if (!design) throw new Error(`the car has no design for ${category}/${name}`);
    const { region, material, recipes = [], ...features } = design;
    return [
      ...(region ? this.body.makePanel(region, features, material) : []),
      ...followRecipes(recipes, this.body.surface),
    ];
  }

  /** One mesh a material: that is as few as can be drawn. */
  private nameByMaterial(path: string[], made: Piece[]): CarPiece[] {
    // The coarse car is too coarse for some trims.
    const pieces = made.filter(({ mesh }) => mesh.index.length);
    const materials = [...new Set(pieces.map(({ material }) => material))];
    return materials.map((material) => {
      const mesh = mergeMeshes(
        ...pieces.filter((piece) => piece.material === material).map((piece) => piece.mesh),
      );
      return {
        path: [...path, material],
        material,
        mesh: material === 'carPaint' ? refineMesh(mesh, () => LONGEST_PAINTED_EDGE, 4) : mesh,
      };
    });
  }
}
