import { carMembers } from './data-provider/cars';
import { gameMembers } from './data-provider/game';
import { mapMembers } from './data-provider/maps';
import { merchandiseAddress } from './data-provider/merchandise';
import { partMembers } from './data-provider/parts';
import { rowMembers } from './data-provider/rows';
import { sceneryMembers } from './data-provider/scenery';
import type { ViewsAndUI } from './ViewsAndUI';

declare module './ViewsAndUI' {
  interface ViewsAndUI {
    dataProvider: DataProvider;
  }
}

const members = (controller: ViewsAndUI) => ({
  ...partMembers(controller),
  ...sceneryMembers(controller),
  ...carMembers(controller),
  ...mapMembers(controller),
  ...rowMembers(controller),
  ...gameMembers(controller),
  generateRezeziUrl: merchandiseAddress,
});

/**
 * Where screens get their lists and records, and hand over what the user chose. Members are replaced when the
 * model joins: always call them through `controller.dataProvider`.
 */
export class DataProvider {
  constructor(controller: ViewsAndUI) {
    Object.assign(this, members(controller));
  }
}

export interface DataProvider extends ReturnType<typeof members> {}
