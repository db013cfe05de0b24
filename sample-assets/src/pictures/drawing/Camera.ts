import { cross, dot, normalize, subtract, type Vec3 } from '../../geometry/vector';
import { type Geometry, STRIDE } from '../reading/Geometry';
import type { CameraRecipe } from '../recipes';

const DEGREE = Math.PI / 180;
/** The middle of the car. */
const CENTRE: [number, number] = [0.4, 0];
/** Enough vertices to know how large a car appears. */
const EVERY = 23;

/** A point (a, b, d) to the right, upwards and ahead falls on the pixel (x + a / d * scale, y - b / d * scale). */
export interface Camera {
  eye: Vec3;
  right: Vec3;
  up: Vec3;
  ahead: Vec3;
  x: number;
  y: number;
  scale: number;
}

function findEyeAndTarget(recipe: CameraRecipe): [eye: Vec3, target: Vec3] {
  if ('from' in recipe) return [recipe.from, recipe.at];
  const [angle, eyeHeight, distance, targetHeight] = recipe.view;
  const [x, z] = recipe.centre ?? CENTRE;
  const eye: Vec3 = [
    x - distance * Math.cos(angle * DEGREE),
    eyeHeight,
    z + distance * Math.sin(angle * DEGREE),
  ];
  return [eye, [x, targetHeight, z]];
}

export function createCamera(recipe: CameraRecipe, width: number, height: number, cars: Geometry): Camera {
  const [eye, target] = findEyeAndTarget(recipe);
  const ahead = normalize(subtract(target, eye));
  const right = normalize([-ahead[2], 0, ahead[0]]);
  const up = cross(right, ahead);
  const { frame, fov = 30 } = recipe;
  const camera: Camera = { eye, ahead, right, up, x: width / 2, y: height / 2, scale: 0 };
  if (!frame) {
    camera.scale = height / 2 / Math.tan((fov * DEGREE) / 2);
    return camera;
  }
  // The lens is chosen for the frame, and the picture moved instead of turning the camera: uprights stay upright.
  let [low, high, lowest, highest] = [Infinity, -Infinity, Infinity, -Infinity];
  const { vertices } = cars;
  for (let i = 0; i < vertices.length; i += STRIDE * EVERY) {
    const point = subtract([vertices[i]!, vertices[i + 1]!, vertices[i + 2]!], eye);
    const distance = dot(ahead, point);
    const across = dot(right, point) / distance;
    const above = dot(up, point) / distance;
    low = Math.min(low, across);
    high = Math.max(high, across);
    lowest = Math.min(lowest, above);
    highest = Math.max(highest, above);
  }
  const [left, top, rightEdge, bottom] = frame;
  camera.scale = Math.min(
    ((rightEdge - left) * width) / (high - low),
    ((bottom - top) * height) / (highest - lowest),
  );
  camera.x = ((left + rightEdge) / 2) * width - (camera.scale * (low + high)) / 2;
  camera.y = ((top + bottom) / 2) * height + (camera.scale * (lowest + highest)) / 2;
  return camera;
}
