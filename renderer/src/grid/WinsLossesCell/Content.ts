import { between, RowContent } from '../common/RowContent';

const LABEL = {
  color: 0x000000,
  align: 'left',
  pivot: { x: 0, y: 0.5 },
  size: 8,
  weight: 'light',
  letterSpacing: 2,
} as const;
/** Result, opponent and bet. */
const COLUMNS = [
  { x: -0.45, times: between(0.3, 0.45) },
  { x: -0.2, times: between(0.05, 0.15) },
  { x: 0.25, times: between(0.2, 0.35) },
];

export class Content extends RowContent {
  private readonly divider = this.addDivider();

  constructor() {
    super(COLUMNS.map(({ times }) => ({ ...LABEL, ...times })));
  }

  protected override arrange(width: number, height: number): void {
    const indent = Math.floor(0.3 * height);
    COLUMNS.forEach(({ x }, i) => {
      this.labels[i]!.position.x = x + indent / width;
    });
    this.divider.position.y = -0.45;
  }
}
