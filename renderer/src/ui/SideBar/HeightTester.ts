import { time } from '@talvino/time';
import { HeightTestBlock, type HeightTestBlockOptions } from './common/HeightTestBlock';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

const flexible: HeightTestBlockOptions = {
  heightMin: 0,
  heightMax: 2000,
  heightPriority: 100,
  color: 0x7f7f7f,
};
const small: HeightTestBlockOptions = { heightMin: 50, heightMax: 100, heightPriority: 1 };
const BLOCKS = [{ heightMin: 100, heightMax: 200, heightPriority: 100 }, flexible, small, flexible, small];
/** Milliseconds after which blocks, by their places, come or go. */
const CHANGES: [after: number, isShown: boolean, ...places: number[]][] = [
  [5000, false, 2],
  [8000, false, 0, 2, 4],
  [11000, true, 4, 2],
  [13000, true, 0],
  [13000, false, 2],
];

/** Shows how a menu shares its height, also while some of it comes and goes; no section leads here. */
export class HeightTester extends MenuBase {
  constructor(params: MenuParams) {
    super(params);
    const blocks = BLOCKS.map((options) => new HeightTestBlock(options));
    for (const block of blocks) this.add(block);
    for (const [after, isShown, ...places] of CHANGES) {
      time.setTimeout(() => {
        for (const place of places) blocks[place]!.animationValue.changeState(isShown);
      }, after);
    }
  }
}
