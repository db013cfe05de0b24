import { colors } from '../../ui/colors';
import { RowContent } from '../common/RowContent';

/** One message, and a short line below it. */
export class Content extends RowContent {
  private readonly divider = this.addDivider({ width: 0.1, height: 0.005, color: colors.dividerLineGray });

  constructor() {
    super([{ color: colors.darkGray, size: 15, weight: 'semibold' }]);
  }

  protected arrange(width: number, height: number): void {
    this.labels[0]!.position.x = -0.3 + Math.floor(0.3 * height) / width;
    this.divider.position.y = -0.06;
  }
}
