import type { SideBarChildOptions } from '../types';

/** For spacers: without a height they take whatever is left. */
export const flexibleHeight = (options: SideBarChildOptions): SideBarChildOptions => ({
  ...options,
  heightMin: options.heightMin ?? options.height ?? 1,
  heightMax: options.heightMax ?? options.height ?? 2000,
  marginTop: options.marginTop ?? 1,
  marginBottom: options.marginBottom ?? 1,
  debugColor: 0x7f7f7f,
});
