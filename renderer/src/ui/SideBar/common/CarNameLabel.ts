import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

export const CAR_NAME_SIZE = 32;
/** Where the name would take more lines than these, so that small phones have room for what stands below it. */
const LONG = { lines: 2, size: 23 };

export function fitCarName({ title }: Title): void {
  title.setSize(CAR_NAME_SIZE);
  if (title.layout.linesTotal > LONG.lines) title.setSize(LONG.size);
}

/** A car's name, as if written by hand. */
export class CarNameLabel extends Title {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'CAR NAME', weight: 'VellisScript', fontSize: CAR_NAME_SIZE }));
  }

  override get text(): string {
    return super.text;
  }

  override set text(name: string) {
    super.text = name;
    fitCarName(this);
  }

  protected override wrap(width: number): void {
    super.wrap(width);
    fitCarName(this);
  }
}
