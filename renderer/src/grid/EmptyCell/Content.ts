import { colors } from '../../ui/colors';
import { RowContent } from '../common/RowContent';

/** One message, and a short line below it. */
export class Content extends RowContent {
  constructor() {
    super([{ color: colors.darkGray, size: 15, weight: 'semibold' }]);
    const divider = this.addDivider({ width: 0.1, height: 0.005, color: colors.dividerLineGray });
    divider.position.y = -0.06;
  }
}
