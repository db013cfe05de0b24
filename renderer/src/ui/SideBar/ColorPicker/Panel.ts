import { divisionMakerWeighted } from '../../../util/division';
import { MultiCallback } from '../../../util/MultiCallback';
import type { MenuBase } from '../MenuBase';
import type { MenuItem } from '../types';

export type PanelChild = MenuItem & {
  /** Comes and goes with the panel; the others always stand. */
  shy?: boolean;
  /** How much of the panel's time its coming takes, against 1 of the others. */
  timeShare?: number;
  panel?: Panel;
};

export interface PanelOptions {
  name?: string;
  children?: PanelChild[];
  /** Seconds to open and to close. */
  duration?: number;
  durationIn?: number;
  durationOut?: number;
  /** During which share of the opening the menu makes room. */
  heightAnimationShare?: number;
}

/** How far each child's coming runs on into that of the next. */
const OVERLAP = 0.1;

/** Lets a child open and close with its panel. */
export const makeShy = <Child extends MenuItem>(child: Child, timeShare = 1): Child & PanelChild =>
  Object.assign(child, { shy: true, timeShare });

/** A part of a menu that opens and closes. Its children stand one after the other, and come one after the other. */
export class Panel {
  readonly name: string;
  readonly children: readonly PanelChild[];
  readonly shyChildren: readonly PanelChild[];
  readonly durationIn: number;
  readonly durationOut: number;
  readonly heightAnimationShare: number;

  constructor(options: PanelOptions) {
    const { name = 'panel', children = [], duration = 0.5, heightAnimationShare = 0.8 } = options;
    this.name = name;
    this.children = children;
    this.shyChildren = children.filter(({ shy }) => shy);
    this.durationIn = options.durationIn ?? duration;
    this.durationOut = options.durationOut ?? duration;
    this.heightAnimationShare = heightAnimationShare;
    for (const child of children) child.panel = this;
    this.udpateHeightAnimationTimeRemaps();
  }

  addTo(menu: MenuBase): void {
    for (const child of this.children) menu.add(child);
  }

  /** Without a callback it is open at once. */
  open(callback?: () => void): void {
    const all = this.waitForAll(callback);
    for (const child of this.shyChildren.toReversed()) child.show(all.another());
  }

  close(callback?: () => void): void {
    const all = this.waitForAll(callback);
    for (const child of this.shyChildren.toReversed()) child.hide(all.another());
  }

  /** Shares the panel's time out among those who come and go. */
  udpateHeightAnimationTimeRemaps(): void {
    const { shyChildren } = this;
    for (const child of shyChildren) child.timeShare ??= 1;
    const { positions, unitSizes } = divisionMakerWeighted(
      1,
      shyChildren.map(({ timeShare = 1 }) => timeShare),
    );
    shyChildren.forEach((child, i) => {
      const start = positions[i]! - unitSizes[i]! / 2;
      const end = start + unitSizes[i]!;
      const { animationValue, heightEaseRemapper } = child;
      animationValue.durationIn = this.durationIn;
      animationValue.durationOut = this.durationOut;
      animationValue.initTimeRemap({
        timeRemapDelay: start,
        timeRemapDuration: Math.min(end + OVERLAP, 1) - start,
      });
      heightEaseRemapper.reinit(0, this.heightAnimationShare);
    });
  }

  private waitForAll(callback?: () => void): MultiCallback {
    const all = new MultiCallback(callback);
    all.reserveMany(this.shyChildren.length);
    return all;
  }
}
