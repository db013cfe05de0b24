/*
 * Lays out three texts in a row. COLUMNS gives each label its times in the constructor and its
 * place in arrange, so both rely on the same order.
 */
import { between, ROW_TEXT, RowContent } from '../common/RowContent';

/** Between a long name and the bet. */
const GAP = 0.03;
/** Result, opponent and bet. */
const COLUMNS = [
  { x: -0.45, times: between(0.3, 0.45) },
  { x: -0.2, times: between(0.05, 0.15) },
  { x: 0.25, times: between(0.2, 0.35) },
];

export class Content extends RowContent {
  private readonly divider = this.addDivider();

  constructor() {
    super(COLUMNS.map(({ times }) => ({ ...ROW_TEXT, size: 8, wrap: 0, ...times })));
  }

  protected override arrange(width: number, height: number): void {
    const indent = Math.floor(0.3 * height);
    COLUMNS.forEach(({ x }, i) => {
      this.labels[i]!.position.x = x + indent / width;
    });
    const [, opponent, bet] = this.labels;
    // The bet has to be placed before this, since the opponent's text must end a gap before it.
    this.endBy(bet!.position.x - GAP, opponent!);
    this.divider.position.y = -0.45;
  }
}
