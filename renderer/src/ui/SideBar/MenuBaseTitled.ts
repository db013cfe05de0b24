/*
 * Builds the head that its subclasses share: an optional line, then a title, both added before a
 * subclass adds its own items.
 */
import { PageBreak } from './common/PageBreak';
import { Title } from './common/Title';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

export interface TitledMenuParams extends MenuParams {
  title?: string;
  fontSize?: number;
  weight?: string;
  /** The line above the title. */
  pageBreak?: boolean;
  pageBreakHeight?: number;
  pageBreakScaleWidthFactor?: number;
}

/** A menu that begins with a line and its title. */
export class MenuBaseTitled extends MenuBase {
  readonly title: Title;

  constructor({
    title = 'TITLE',
    fontSize = 14,
    weight = 'semibold',
    pageBreak = true,
    pageBreakHeight = 40,
    pageBreakScaleWidthFactor,
    ...params
  }: TitledMenuParams) {
    super(params);
    if (pageBreak)
      this.add(new PageBreak({ scaleWidthFactor: pageBreakScaleWidthFactor, height: pageBreakHeight }));
    // Made whether or not there is a line above it, so a subclass can name it as the item to
    // insert after, as `Rezezi` does.
    this.title = new Title({ text: title, fontSize, weight });
    this.add(this.title);
  }
}
