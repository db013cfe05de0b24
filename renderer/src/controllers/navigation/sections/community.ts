/*
 * Builds the sections in which the user looks through community cars and a car's details. Several
 * entries share side bars and grids, and their onEnter hooks set the community filter, the
 * analytics data or the environment, or fetch the chosen car. The filter lives in the user data
 * and outlasts a section, so what one entry sets is still there for the next that leaves it alone.
 */
import { FIRST_ENVIRONMENT } from '../../../environments/names';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { SectionTable } from './index';

export function communitySections(controller: ViewsAndUI): SectionTable {
  const closeAndBack = { closeButton: 'close', backButton: 'back' };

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
      // This entry shows the communityUser grid too but sets no filter, so the one set last stays
      // in place.
      onEnter() {
        controller.analytics.data.customizer.changeType = 'add part';
      },
    },
    communityCarDetailsDeep: {
      sideBar: 'communityCarDetailsDeep',
      backButton: 'communityCarDetails',
      onEnter: () => controller.community.bringChosenCar(),
    },
    communityCarDetailsDeepUI: { sideBar: 'communityCarDetailsDeep', ...closeAndBack },
  };
}
