import { HeightTestBlock } from './common/HeightTestBlock';
import { MenuBase } from './MenuBase';
import type { MenuParams, SideBarChildOptions } from './types';

const flexible: SideBarChildOptions = {
  heightMin: 0,
  heightMax: 2000,
  heightPriority: 100,
  debugColor: 0x7f7f7f,
};
const small: SideBarChildOptions = { heightMin: 50, heightMax: 100, heightPriority: 1 };
const BLOCKS = [{ heightMin: 100, heightMax: 200, heightPriority: 100 }, flexible, small, flexible, small];

/** Shows how a menu shares its height; no section leads here. */
export class HeightTester extends MenuBase {
  constructor(params: MenuParams) {
    super(params);
    for (const options of BLOCKS) this.add(new HeightTestBlock(options));
  }
}
