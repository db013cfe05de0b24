import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { searchGarage } from './searchGarage';

test.each([
  ['gameGarage', 1],
  ['gameDashboard', 0],
])('after a search, who is in "%s" by then sees its list %i times', (section, times) => {
  let current = 'gameGarage';
  const showGameGarage = vi.fn();
  const controller = {
    userData: { changeGameGarageSearch() {} },
    navigation: { isAnimating: false, getCurrentSectionName: () => current },
    grid: {
      hide(done: () => void) {
        current = section;
        done();
      },
      showGameGarage,
    },
  } as unknown as ViewsAndUI;
  searchGarage(controller, 'thread');
  expect(showGameGarage).toHaveBeenCalledTimes(times);
});
