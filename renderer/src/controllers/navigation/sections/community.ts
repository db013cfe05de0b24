import { FIRST_ENVIRONMENT } from '../../../environments/names';
import { smoothly } from '../../../util/smoothly';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { SectionTable } from './index';

export function communitySections(controller: ViewsAndUI): SectionTable {
  const closeAndBack = { closeButton: 'close', backButton: 'back' };

  const loadChosenCar = () => {
    const { dataProvider, pleaseWait, navigation, Renderer } = controller;
    pleaseWait.show(() => {
      dataProvider.loadCarById(controller.userData.data.communityCarDetailsCarId, (error, car) => {
        pleaseWait.hide(smoothly);
        // News can lead the user away meanwhile.
        if (navigation.getCurrentSectionName() !== 'communityCarDetailsDeep') return;
        if (error || !car) {
          controller.alert(error ?? 'Failed to load car data.');
          navigation.go('back', smoothly);
          return;
        }
        Renderer.changeEnvironment(car.environment.slug, true, () => {
          // Another car may have the same parts, and differ in its paint alone.
          const isSameCar = car.id === Renderer.currentCar?.id;
          if (isSameCar && Renderer.isLoadedCar(car)) return;
          if (!isSameCar) controller.community.makeRoomFor(car);
          Renderer.changeCar(car, true);
        });
      });
    });
  };

  return {
    community: {
      sideBar: 'community',
      grid: 'community',
      ...closeAndBack,
      onEnter() {
        controller.Renderer.changeEnvironment(FIRST_ENVIRONMENT, true);
        controller.userData.changeCommunityFilter('');
        controller.analytics.data.community.section = 'customizable cars';
      },
      onExit: () => controller.sideBar.getCommunity().searchField.resetSearchSignal.dispatch(),
    },
    communityCarDetails: {
      sideBar: 'community',
      grid: 'community',
      rightPageOverlay: 'communityCarDetails',
      ...closeAndBack,
      onEnter: () => controller.userData.changeCommunityFilter(''),
    },
    communityUser: {
      sideBar: 'communityUser',
      grid: 'communityUser',
      ...closeAndBack,
      onEnter() {
        const { userData } = controller;
        controller.analytics.data.community.section = 'all cars';
        userData.changeCommunityFilter(userData.data.communityCarDetailsUserId);
      },
    },
    communityCarDetailsUser: {
      sideBar: 'communityCarDetailsDeep',
      grid: 'communityUser',
      rightPageOverlay: 'communityCarDetailsNoUser',
      ...closeAndBack,
      onEnter() {
        controller.analytics.data.customizer.changeType = 'add part';
      },
    },
    communityCarDetailsDeep: {
      sideBar: 'communityCarDetailsDeep',
      backButton: 'communityCarDetails',
      onEnter: loadChosenCar,
    },
    communityCarDetailsDeepUI: { sideBar: 'communityCarDetailsDeep', ...closeAndBack },
  };
}
