import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

/** What the bar shows while it opens and closes. */
export class Blank extends MenuBase {
  constructor(params: MenuParams) {
    super({ ...params, animationDuration: 0.01 });
  }
}
