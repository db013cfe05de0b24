import { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';

/**
 * The scene settings file. Each key belongs to the module that reads it, which declares its own key here and
 * fills in what the file lacks.
 */
// biome-ignore lint/suspicious/noEmptyInterface: its members are declared by the modules that own them
export interface SceneSettings {}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    data: SceneSettings;
    onDataLoadedSignal: Signal<[data: SceneSettings]>;
    setData(data: SceneSettings): void;
  }
}

/** Hands out the scene settings once they have loaded. */
export function DataDecorator(controller: ViewsAndUI): void {
  controller.data = {};
  controller.onDataLoadedSignal = new Signal();
  controller.setData = (data) => {
    controller.data = data;
    controller.onDataLoadedSignal.dispatch(data);
  };
}
