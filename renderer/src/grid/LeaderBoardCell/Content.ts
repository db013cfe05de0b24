/*
 * Lays out one row of a ranking: a round picture, then rank and name, and below them two columns
 * of figures under their headings. The labels are made from TEXTS, filled by setLabels and placed
 * by arrange, all by the same index, so the order of the one must be kept in the others. The rule
 * between the columns has no fixed place: it follows from the widest text in the left one.
 */
import { colors } from '../../ui/colors';
import { Dot2 } from '../../ui/meshes/Dot2';
import { prettyNumberString } from '../../util/text-case';
import { PictureRowContent } from '../common/PictureRowContent';
import { between, ROW_TEXT, TEXT_END } from '../common/RowContent';
import type { CellLabels, CellRecord } from '../types';

/** Where the columns begin, to the left of the picture's width. */
const LEFT = -0.39;
const RIGHT = -0.1;
/** Rank, name, points, credits and results, then the headings of the last three. */
const TEXTS = [
  { x: LEFT, y: 0.275, look: { weight: 'semibold', ...between(0, 0.1) } },
  { x: LEFT, y: 0.275, look: { weight: 'semibold', wrap: 0 } },
  { x: LEFT, y: -0.075, look: between(0.2, 0.35) },
  { x: LEFT, y: -0.275, look: between(0.25, 0.4) },
  { x: RIGHT, y: -0.075, look: between(0.4, 0.55) },
  { x: LEFT, y: 0.025, look: between(0.15, 0.3) },
  { x: LEFT, y: -0.175, look: between(0.2, 0.35) },
  { x: RIGHT, y: 0.025, look: between(0.35, 0.5) },
];
const HEADINGS = ['POINTS', 'CREDITS', 'W / L'];
/** Of one character of the rank. */
const RANK_WIDTH = 6;
/** Of the line between the columns; a thinner one may fall between two pixels. */
const RULE_WIDTH = 0.5;

/** Nothing is not worth a number. */
const amount = (value: CellLabels[number] = '') => (value ? prettyNumberString(String(value)) : '');

export class Content extends PictureRowContent {
  private readonly backing: Dot2;
  private readonly columnRule = this.addDivider({
    height: 0.3,
    color: colors.darkGray,
    animationMode: 'scaleY',
    ...between(0.3, 0.4),
  });

  constructor(cell: CellRecord) {
    super(
      cell,
      TEXTS.map(({ look }) => ({ ...ROW_TEXT, size: 8, wrap: 0.35, ...look })),
    );
    this.addDivider({ color: 0x000000, opacity: 0.1 }).position.y = 0.5;
    this.columnRule.position.y = -0.1;
    this.backing = new Dot2({ color: colors.grayLight, renderRegion: cell.region, ...between(0, 0.5) });
    this.backing.position.z = 0.1;
    this.add(this.backing);
  }

  override setLabels([rank = '', name = '', points, credits, results = '']: CellLabels = []): void {
    // The headings are labels too and take the last three places of TEXTS.
    super.setLabels([rank, name, amount(points), amount(credits), results, ...HEADINGS]);
  }

  protected override arrange(width: number, height: number): void {
    const { labels, columnRule, backing, disc } = this;
    const size = Math.floor(0.55 * height);
    TEXTS.forEach(({ x, y }, i) => {
      labels[i]!.position.x = x + size / width;
      labels[i]!.position.y = y;
    });
    const [rank, name, ...others] = labels;
    // Rank and name begin at the same x, so the name makes room by the length of the rank: 12
    // pixels for "42".
    name!.position.x += (RANK_WIDTH * rank!.getText().length) / width;
    this.endBy(TEXT_END, name!);
    // Rank and name are left out, hence i + 2. Points, credits and their two headings remain, as
    // results stand in the right column.
    const widest = Math.max(...others.filter((_, i) => TEXTS[i + 2]!.x === LEFT).map((label) => label.width));
    const end = LEFT + (size + widest) / width;
    // A tenth of the way from the left column's end to the right one's start. In a row of 500 by
    // 100, size is 55; if the widest text is 55, the columns end and start at -0.17 and 0.01, and
    // the rule stands at -0.152.
    columnRule.position.x = end + 0.1 * (RIGHT + size / width - end);
    columnRule.setWidth(RULE_WIDTH / width);
    const radius = Math.floor(0.5 * size);
    this.placeDisc(disc, radius, -0.5, width);
    // One pixel smaller than the picture, so that it does not show around the edge.
    this.placeDisc(backing, radius - 1, -0.5, width);
  }
}
