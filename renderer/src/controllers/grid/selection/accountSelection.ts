/*
 * Answers choices in the lists of cars, community, dashboard and login. A handler first drops a
 * cell that lacks what it needs, then opens a section or leaves the lists. Where the user's car
 * would be replaced, `mayChangeCar` is asked first and a refusal ends the matter.
 */
import type { CarRecord } from '../../../car-types';
import type { CellData, CellRecord, DealerCell } from '../../../grid/types';
import { smoothly } from '../../../util/smoothly';
import type { AppNotification } from '../../account/UserData';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { createSteps, temporary } from './steps';

/** The user's cars and messages, other people's cars, and the ways into the app's parts. */
export function accountSelection(controller: ViewsAndUI) {
  const { go, preview, leaveLists } = createSteps(controller);

  return {
    ...temporary({
      onSelectCellCar({ data: car }: CellRecord<CarRecord>): void {
        // The order matters: for a cell without a car, `mayChangeCar` is not called at all.
        if (!car || !controller.mayChangeCar()) return;
        // One step waits for the other: the lists are left, then the car is changed, then the
        // customiser opens.
        leaveLists(() => controller.Renderer.changeCar(car, true, () => go('customizer')));
      },

      onSelectCellCommunityCar(cell: CellRecord<CarRecord>): void {
        const { data: car } = cell;
        // Where nothing was found stands a cell that says so.
        if (!car) return;
        const { dataProvider, navigation, analytics } = controller;
        preview(cell);
        // Set before the section opens, so that the details are those of the chosen car.
        dataProvider.setCommunityCarDetailsData(car);
        // From one car one gets to its owner's others.
        go(
          navigation.hasInHistory('communityCarDetails') ? 'communityCarDetailsUser' : 'communityCarDetails',
        );
        analytics.data.community.customizable = Boolean(car.copyable);
      },

      onSelectCellDashboard(cell: CellRecord): void {
        // `mayChangeCar` is taken off the controller and called alone, so it must not depend on
        // `this`.
        const { Renderer, dataProvider, mayChangeCar } = controller;
        // There, the first car of the garage takes the place of one that was never saved.
        const isKept = () => Boolean(Renderer.currentCar?.id) || !dataProvider.getCarsInGarage().length;
        // An unsaved car with three cars in the garage is not kept, so the question is put. With
        // an empty garage nothing would replace it, and the way is open.
        const ways: Record<string, () => void> = {
          customizer() {
            if (mayChangeCar('Customize new car')) go('empty', () => go('carSelect'));
          },
          garage() {
            if (isKept() || mayChangeCar('Garage')) go('garage');
          },
          race() {
            if (isKept() || mayChangeCar('Race')) go('gameSplash');
          },
          community: () => go('community'),
        };
        preview(cell);
        // A cell whose name has no entry is still previewed but leads nowhere.
        ways[cell.name]?.();
      },

      onSelectCellLoginOptions({ name }: CellRecord): void {
        if (name === 'email') go('loginEmail');
      },
      onSelectCellTest({ name }: CellRecord): void {
        const { grid, dataProvider, Renderer } = controller;
        const ways: Record<string, () => void> = {
          customize: () => go('customizerGrid'),
          extras: () => grid.showExtras(smoothly),
          environments: () => grid.showEnvironments(smoothly),
          car3D: () => leaveLists(smoothly),
          garage3D: () => leaveLists(() => Renderer.changeToGarage(dataProvider.getCarsInGarage())),
        };
        ways[name]?.();
      },
      onSelectCellNotifications(_cell: CellRecord<AppNotification>): void {},
      onSelectCellDealerships(_cell: CellRecord<CellData<DealerCell>>): void {},
    }),

    // Must exist although it does nothing, since lists name it as their handler and the grid calls
    // it by that name.
    onSelectCellBlank(_cell: CellRecord): void {},
  };
}
