import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

export const CAR_NAME_SIZE = 32;
/** Long names get the first of them that fits, so that small phones have room for what stands below. */
const SIZES = [CAR_NAME_SIZE, 23, 16];
const MOST_LINES = 2;

export function fitCarName({ title }: Title, mostLines = MOST_LINES): void {
  for (const size of SIZES) {
    title.setSize(size);
    if (title.layout.linesTotal <= mostLines) return;
  }
}

/** A car's name, as if written by hand. */
export class CarNameLabel extends Title {
  private readonly mostLines?: number;

  constructor(options: MenuTitleOptions & { mostLines?: number } = {}) {
    super(withDefaults(options, { text: 'CAR NAME', weight: 'VellisScript', fontSize: CAR_NAME_SIZE }));
    this.mostLines = options.mostLines;
  }

  override get text(): string {
    return super.text;
  }

  override set text(name: string) {
    super.text = name;
    fitCarName(this, this.mostLines);
  }

  protected override wrap(width: number): void {
    super.wrap(width);
    fitCarName(this, this.mostLines);
  }
}
