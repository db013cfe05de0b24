import { divisionMakerWeighted } from '../../../util/division';
import { MultiCallback } from '../../../util/MultiCallback';
import type { MenuBase } from '../MenuBase';
import type { MenuItem } from '../types';
import type { Heading } from './Heading';

export interface PanelOptions {
  name?: string;
  /** Seconds to open and to close. */
  duration?: number;
  durationIn?: number;
  durationOut?: number;
  /** During which share of the opening the menu makes room. */
  heightAnimationShare?: number;
  startClosed?: boolean;
}

export type PanelChild = MenuItem & {
  /** How much of the panel's time its coming takes, against 1 of the others. */
  timeShare?: number;
};

/** How far each child's coming runs on into that of the next. */
const OVERLAP = 0.1;

/**
 * A part of a menu that opens and closes below its heading. Its children stand in the menu one after the other,
 * and come one after the other.
 */
export class Panel {
  readonly name: string;
  /** In the order in which they stand in the menu. */
  readonly children: readonly PanelChild[];
  readonly durationIn: number;
  readonly durationOut: number;
  readonly heightAnimationShare: number;

  constructor(
    readonly heading: Heading,
    /** All but the heading: they are seen while the panel is open. */
    readonly shyChildren: readonly PanelChild[],
    options: PanelOptions = {},
  ) {
    const { name = 'panel', duration = 0.5, heightAnimationShare = 0.8, startClosed = false } = options;
    this.name = name;
    this.children = [heading, ...shyChildren];
    this.durationIn = options.durationIn ?? duration;
    this.durationOut = options.durationOut ?? duration;
    this.heightAnimationShare = heightAnimationShare;
    heading.highlightValue.setValue(startClosed ? 0 : 1);
    this.divideTime();
  }

  addTo(menu: MenuBase): void {
    for (const child of this.children) menu.add(child);
  }

  /** Without a callback it is open at once. */
  open(callback?: () => void): void {
    this.changeState(true, callback);
  }

  close(callback?: () => void): void {
    this.changeState(false, callback);
  }

  private changeState(isOpen: boolean, callback?: () => void): void {
    const all = new MultiCallback(callback);
    all.reserveMany(this.shyChildren.length);
    this.heading.setHighlight(isOpen);
    for (const child of this.shyChildren.toReversed()) {
      if (isOpen) child.show(all.another());
      else child.hide(all.another());
    }
  }

  private divideTime(): void {
    const weights = this.shyChildren.map(({ timeShare = 1 }) => timeShare);
    const { positions, unitSizes } = divisionMakerWeighted(1, weights);
    this.shyChildren.forEach((child, i) => {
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
}

/** Lets each heading close the other panel and then open its own, so that one of the two is open. */
export function openInTurn(first: Panel, second: Panel): void {
  let wanted: Panel;
  const switchTo = (panel: Panel, other: Panel) => {
    panel.heading.onSelect = () => {
      wanted = panel;
      other.close(() => {
        // By now the user may have chosen the other one again.
        if (wanted === panel) panel.open(() => {});
      });
    };
  };
  switchTo(first, second);
  switchTo(second, first);
}
