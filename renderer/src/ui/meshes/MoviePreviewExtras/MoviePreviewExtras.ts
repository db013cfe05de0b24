import type { ViewOptions } from '../../controllers/GuiManager';
import { GuiSwitcher } from '../GuiSwitcher';
import { Rendered } from './Rendered';
import { Share } from './Share';

const guiClasses = { rendered: Rendered, share: Share };

/** The buttons on a finished film: what can be done with it, and whom to share it with. */
export class MoviePreviewExtras extends GuiSwitcher<typeof guiClasses> {
  constructor(options: Pick<ViewOptions, 'controller' | 'renderRegion'>) {
    super({ ...options, guiClasses });
  }
}
