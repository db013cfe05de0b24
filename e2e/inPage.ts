// Functions that run in the app's page: they can use nothing from outside themselves.

/** Whether the app can be used: in any section, or in the named one. */
export function standsOpen(section?: string): boolean {
  const controller = globalThis.Renderer?.controller;
  // Asking `preloaderVisible` would change what the app itself hears next.
  if (!controller || controller.navigation.isAnimating || controller.preloading) return false;
  if (controller.preloader.visible) return false;
  const current = controller.navigation.getCurrentSectionName();
  return section ? current === section : current !== undefined;
}

/** Before the page loads: tutorials count as seen. */
export function skipTutorials(): void {
  const { getItem } = Storage.prototype;
  Storage.prototype.getItem = function (key) {
    return key.startsWith('visitedTutorial-') ? 'true' : getItem.call(this, key);
  };
}

/** Before the page loads: lets `drawCalls` count. */
export function countDrawCalls(): void {
  globalThis.drawCalls = 0;
  const { prototype } = WebGL2RenderingContext;
  for (const name of [
    'drawArrays',
    'drawElements',
    'drawArraysInstanced',
    'drawElementsInstanced',
  ] as const) {
    const draw = prototype[name] as (...values: unknown[]) => void;
    Object.assign(prototype, {
      [name](...values: unknown[]) {
        globalThis.drawCalls++;
        draw.apply(this, values);
      },
    });
  }
}
