/*
 * Lays out a title, its hit area and a widget at the right as one side-bar row. setWidth places
 * them across the column and updateLayout puts all three on the row's middle line.
 */
import { withDefaults } from '../../controllers/visibility';
import {
  TopLocationsButton as TopLocationsButtonMesh,
  type TopLocationsButtonOptions,
} from '../meshes/TopLocationsButton';
import { type SideBarTitle, type SideBarTitleOptions, sideBarTitleMixin } from '../util/sideBarTitleMixin';

/**
 * Added on both sides, so the hit area is ten wider than the inner width.
 */
const HIT_MARGIN = 5;
/** From the column's right edge to the middle of the dots. */
const WIDGET_INSET = 10;

export class TopLocationsButton extends TopLocationsButtonMesh {
  constructor(given: TopLocationsButtonOptions & SideBarTitleOptions) {
    const options = withDefaults(given, {
      text: 'INSTRUCTIONS',
      weight: 'regular',
      fontSize: 9,
      align: 'left',
      height: 22,
    });
    super(options);
    sideBarTitleMixin(this, options);
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    super.setWidth(innerWidth);
    this.hitArea.position.x = outerWidth / 2;
    this.hitArea.scale.x = innerWidth + 2 * HIT_MARGIN;
    // (outerWidth + innerWidth) / 2 is the inner column's right edge. For 300 and 260 that is 280,
    // so the widget stands at 270, while the hit area is 270 wide around 150.
    this.widget.position.x = (outerWidth + innerWidth) / 2 - WIDGET_INSET;
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    for (const part of [this.title, this.hitArea, this.widget]) part.position.y = y;
  }
}

export interface TopLocationsButton extends SideBarTitle {}
