/*
 * Fits a location button, with its icon, title and hit area, into a side bar column. The icon's
 * room is taken from the title's width, while the hit area covers the full inner width.
 */
import { withDefaults } from '../../controllers/visibility';
import { LocationButton as LocationButtonMesh, type LocationButtonOptions } from '../meshes/LocationButton';
import { type SideBarTitle, type SideBarTitleOptions, sideBarTitleMixin } from '../util/sideBarTitleMixin';

export class LocationButton extends LocationButtonMesh {
  constructor(options: LocationButtonOptions & SideBarTitleOptions) {
    super(options);
    sideBarTitleMixin(
      this,
      withDefaults(options, { align: 'left', fontSize: 12, marginTop: 15, marginBottom: 15 }),
    );
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    const { locationIcon, hitArea, paddingX } = this;
    this.homeX += paddingX;
    super.setWidth(innerWidth - paddingX);
    // The icon stands left of the title's home position, within the padding: with a padding of 20
    // and a home position of 40 it is at 26.
    locationIcon.position.x = this.homeX - 0.7 * paddingX;
    hitArea.position.x = outerWidth / 2;
    hitArea.scale.x = innerWidth;
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    for (const part of [this.title, this.hitArea, this.locationIcon]) part.position.y = y;
  }
}

export interface LocationButton extends SideBarTitle {}
