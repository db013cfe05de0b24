// Shows every menu, page and view by itself, without the way that leads there; only the development server has this page.
import { host } from '@talvino/host/host';
import { entry } from '@talvino/mobile/entry';
import { type ScreenLayer, screens, showScreenAlone } from '@talvino/renderer/ui/kit/showScreenAlone';
import { time } from '@talvino/time';

const WAIT = 200;
const parameters = new URLSearchParams(location.search);
/**
 * The cast checks nothing; the test at the end of the file does, before open uses the value.
 */
const layer = parameters.get('layer') as ScreenLayer | null;

/**
 * Each link leads back to this page with a layer and a name, which makes it open that screen.
 */
function list(): void {
  for (const [key, names] of Object.entries(screens)) {
    const section = document.createElement('section');
    const title = document.createElement('h2');
    title.textContent = key;
    section.append(title);
    for (const name of names) {
      const link = document.createElement('a');
      link.textContent = name;
      link.href = `?${new URLSearchParams({ layer: key, name })}`;
      section.append(link);
    }
    document.body.append(section);
  }
}

function open(): void {
  const renderer = entry('customizer');
  window.Renderer = renderer;
  // The controller is not there at once, so it is looked up anew in each round. The screen is
  // shown when preloading and navigation are over and the customizer's own section has been
  // reached; the timer goes first, so this happens once.
  const timer = time.setInterval(() => {
    const { controller } = renderer;
    if (!controller || controller.preloading || controller.navigation.isAnimating) return;
    if (controller.navigation.getCurrentSectionName() !== 'customizerUI') return;
    time.clearInterval(timer);
    showScreenAlone(controller, layer!, parameters.get('name')!);
  }, WAIT);
}

if (layer && layer in screens) host.whenReady(open);
else list();
