/*
 * Checks when a garage search shows the list again, using a controller cut down to what
 * searchGarage touches.
 */
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { searchGarage } from './searchGarage';

test.each([
  ['garage', 'gameGarage', 1],
  ['garage', 'gameDashboard', 0],
  ['gameBadges', 'gameGarage', 0],
])('a search over "%s" that ends in "%s" shows the garage %i times', (list, section, times) => {
  let current = 'gameGarage';
  const showGameGarage = vi.fn();
  const controller = {
    userData: { changeGameGarageSearch() {} },
    navigation: { isAnimating: false, getCurrentSectionName: () => current },
    grid: {
      isShowing: (name: string) => name === list,
      hide(done: () => void) {
        // Changes the section just before the callback, as if the user had moved on while the list
        // was going; the second case therefore shows nothing.
        current = section;
        done();
      },
      showGameGarage,
    },
  } as unknown as ViewsAndUI;
  searchGarage(controller, 'thread');
  expect(showGameGarage).toHaveBeenCalledTimes(times);
});
