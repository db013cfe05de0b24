import type { Object3D } from 'three';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { MenuBase } from '../SideBar/MenuBase';
import type { MenuItem, MenuParams } from '../SideBar/types';
import type { KitTools } from './KitPage';

/** As wide as the bar of a phone, and as high as a page of the kit can show it. */
const WIDTH = 222;
const HEIGHT = 320;

/** Shows a menu of the side bar on a page of the kit. */
export const menuExample =
  (Menu: new (params: MenuParams) => MenuBase, height = HEIGHT) =>
  (tools: KitTools): Object3D => {
    const menu = new Menu({ ...tools, margin: { x: 18, y: 18 } });
    menu.reset();
    menu.onResize(WIDTH, height);
    menu.position.set(-WIDTH / 2, -height / 2, 0);
    return new AnimatedObject3D().add(menu);
  };

/** Shows what stands in menus, one below the other. */
export const columnExample = (makeItems: (params: MenuParams) => MenuItem[], height?: number) =>
  menuExample(
    class extends MenuBase {
      constructor(params: MenuParams) {
        super({ ...params, initY: 0 });
        for (const item of makeItems(params)) this.add(item);
      }
    },
    height,
  );
