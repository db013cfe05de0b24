/*
 * Lays a row of preset places over a dark cover and keeps taps from what lies behind. The
 * constructor makes a button for each location, puts them in a bar and registers the cover and the
 * bar's hit areas with one hit tester. The animation then decides when that tester listens, and
 * `onResize` centres everything.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';
import {
  defaultStreetviewLocations,
  type PresetLocation,
} from '../../controllers/street-view/defaultStreetviewLocations';
import type { ButtonOwner } from '../controllers/button-protocol';
import { eases } from '../controllers/eases';
import type { ViewOptions } from '../controllers/GuiManager';
import { OVERLAY_PRIORITY } from '../controllers/hit-testing';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { ButtonBar } from '../meshes/ButtonBar';
import { Cover } from '../meshes/Cover';
import { RollingSpriteIconButton } from '../meshes/RollingSpriteIconButton';

/**
 * The share of the animation beyond which taps count.
 */
const USABLE = 0.5;
const COVER_DEPTH = -10;

/** Leads to its place, as `StreetViewController` tells it when the view is shown. */
class LocationButton extends RollingSpriteIconButton {
  /**
   * `location` stays readable on the button, so whoever handles a press can tell which place is
   * meant.
   */
  constructor(
    { controller }: ViewOptions,
    readonly location: PresetLocation,
    timeRemapDelay: number,
  ) {
    super({
      spriteData: controller.getSpriteData(location.icon),
      labelString: location.name,
      outerHeight: 33.5,
      postScale: controller.mobile ? 1 : 1.7,
      textOffsetY: 10,
      timeRemapDelay,
      timeRemapDuration: 0.5,
      timeRemapEase: eases.EXPO_OUT,
    });
  }
}

/** Places to choose from, over the darkened scene. */
export class StreetViewLocationsOverlay extends AnimatedObject3D {
  readonly buttons: LocationButton[];
  private readonly buttonBar: ButtonBar;
  private readonly cover: Cover;
  private readonly hitTester: InteractiveRegionButtonHitTester2;

  constructor(options: ViewOptions) {
    super(options, { animationDuration: 1 });
    this.cover = new Cover({
      opacity: 0.5,
      material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0x000000, transparent: true }),
      timeRemapDuration: 0.3,
    });
    // Takes the taps beside the buttons, so that nothing behind them hears of it.
    const blocker: ButtonOwner = { hitArea: this.cover };
    // The buttons come in as a wave: the first starts at 0.2, the second at 0.3, the third at 0.4.
    this.buttons = defaultStreetviewLocations.map(
      (location, i) => new LocationButton(options, location, 0.2 + 0.1 * i),
    );
    this.buttonBar = new ButtonBar(this.buttons, { separators: true, spacing: 40, separatorYOffset: 24 });
    // `Object.assign` puts the `button` on the cover itself and returns it, so the mesh that is
    // drawn is also the one that is hit. Its owner has a hit area and nothing to do on a press.
    this.hitTester = new InteractiveRegionButtonHitTester2(
      options.renderRegion,
      options.camera,
      [Object.assign(this.cover, { button: blocker }), ...this.buttonBar.hitAreas],
      OVERLAY_PRIORITY,
    );
    this.add(this.cover, this.buttonBar);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Follows the value in both directions: taps count from just above the middle of the way in,
    // and stop again at the middle of the way out.
    this.hitTester.setState(this.animationValue.value > USABLE);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.cover.position.set(width / 2, height / 2, COVER_DEPTH);
    // The scale is the view's size, so the cover fills it from the centre; its depth keeps it
    // behind the bar.
    this.cover.scale.set(width, height, 1);
    this.buttonBar.position.set(width / 2, height / 2, 0);
    this._changed = true;
  }

  reset(): void {
    this.buttonBar.reset();
  }
}
