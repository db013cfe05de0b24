import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

const SIZE = 32;
/** Where the name would take more lines than these, so that small phones have room for what stands below it. */
const LONG = { lines: 2, size: 23 };

/** A car's name, as if written by hand. */
export class CarNameLabel extends Title {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'CAR NAME', weight: 'VellisScript', fontSize: SIZE }));
  }

  override get text(): string {
    return super.text;
  }

  override set text(name: string) {
    super.text = name;
    this.fit();
  }

  protected override wrap(width: number): void {
    super.wrap(width);
    this.fit();
  }

  private fit(): void {
    this.title.setSize(SIZE);
    if (this.title.layout.linesTotal > LONG.lines) this.title.setSize(LONG.size);
  }
}
