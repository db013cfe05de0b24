import type { Object3D } from 'three';
import { type GuiClasses, GuiManager } from '../controllers/GuiManager';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { SlotButton } from '../meshes/SlotButton';
import type { KitTools } from './KitPage';

/** As large as a page of the kit can show it on a phone. */
const WIDTH = 640;
const HEIGHT = 320;
/** Beside narrow views there is room for the button. */
const BUTTON_ROOM = 150;

interface ExampleOptions {
  width?: number;
  /** Menus and pages are made with one. */
  margin?: { x: number; y: number };
  /** What the layer tells its views of their place. */
  box?: (width: number, height: number) => number[];
}

/** Shows a layer's views on a page of the kit, one at a time; the button that names it leads to the next. */
export const viewsExample =
  (
    guiClasses: GuiClasses,
    { width = WIDTH, margin, box = (...size) => [0, 0, ...size] }: ExampleOptions = {},
  ) =>
  (tools: KitTools): Object3D => {
    const holder = new AnimatedObject3D();
    const manager = new GuiManager(holder, guiClasses, [{ ...tools, margin }]);
    manager.onResize(...box(width, HEIGHT));
    const next = new SlotButton({
      controller: tools.controller,
      text: 'next view',
      paddingX: 40,
      paddingY: 8,
    });
    next.position.set(WIDTH - width < BUTTON_ROOM ? width / 2 : (WIDTH + width) / 2, 20, 20);
    next.onSelect = () => manager.showNextGui(() => next.setText(manager.currentGuiName ?? ''));
    holder.position.set(-WIDTH / 2, -HEIGHT / 2, 0);
    manager.showNextGui();
    return new AnimatedObject3D().add(holder.add(next));
  };
