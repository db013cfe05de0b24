import type { CubbyDoor } from '../../contraptions/CubbyDoor';
import { GarageDoorToolTip } from '../../contraptions/GarageDoorToolTip';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Shows the name of the car behind the door that the pointer is on. */
export class DoorNames {
  private readonly tooltip: GarageDoorToolTip;
  private hoveredDoor?: CubbyDoor;

  constructor(private readonly controller: ViewsAndUI) {
    this.tooltip = new GarageDoorToolTip({ controller });
    controller.sceneCarAndEnvironment.add(this.tooltip);
  }

  show(door: CubbyDoor): void {
    const { tooltip, controller } = this;
    if (!door.car || door === this.hoveredDoor) return;
    if (door.car.id === controller.Renderer.getCurrentCar()?.id) return;
    this.hoveredDoor = door;
    const show = () => {
      if (this.hoveredDoor !== door || !door.car) return;
      tooltip.position.copy(door.position);
      tooltip.rotation.copy(door.rotation);
      tooltip.setText(door.car.name);
      tooltip.scaleBackground(door.scale);
      controller._view3dChanged = true;
      tooltip.show(smoothly);
    };
    if (tooltip.animationValue.value > 0) tooltip.hide(show);
    else show();
  }

  hide(): void {
    this.controller._view3dChanged = true;
    this.tooltip.hide(smoothly);
  }

  /** The pointer has left: the same door may show its name again. */
  leave(): void {
    this.hoveredDoor = undefined;
    this.hide();
  }

  /** At once, for the hall itself goes. */
  clear(): void {
    this.hoveredDoor = undefined;
    this.tooltip.hide();
  }

  changed(): boolean {
    return this.tooltip.changed();
  }
}
