/*
 * Builds the meshes for the cars of a picture. For each recipe it completes the car, creates its
 * looks, fetches the pieces of its parts, copies their vertices, steers and places the copies, and
 * at last joins everything into one set. Meshes of one car share a single car object, whose
 * standpoint leads from the ground back to the car's own coordinates.
 */
import { body } from '../../car/design';
import { completeCar } from '../complete-car';
import { NORMAL, POSITION, STRIDE } from '../reading/Geometry';
import type { Texture } from '../reading/Texture';
import type { CarRecipe } from '../recipes';
import type { CarModels } from './CarModels';
import { createLooks, type Look } from './car-looks';
import type { DecalReader } from './decal-reader';
import { joinMeshes, type MeshSet } from './MeshSet';

const DEGREE = Math.PI / 180;

/** A car's place on the ground. */
export class Standpoint {
  readonly cos: number;
  readonly sin: number;

  constructor(
    readonly x = 0,
    readonly z = 0,
    turn = 0,
  ) {
    this.cos = Math.cos(turn * DEGREE);
    this.sin = Math.sin(turn * DEGREE);
  }

  /** From the ground's coordinates to those of the car itself. */
  toCarX(x: number, z: number): number {
    // Undoes moveTo. With a turn of 90 degrees at x 5, z 2, the car's point (1, 0) lies at (5, 1)
    // on the ground, and toCarX and toCarZ give (1, 0) again.
    return (x - this.x) * this.cos - (z - this.z) * this.sin;
  }
  toCarZ(x: number, z: number): number {
    return (x - this.x) * this.sin + (z - this.z) * this.cos;
  }
}

export interface CarInPicture {
  standpoint: Standpoint;
  decal?: DecalReader;
  plate: Texture;
}

export interface CarMesh {
  look: Look;
  car: CarInPicture;
  /** Turns while the car drives. */
  isRolling: boolean;
}

/** Turns a point or a direction round an upright axis. */
function turn(vertices: Float32Array, at: number, cos: number, sin: number, axisX = 0, axisZ = 0): void {
  // Both coordinates are read before either is written, as each result needs both old values.
  const x = vertices[at]! - axisX;
  const z = vertices[at + 2]! - axisZ;
  vertices[at] = axisX + x * cos + z * sin;
  vertices[at + 2] = axisZ - x * sin + z * cos;
}

const ROLLING = ['wheels', 'brakes-front', 'brakes-rear'];
const STEERED = ['wheels', 'tires', 'brakes-front'];

function steer(vertices: Float32Array, angle: number): void {
  const { x, track } = body.axles.front;
  const cos = Math.cos(angle * DEGREE);
  const sin = Math.sin(angle * DEGREE);
  for (let at = 0; at < vertices.length; at += STRIDE) {
    // Vertices with x above 0 keep their place, so only one end of the car is steered.
    if (vertices[at]! > 0) continue;
    // The sign of z picks the upright axis on the vertex's own side. Normals are directions and
    // turn without an axis.
    turn(vertices, at + POSITION, cos, sin, x, Math.sign(vertices[at + 2]!) * track);
    turn(vertices, at + NORMAL, cos, sin);
  }
}

function moveTo({ x, z, cos, sin }: Standpoint, vertices: Float32Array): void {
  for (let at = 0; at < vertices.length; at += STRIDE) {
    turn(vertices, at + POSITION, cos, sin);
    turn(vertices, at + NORMAL, cos, sin);
    vertices[at]! += x;
    vertices[at + 2]! += z;
  }
}

/** The cars of a picture as one set of meshes, each made of its parts and put in its place. */
export function assembleCars(
  recipes: CarRecipe[],
  surrounding: string,
  models: CarModels,
  dress: (recipe: CarRecipe) => Omit<CarInPicture, 'standpoint'>,
): MeshSet<CarMesh> {
  const meshes = recipes.flatMap((recipe) => {
    // A place is x, z and a turn in degrees; without one the standpoint is the origin, unturned.
    const car = { ...dress(recipe), standpoint: new Standpoint(...(recipe.place ?? [])) };
    const complete = completeCar(recipe);
    const looks = createLooks(complete, surrounding);
    return Object.entries(complete.parts).flatMap(([category, design]) =>
      models.getPieces(category, design).map(({ material, geometry }) => {
        const look = looks[material];
        if (!look) throw new Error(`pictures know no material "${material}"`);
        // The pieces are kept by CarModels for later cars, and steer and moveTo write in place, so
        // they work on a copy.
        const vertices = geometry.vertices.slice();
        // Steering comes before moving, because its axes and its test of x are in the car's own
        // coordinates.
        if (recipe.steer && STEERED.includes(category)) steer(vertices, recipe.steer);
        if (recipe.place) moveTo(car.standpoint, vertices);
        return {
          look,
          car,
          isRolling: ROLLING.includes(category),
          geometry: { vertices, index: geometry.index },
        };
      }),
    );
  });
  return joinMeshes(meshes);
}
