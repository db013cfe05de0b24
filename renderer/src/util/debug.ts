import { hasUrlParameter } from './url-parameters';

/** How much is drawn for those who build the interface; from 1 on, the rooms that menus and pages give their children. */
export const debug = { ui: Number(hasUrlParameter('debugUi')), hitTest: 0 };
