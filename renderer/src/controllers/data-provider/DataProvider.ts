import type { ViewsAndUI } from '../ViewsAndUI';
import { carMembers } from './cars';
import { gameMembers } from './game';
import { mapMembers } from './maps';
import { merchandiseAddress } from './merchandise';
import { partMembers } from './parts';
import { rowMembers } from './rows';
import { sceneryMembers } from './scenery';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    dataProvider: DataProvider;
  }
}

const members = (controller: ViewsAndUI) => ({
  ...partMembers(controller),
  ...sceneryMembers(controller),
  ...carMembers(controller),
  ...mapMembers(controller),
  ...rowMembers(),
  ...gameMembers(controller),
  generateRezeziUrl: merchandiseAddress,
});

/**
 * Where screens get their lists and records, and hand over what the user chose. Members are replaced when the
 * model joins (`customizer/src/data-providers.ts`): always call them through `controller.dataProvider`.
 */
export class DataProvider {
  constructor(controller: ViewsAndUI) {
    Object.assign(this, members(controller));
  }
}

export interface DataProvider extends ReturnType<typeof members> {}
