// Shows every widget, for developers who build screens; only the development server has this page.
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { rendererTasks } from '@talvino/renderer/renderer-tasks';
import { createKitController } from '@talvino/renderer/ui/kit/createKitController';
import { openKitPage } from '@talvino/renderer/ui/kit/openKitPage';
import { kitPages, pageWithOnly } from '@talvino/renderer/ui/kit/pages/index';
import { fontCache } from '@talvino/renderer/util/font-cache';
import { startTweenClocks } from '@talvino/renderer/util/tween-clocks';

declare global {
  interface Window {
    /** For the browser's console. */
    controller: ViewsAndUI;
  }
}

const parameters = new URLSearchParams(location.search);
const only = parameters.get('only');
const name = parameters.get('page') ?? Object.keys(kitPages)[0]!;
/**
 * A mobile parameter wins over the pointer, and anything but "false" means touch, even an empty
 * value.
 */
const isTouch = parameters.has('mobile')
  ? parameters.get('mobile') !== 'false'
  : matchMedia('(pointer: coarse)').matches;

const menu = document.querySelector('nav')!;
/**
 * The changes are spread last and so override the present page and mode. The only parameter is not
 * carried over, so a link from a single widget leads back to a whole page.
 */
function addLink(text: string, changes: Record<string, string>, isCurrent = false): void {
  const link = document.createElement('a');
  link.textContent = text;
  link.href = `?${new URLSearchParams({ page: name, mobile: String(isTouch), ...changes })}`;
  if (isCurrent) link.ariaCurrent = 'page';
  menu.append(link);
}
for (const page of Object.keys(kitPages)) addLink(page, { page }, page === name);
const screens = document.createElement('a');
screens.textContent = 'screens';
screens.href = 'screens.html';
menu.append(screens);
// The text names the present mode; a click switches to the other one.
addLink(isTouch ? 'for touch' : 'for mouse', { mobile: String(!isTouch) });

startTweenClocks();
const controller = createKitController(isTouch);
window.controller = controller;
// Widgets are opened in this callback, when the assets have come, and after the font cache knows
// where to load from.
rendererTasks({ controller }).assets(() => {
  fontCache.setAssetUrlBase(controller.paths.assets);
  // With only in the address, the page parameter has no say in what is opened.
  const shown = openKitPage(controller, only === null ? kitPages[name]! : pageWithOnly(only));
  const show = () => {
    for (const widget of shown) widget.show(() => {});
  };
  const again = document.createElement('button');
  again.textContent = 'again';
  again.onclick = () => {
    // Showing waits for the callback of hide, so that the two animations of a widget do not run
    // into each other.
    for (const widget of shown) widget.hide(() => widget.show(() => {}));
  };
  menu.append(again);
  show();
});
