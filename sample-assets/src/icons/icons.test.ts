import sizes from '@talvino/renderer/assets/data/sizes.json';
import { expect, test } from 'vitest';
import { sprites } from './drawSprite';

/** Drawn at a size that the app takes for pictures it has no size of. */
const WITHOUT_SIZE = ['icon-rezezi.png'];

test('the app is built with the true sizes of its sprites', () => {
  const drawn = Object.entries(sprites)
    .filter(([name]) => !WITHOUT_SIZE.includes(name))
    .map(([name, { size }]) => [name, size]);
  expect(Object.fromEntries(drawn)).toEqual(sizes);
});
