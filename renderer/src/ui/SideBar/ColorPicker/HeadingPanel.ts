import { smoothly } from '../../../util/smoothly';
import type { Heading } from '../common/Heading';
import { Panel, type PanelOptions } from './Panel';
import { SlidersHeading, type SlidersHeadingOptions } from './SlidersHeading';
import { SwatchesHeading } from './SwatchesHeading';

export interface HeadingPanelOptions extends PanelOptions, Omit<SlidersHeadingOptions, 'startClosed'> {
  /** All but the heading. */
  startClosed?: boolean;
}

/** A panel below its heading, which shines while the panel is open. */
abstract class HeadingPanel extends Panel {
  constructor(
    readonly heading: Heading,
    { children = [], startClosed = false, ...options }: Omit<HeadingPanelOptions, 'icon'>,
  ) {
    super({ ...options, children: [heading, ...children] });
    heading.highlightValue.setValue(startClosed ? 0 : 1);
  }

  override open(callback?: () => void): void {
    this.heading.setHighlight(true);
    super.open(callback);
  }

  override close(callback?: () => void): void {
    this.heading.setHighlight(false);
    super.close(callback);
  }
}

export class SlidersHeadingPanel extends HeadingPanel {
  constructor(options: HeadingPanelOptions) {
    super(new SlidersHeading({ ...options, startClosed: false }), options);
  }
}

export class SwatchesHeadingPanel extends HeadingPanel {
  constructor(options: Omit<HeadingPanelOptions, 'icon'>) {
    super(new SwatchesHeading({ ...options, startClosed: false }), options);
  }
}

/** Lets each heading close the other panel and then open its own, so that one of the two is open. */
export function openInTurn(first: HeadingPanel, second: HeadingPanel): void {
  let wanted: HeadingPanel;
  const switchTo = (panel: HeadingPanel, other: HeadingPanel) => {
    panel.heading.onSelect = () => {
      wanted = panel;
      other.close(() => {
        // By now the user may have chosen the other one again.
        if (wanted === panel) panel.open(smoothly);
      });
    };
  };
  switchTo(first, second);
  switchTo(second, first);
}
