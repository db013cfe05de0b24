/*
 * Adds a price and a bar to the upper right corner of the named picture. The bar is filled by
 * setData and the price by setLabels, while setSize turns distances in pixels into shares of the
 * cell, whose edges lie at -0.5 and 0.5. Both setSize and setLabels end by moving the shade behind
 * the price, since its place depends on the size of the cell and on that of the text.
 */
import type { GamePart } from '../../controllers/data-provider/game';
import { colors } from '../../ui/colors';
import { ProgressIndicator } from '../../ui/meshes/ProgressIndicator';
import type { Text } from '../../ui/meshes/Text';
import { prettyNumberString } from '../../util/text-case';
import { LABEL_DEPTH } from '../common/BasicContent';
import { MARGIN, Content as NamedContent } from '../GamePartCellLarge/Content';
import type { CellData, CellLabels, CellRecord } from '../types';

const BAR = { length: 35, thickness: 2 };

/** Beside the name, in the upper right corner: the price, and how much the part is worth. */
export class Content extends NamedContent {
  private readonly price: Text;
  private readonly bar: ProgressIndicator;

  constructor(cell: CellRecord) {
    super(cell);
    this.price = this.addCornerLabel({ align: 'right', pivot: { x: 1, y: 0 } });
    this.bar = new ProgressIndicator({
      ...BAR,
      color: colors.lightGreen,
      dotStartRadius: 0,
      dotMiddleRadius: 2.5,
      invert: true,
      renderRegion: cell.region,
    });
    this.bar.position.z = LABEL_DEPTH;
    this.bar.show();
    this.add(this.bar);
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    this.price.position.x = 0.5 - MARGIN / width;
    this.price.position.y = 0.5 - MARGIN / height;
    this.bar.scale.set(BAR.length / width, BAR.thickness / height, 1);
    this.bar.position.x = 0.5 - (MARGIN + BAR.length) / width;
    this.bar.position.y = 0.5 - (2 * MARGIN) / height;
    this.shadePrice();
  }

  setData({ data }: CellData): void {
    if (!data) return;
    const { attributes, category } = data as GamePart;
    const total = Object.values(attributes).reduce((sum, value) => sum + value, 0);
    const most = this.controller.dataProvider.getGamePartCategoryAggregatedAttributesMax(category);
    // A category whose maximum is zero or absent gives an empty bar instead of a division by zero.
    // A total of 30 against a maximum of 120 fills a quarter.
    this.bar.setProgress(most ? total / most : 0);
    // Its end is a dot, which has no place on an empty bar.
    this.bar.progressQuad.visible = total > 0;
  }

  override setLabels([name = '', price = '']: CellLabels = []): void {
    // An empty price is passed on as it is, so that no number appears for it.
    super.setLabels([name, price && prettyNumberString(String(price))]);
    this.shadePrice();
  }

  private shadePrice(): void {
    const { price, width, height } = this;
    // The shade goes to the middle of the text: a price 60 wide in a cell of 400 has it at 0.5 -
    // (20 + 30) / 400 = 0.375.
    this.shadeBehind(
      price,
      0.5 - (MARGIN + price.actualWidth / 2) / width,
      0.5 - (MARGIN + price.height / 2) / height,
    );
  }
}
