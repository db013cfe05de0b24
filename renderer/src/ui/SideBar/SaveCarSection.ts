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

  constructor(params: MenuParams) {
    super({ ...params, title: 'GIVE YOUR' });
    const { controller, margin } = params;
    this.add(new InstructionLabelSmall({ text: 'CAR A PROPER NAME' }));
    this.add(new PageBreak({ thickness: 0 }));
    this.deleteButton = this.addButton(
      'deleteCar',
      new SlotButton({ controller, ...rowOptions('DELETE CAR', 5, margin.x) }),
      () => controller.deleteCurrentCar((isDeleted) => this.leave(isDeleted)),
    );
    this.setDeleteState(false);
  }

  /** Only a car from the user's own garage can be deleted. */
  setDeleteState(isPossible: boolean): void {
    const { deleteButton, interactiveHitTester } = this;
    deleteButton.hidden = !isPossible;
    if (isPossible) interactiveHitTester.add(deleteButton.hitArea);
    else interactiveHitTester.remove(deleteButton.hitArea);
    this.animationUpdate();
  }

  private leave(isDeleted: boolean): void {
    const { alert, navigation, environment, dataProvider, Renderer } = this.controller;
    if (!isDeleted) {
      alert('Failed to delete car.');
      return;
    }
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
