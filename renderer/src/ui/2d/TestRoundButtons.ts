/*
 * Shows a bar of five round buttons in the middle of the region, each wired to an alert, so that
 * icons, dots and presses can be tried by hand. The bar does the drawing and the press handling;
 * this class only places and resets it.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { RoundRollingIconButtonBar } from '../meshes/RoundRollingIconButtonBar';
import { closeEntry } from './round-buttons';

/** For developers: each button says that it was pressed. */
export class TestRoundButtons extends AnimatedObject3D {
  private readonly buttonBar: RoundRollingIconButtonBar;

  constructor(options: ViewOptions) {
    super(options);
    // Returns a handler instead of alerting at once, so each entry keeps its own message until it
    // is pressed.
    const say = (message: string) => () => options.controller.alert(message);
    this.buttonBar = new RoundRollingIconButtonBar({
      ...options,
      color: 0xffffff,
      dotParams: { color: 0x7f0000 },
      buttonDatas: {
        download: { icon: 'capture-share-2.png', onSelect: say('download click') },
        share: { icon: 'capture-share-2.png', onSelect: say('share click') },
        edit: { icon: 'gif-edit.png', onSelect: say('edit click') },
        link: { icon: 'gif-link.png', onSelect: say('icon click') },
        close: closeEntry(say('close click')),
      },
    });
    this.add(this.buttonBar);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    // A region of 667 by 375 puts the bar at (333.5, 187.5).
    this.buttonBar.position.set(width / 2, height / 2, 0);
    this._changed = true;
  }

  reset(): void {
    this.buttonBar.reset();
  }
}
