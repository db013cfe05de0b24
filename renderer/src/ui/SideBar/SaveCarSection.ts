/*
 * Offers to delete the car that is being named. `reset` decides whether the button can be had; a
 * press shows the waiting sign and asks the controller to delete the car. Success leads out of the
 * section, while failure shows an alert and allows another try.
 */
import { smoothly } from '../../util/smoothly';
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { PageBreak } from './common/PageBreak';
import { SlotButton } from './common/SlotButton';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';
import { rowOptions } from './util/sideBarSlotButtons';

/** Beside the page on which a car gets its name. */
export class SaveCarSection extends MenuBaseTitled {
  private readonly deleteButton: SlotButton;
  /** From the press until the menu is shown again: when the car has gone, another one stands in its place. */
  private isDeleting = false;

  constructor(params: MenuParams) {
    super({ ...params, title: 'GIVE YOUR' });
    const { controller, margin } = params;
    this.add(new InstructionLabelSmall({ text: 'CAR A PROPER NAME' }));
    this.add(new PageBreak({ thickness: 0 }));
    this.deleteButton = this.addButton(
      'deleteCar',
      new SlotButton({ controller, ...rowOptions('DELETE CAR', 5, margin.x) }),
      () => this.deleteCar(),
    );
  }

  /** Only a car from the user's own garage can be deleted. */
  override reset(): void {
    super.reset();
    const { Renderer, dataProvider } = this.controller;
    this.isDeleting = false;
    this.setDeleteState(Boolean(Renderer.currentCar?.id) && !dataProvider.isCurrentCarSomeoneElses());
  }

  setDeleteState(isPossible: boolean): void {
    // Sight and touch are separate: `hidden` governs what is drawn, the hit tester what can be
    // pressed, so both have to change together.
    const { deleteButton, interactiveHitTester } = this;
    deleteButton.hidden = !isPossible;
    if (isPossible) interactiveHitTester.add(deleteButton.hitArea);
    else interactiveHitTester.remove(deleteButton.hitArea);
    // Carries `hidden` over to `visible` now, without waiting for the menu to move.
    this.animationUpdate();
  }

  private deleteCar(): void {
    const { controller } = this;
    // Drops a second press while the first request is still running.
    if (this.isDeleting) return;
    this.isDeleting = true;
    controller.pleaseWait.show(smoothly);
    controller.deleteCurrentCar((isDeleted) => {
      controller.pleaseWait.hide(smoothly);
      if (isDeleted) {
        this.leave();
        return;
      }
      this.isDeleting = false;
      controller.alert('Failed to delete car.');
    });
  }

  private leave(): void {
    const { navigation, environment, dataProvider, Renderer } = this.controller;
    // Read after the deletion, so the list decides where to go: if the hall's last car went, it is
    // empty and the customizer opens; if one of two went, the hall is built again with the other
    // before the section closes.
    const cars = dataProvider.getCarsInGarage();
    const isInHall = environment.getCurrentEnvironmentName() === 'garage';
    if (isInHall && !cars.length) {
      navigation.go('customizer', smoothly);
      return;
    }
    if (isInHall) Renderer.changeToGarage(cars, undefined, undefined, true);
    navigation.go('close', smoothly);
  }
}
