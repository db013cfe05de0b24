/*
 * Builds a page of text lines with flexible spaces between them, and starts each line's entrance a
 * little after the one before. The page itself does not slide; the movement comes from the lines.
 * They are kept by index, so that text and colour can be changed later.
 */
import type { Color } from 'three';
import { withDefaults } from '../../controllers/visibility';
import type { TextOptions } from '../../meshes/Text';
import { PageBase, type PageOptions } from '../../rightPageOverlays/PageBase';
import { PageBreak } from './PageBreak';
import { TitleSlideUp } from './TitleSlideUp';

export interface ListWidgetOptions
  extends PageOptions,
    Pick<TextOptions, 'align' | 'pivot' | 'strictHeight'> {
  list?: string[];
  fontSize?: number;
  fontWeight?: string;
  textMarginTop?: number;
  textMarginBottom?: number;
}

/** Of the list's own coming in, from one line to the next. */
const STEP = 0.2;

/** Lines of text, spread over the height, which come in one after the other. */
export class ListWidget extends PageBase {
  readonly listItems: TitleSlideUp[];

  constructor(options: ListWidgetOptions) {
    super(withDefaults(options, { initY: 0, slideAnimation: false, animationDurationIn: 2 }));
    const { list = ['entry1', 'entry2', 'entry3', 'entry4', 'entry5'], fontWeight = 'light' } = options;
    const { align = 'left', pivot = { x: 0, y: 0.65 }, strictHeight = 12 } = options;
    // Starts are 0.2 apart and each entrance lasts 0.3, so neighbours overlap by 0.1: the second
    // line runs from 0.2 to 0.5, the third from 0.4 to 0.7.
    this.listItems = list.map((text, i) => {
      // The space goes before each line but the first, so the list neither begins nor ends with
      // one.
      if (i > 0) this.add(new PageBreak({ thickness: 0 }));
      const item = new TitleSlideUp({
        text,
        fontSize: options.fontSize,
        weight: fontWeight,
        align,
        pivot,
        strictHeight,
        color: 0xffffff,
        marginTop: options.textMarginTop ?? 0,
        marginBottom: options.textMarginBottom ?? 0,
        heightDuration: 0.01,
        timeRemapDelay: STEP * i,
        timeRemapDuration: 0.3,
      });
      this.add(item);
      return item;
    });
  }

  /**
   * An index without a line is ignored.
   */
  updateItem(index: number, text: string): void {
    this.listItems[index]?.changeText(text);
  }

  setColor(index: number, color: Color | number): void {
    const item = this.listItems[index];
    if (!item) return;
    item.title.color = color;
    // The colour is written straight to the title inside the item, so the page itself has to note
    // the change.
    this._changed = true;
  }
}
