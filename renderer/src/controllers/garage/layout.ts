/** The hall's measures, in metres. Its cubbies stand in a circle on two floors. */
const FLOORS = [
  { height: 2.85, doorHeight: 2.5 },
  { height: 5.9, doorHeight: 2.45 },
];
const CUBBIES_PER_FLOOR = 20;
const CAR_DISTANCE = 24.24;
const FRONT_DISTANCE = CAR_DISTANCE - 1;
const DOOR_DISTANCE = CAR_DISTANCE - 1.45;

export const DOOR_WIDTH = 6.7;
export const BILLBOARD = { width: 6, height: 1.4, distance: FRONT_DISTANCE * 1.04 };

export interface CubbyPlace {
  /** About the vertical; towards the middle of the hall. */
  facing: number;
  car: [x: number, y: number, z: number];
  billboard: [x: number, y: number, z: number];
  door: [x: number, y: number, z: number];
  doorHeight: number;
}

/** From the first cubby of the lower floor round to the last of the upper one. */
export const cubbyPlaces: readonly CubbyPlace[] = FLOORS.flatMap(({ height, doorHeight }) =>
  Array.from({ length: CUBBIES_PER_FLOOR }, (_, i): CubbyPlace => {
    const angle = (i / CUBBIES_PER_FLOOR) * 2 * Math.PI - Math.PI / 2;
    const at = (distance: number, y: number): CubbyPlace['car'] => [
      Math.cos(angle) * distance,
      y,
      Math.sin(angle) * distance,
    ];
    return {
      facing: -angle - Math.PI / 2,
      car: at(CAR_DISTANCE, height),
      billboard: at(BILLBOARD.distance, height + BILLBOARD.height / 2),
      door: at(DOOR_DISTANCE, height + doorHeight / 2),
      doorHeight,
    };
  }),
);
