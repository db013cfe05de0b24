/*
 * Gives the controller its Navigation, then registers each section built from that same
 * controller. Navigation is set before the sections are built, and a name registered twice throws.
 */
import type { ViewsAndUI } from '../ViewsAndUI';
import { Navigation } from './Navigation';
import { sections } from './sections';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    navigation: Navigation;
    /** Section that a login now under way leads on to. */
    onSuccessAfterLoginNav: string | null;
  }
}

export function NavigationDecorator(controller: ViewsAndUI): void {
  controller.navigation = new Navigation(controller);
  controller.onSuccessAfterLoginNav = null;
  for (const [name, entry] of Object.entries(sections(controller)))
    controller.navigation.registerNav(name, entry);
}
