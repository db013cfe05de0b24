/*
 * Frames the film with a square border and adds the extras that belong to it. The border's size
 * comes from the controller's framed square, its place from the region. The slot button leaves
 * through the gifMaker, not through a section of its own choosing.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { CaptureBorder } from '../meshes/CaptureBorder';
import { MoviePreviewExtras } from '../meshes/MoviePreviewExtras/MoviePreviewExtras';
import { StandardFullScreenUi } from './StandardFullScreenUi';

/** The finished film in its frame. */
export class MoviePreview extends StandardFullScreenUi {
  readonly captureBorder = new CaptureBorder({ spacing: 15 });
  readonly extras: MoviePreviewExtras;

  constructor(options: ViewOptions) {
    const { controller, renderRegion } = options;
    const { mobile } = controller;
    super({
      ...options,
      animationDuration: 0.7,
      hideHamburger: true,
      slotButtonText: 'CUSTOMIZER',
      slotButtonSize: mobile ? 6 : 12,
      slotButtonPaddingX: mobile ? 15 : 30,
      bottomRightButtons: [],
    });
    this.extras = new MoviePreviewExtras({ controller, renderRegion });
    this.add(this.captureBorder);
    // No action is given, so the extras keep their own; a hit area, if they have one, joins this
    // view's tester.
    this.addButton('moviePreviewExtras', this.extras);
  }

  override onSelectSlotButton(): void {
    this.controller.gifMaker.goBackToCustomizer();
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    // Only the height is read, and it serves for both sides of the border.
    const { height: side } = this.controller.renderRegionRightFramedSquare;
    this.captureBorder.setSize(side, side, 0);
    // Not quite in the middle, where its lines would fall between two pixels.
    this.captureBorder.position.set(0.499 * width, 0.5 * height, 0);
    // The base class places its own buttons only, so the extras have to be told the size here.
    this.extras.onResize(x, y, width, height);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before there is a frame.
    if (this.captureBorder) this.captureBorder.visible = this.animationValue.value > 0;
  }
}
