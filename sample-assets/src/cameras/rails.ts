/** Where cameras may go: between an inner and an outer surface round the car, each with a top and a bottom loop. */
type Loop = [halfLength: number, halfWidth: number, height: number];

/** The inner surface is where one kneels to look at a part, the outer one where one stands back for the whole car. */
const rails: Record<string, Record<'innerTop' | 'innerBottom' | 'outerTop' | 'outerBottom', Loop>> = {
  default: {
    innerTop: [3.75, 2.9, 2.35],
    innerBottom: [3.9, 2.95, 0.3],
    outerTop: [7.2, 7, 3.9],
    outerBottom: [8.6, 8.4, 0.34],
  },
  // Low, so that both rows of doors stand behind the car.
  garage: {
    innerTop: [5.2, 4.6, 2],
    innerBottom: [5.4, 4.8, 0.55],
    outerTop: [8, 7.6, 2.6],
    outerBottom: [8.4, 8, 0.55],
  },
  // Narrow, so that the camera stays between the track's walls.
  game: {
    innerTop: [3.9, 3.3, 3],
    innerBottom: [3.9, 3, 0.3],
    outerTop: [11, 4.7, 8],
    outerBottom: [12, 4.7, 0.4],
  },
};

const POINTS = 6;
const MIDDLE = 0.4;
const round = (value: number) => Math.round(value * 1000) / 1000 + 0;

/** Six points on an oval, from the car's left side over its nose to the right and the tail. */
const placeLoop = ([halfLength, halfWidth, height]: Loop) =>
  Array.from({ length: POINTS }, (_, i) => {
    const angle = (i / POINTS + 0.25) * 2 * Math.PI;
    return {
      x: round(MIDDLE + halfLength * Math.cos(angle)),
      y: height,
      z: round(halfWidth * Math.sin(angle)),
    };
  });

export const createRails = () =>
  Object.fromEntries(
    Object.entries(rails).map(([name, { innerTop, innerBottom, outerTop, outerBottom }]) => [
      name,
      [innerTop, innerBottom, outerTop, outerBottom].flatMap(placeLoop),
    ]),
  );
