import { PageBreak } from '../SideBar/common/PageBreak';

/** Empty room on a page: the more priority, the sooner it grows to its greatest height. */
export const spacer = (heightMax?: number, heightPriority?: number): PageBreak =>
  new PageBreak({ thickness: 0, heightMax, heightPriority });
