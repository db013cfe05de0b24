import type { Object3D } from 'three';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from './sideBarChildMixin';

interface SideBarFieldOptions extends SideBarChildOptions {
  fontSize: number;
  marginTop: number;
  marginBottom: number;
}

/** A field takes one width by itself, and two in a menu. */
export interface SideBarField extends SideBarChild {
  setWidth(outerWidth: number, innerWidth?: number): void;
}

type Target = Object3D & { container: Object3D; setWidth(width: number): void };

export const fieldHeight = ({ height, fontSize, marginTop, marginBottom }: SideBarFieldOptions): number =>
  height ?? fontSize + marginTop + marginBottom;

/** Lets a widget of one line stand in a menu, in the middle of its room. */
export function sideBarFieldMixin(target: Target, options: SideBarFieldOptions): void {
  const { setWidth, container } = target;
  const child = target as Object3D as Object3D & SideBarField;
  child.setWidth = (outerWidth, innerWidth = outerWidth) => {
    container.position.x = outerWidth / 2;
    setWidth.call(child, innerWidth);
  };
  child.updateLayout = () => {
    container.position.y = child.marginTop + child.subHeight / 2;
  };
  sideBarChildMixin(child, { debugColor: 0xaf00af, ...options, height: fieldHeight(options) });
}
