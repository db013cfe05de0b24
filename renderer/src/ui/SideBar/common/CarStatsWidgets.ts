/*
 * Puts two stat widgets side by side in a menu row and feeds them from the user data. The
 * constructor picks the user's or the opponent's numbers, subscribes the widgets' setters to them
 * and gathers both touch areas in one hit tester. After that setWidth spreads the widgets over the
 * column and updateLayout sets their common height.
 */
import type { Camera } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { InteractiveRegionButtonHitTester } from '../../controllers/hit-testers';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';
import { CarStatWidget } from './CarStatWidget';

export interface CarStatsWidgetsOptions extends SideBarChildOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  /** The sections that the badges and the results lead to. */
  widget1Type?: string;
  widget2Type?: string;
  /** Shows the opponent's in place of the user's. */
  opponentWidget?: boolean;
}

/** Wins and losses on the left, badges on the right. */
export class CarStatsWidgets extends AnimatedObject3D {
  readonly carStatWidget1: CarStatWidget;
  readonly carStatWidget2: CarStatWidget;
  /** Its menu or page switches it on while both are shown. */
  readonly interactiveHitTester: InteractiveRegionButtonHitTester;

  constructor(options: CarStatsWidgetsOptions) {
    super(options);
    const { controller, renderRegion, camera, opponentWidget } = options;
    const look = { controller, textSize: 10, labelY: 25 };
    const badges = new CarStatWidget({ ...look, iconName: 'icon-badge.png', iconScale: 1 });
    const results = new CarStatWidget({ ...look, iconName: 'trophy-wins.png', iconScale: 1.3 });
    // Set after construction, which is early enough because the widget reads it when pressed.
    badges.widgetType = options.widget1Type ?? 'gameBadges';
    results.widgetType = options.widget2Type ?? 'gameWinsLosses';
    // The numbering does not follow the screen: widget 1 holds the badges and stands on the right.
    this.carStatWidget1 = badges;
    this.carStatWidget2 = results;
    this.add(badges, results);

    const { userData } = controller;
    // Chosen once, here; a later change of the option has no effect on a panel that exists.
    if (opponentWidget) {
      userData.listenToOpponentBadges(badges.setText);
      userData.listenToOpponentWins(results.setWins);
      userData.listenToOpponentLosses(results.setLosses);
    } else {
      userData.listenToUserBadges(badges.setText);
      userData.listenToUserWins(results.setWins);
      userData.listenToUserLosses(results.setLosses);
    }
    // Needs the touch areas of both widgets, so it comes after they are built.
    this.interactiveHitTester = new InteractiveRegionButtonHitTester(renderRegion, camera, [
      badges.hitArea,
      results.hitArea,
    ]);
    // The row may grow from 60 to 160 with the room in the menu, unless the options say otherwise.
    sideBarChildMixin(this, withDefaults(options, { heightMin: 60, heightMax: 160 }));
  }

  setWidth(outerWidth: number): void {
    // Thirds of the full width, margins included: 300 gives 200 for the badges and 100 for the
    // results.
    this.carStatWidget1.position.x = (outerWidth * 2) / 3;
    this.carStatWidget2.position.x = outerWidth / 3;
  }

  updateLayout(): void {
    // Near the top of the content, as the labels hang below the icons: a top margin of 5 and a
    // content height of 100 give 20.
    const y = this.marginTop + 0.15 * this.subHeight;
    this.carStatWidget1.position.y = y;
    this.carStatWidget2.position.y = y;
  }
}

export interface CarStatsWidgets extends SideBarChild {}
