/*
 * Gives the controller its navigation and registers each entry of `sections` there under its key.
 */
import { Navigation } from './navigation/Navigation';
import { sections } from './navigation/sections';
import type { ViewsAndUI } from './ViewsAndUI';

declare module './ViewsAndUI' {
  interface ViewsAndUI {
    navigation: Navigation;
    /** Section that a login now under way leads on to. */
    onSuccessAfterLoginNav: string | null;
  }
}

export function NavigationDecorator(controller: ViewsAndUI): void {
  // Comes first, since the loop below registers on this object.
  controller.navigation = new Navigation(controller);
  controller.onSuccessAfterLoginNav = null;
  for (const [name, entry] of Object.entries(sections(controller)))
    controller.navigation.registerNav(name, entry);
}
