import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';
import { CarStatWidget } from './CarStatWidget';

export interface CarStatPanelOptions extends SideBarChildOptions {
  controller: ViewsAndUI;
  /** With the badge's icon the panel shows their number, with any other the wins and losses. */
  iconName?: string;
  /** The store's member that tells the number of badges. */
  dataBinding?: 'listenToUserBadges' | 'listenToOpponentBadges';
}

const BADGE = 'icon-badge.png';

/** One of the player's numbers, by itself and not to be pressed. */
export class CarStatPanel extends AnimatedObject3D {
  readonly carStatWidget: CarStatWidget;

  constructor(options: CarStatPanelOptions) {
    super(options);
    const { controller, iconName = BADGE, dataBinding = 'listenToUserBadges' } = options;
    const widget = new CarStatWidget({ controller, iconName, iconScale: 1, textSize: 10, labelY: 25 });
    this.carStatWidget = widget;
    this.add(widget);
    const { userData } = controller;
    if (iconName === BADGE) {
      userData[dataBinding](widget.setText);
    } else {
      userData.listenToUserWins(widget.setWins);
      userData.listenToUserLosses(widget.setLosses);
    }
    sideBarChildMixin(this, withDefaults(options, { height: 70, marginBottom: 15 }));
  }

  setWidth(outerWidth: number): void {
    this.carStatWidget.position.x = outerWidth / 2;
  }

  updateLayout(): void {
    this.carStatWidget.position.y = this.marginTop + 0.15 * this.subHeight;
  }
}

export interface CarStatPanel extends SideBarChild {}
