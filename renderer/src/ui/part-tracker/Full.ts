/*
 * Lays out a row of markers, one for each spot that `findPartSpots` returns, and names the touched
 * one in a label above. The spots are read once, in the constructor, so later changes on the car
 * do not show in an existing view. The hit tester watches the hit areas, and `animationUpdate`
 * switches it on only while the view is more than half shown.
 */
import { createHotSpotMesh, type HotSpot } from '../../controllers/hot-spots/createHotSpotMesh';
import { eases } from '../controllers/eases';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { createHitArea } from '../meshes/createHitArea';
import { Text } from '../meshes/Text';
import type { TrackerView } from './CustomPartTracker';
import { findPartSpots } from './customized-spots';

const SPACING = 20;
/** The markers begin one after the other within this share of the view's own value. */
const SPREAD = 0.5;

/** A marker for each place of the car, filled where a part is the user's own. */
export class Full extends AnimatedObject3D {
  private readonly categoryLabel = new Text({
    text: 'test',
    size: 12,
    weight: 'bold',
    align: 'center',
    color: 0xffffff,
    pivot: { x: 0.5, y: 1 },
  });
  private readonly interactiveHitTester: InteractiveRegionButtonHitTester2;

  constructor({ controller, renderRegion, maskValue }: TrackerView) {
    super(
      { controller, maskValue },
      {
        animationDurationIn: 0.5,
        animationDurationOut: 0.5,
        easeIn: eases.QUART_OUT,
        easeOut: eases.QUART_IN_OUT,
      },
    );
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(renderRegion, controller.gui2d.camera);
    this.categoryLabel.position.y = -SPACING;
    this.add(this.categoryLabel);
    const spots = findPartSpots(controller);
    spots.forEach(({ name, data, isCustomized }, k) => {
      // With 4 spots the delays are 0, 0.125, 0.25 and 0.375, each with a length of 0.5, so the
      // last marker is done at 0.875. With no spots the loop, and so the division, does not run.
      const marker = createHotSpotMesh({
        data,
        name,
        controller,
        renderRegion,
        active: true,
        plain: isCustomized ? 'filled' : 'hollow',
        options: { timeRemapDelay: (SPREAD * k) / spots.length, timeRemapDuration: SPREAD, opacity: 0.35 },
      });
      this.place(marker, SPACING * k);
    });
    // The update from the base constructor came before the hit tester existed, so its state is set
    // here.
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.interactiveHitTester?.setState(this.animationValue.value > 0.5);
  }

  private place(marker: HotSpot, x: number): void {
    marker.position.set(x, 0, 0);
    marker.scale.setScalar(1);
    // As wide as the spacing, so neighbouring areas meet without overlapping. It is a child of the
    // view, not of the marker, and so needs the marker's x itself.
    const hitArea = createHitArea(marker, SPACING);
    hitArea.position.x = x;
    marker.hitArea = hitArea;
    marker.onOver = () => {
      marker.rollValue.animateIn();
      this.categoryLabel.position.x = x;
      this.categoryLabel.setText(marker.name);
    };
    this.interactiveHitTester.add(hitArea);
    this.add(marker, hitArea);
  }
}
