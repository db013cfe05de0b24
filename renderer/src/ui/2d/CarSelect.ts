/*
 * Lets the user pick a car with a description and a model widget over the standard view. One
 * animated value, isModelChosen, is shared by the text, the widget and the slot button, so that
 * they agree on whether a model is chosen. Pressing the slot button finds the active model's slug,
 * asks the current car to become that one and goes to the customizer.
 */
import { smoothly } from '../../util/smoothly';
import { GsapValue } from '../controllers/GsapValue';
import type { ViewOptions } from '../controllers/GuiManager';
import { CarSelectModelDescription } from '../meshes/splash/CarSelectModelDescription';
import { CarSelectModelWidget } from '../meshes/splash/CarSelectModelWidget';
import { StandardFullScreenUi } from './StandardFullScreenUi';

const ROW_X = 20;

/** Chooses an edition among the pictures that the list behind it shows. */
export class CarSelect extends StandardFullScreenUi {
  readonly carText: CarSelectModelDescription;
  readonly modelWidget: CarSelectModelWidget;

  constructor(options: ViewOptions) {
    const { renderRegion, camera } = options;
    const { grid, userData } = options.controller;
    // A local, since super needs it before there is a this to keep it in.
    const isModelChosen = new GsapValue({ durationIn: 0.5, durationOut: 0.5 });
    super({
      ...options,
      animationDurationIn: 2,
      hideHamburger: true,
      slotButtonText: 'SELECT CAR',
      slotButtonMarginBottom: 40,
      slotButtonDelay: 0,
      slotButtonDuration: 0.4,
      slotButtonMaskValue: isModelChosen,
      bottomRightButtons: [],
      sideBarPushesOver: true,
    });
    this.carText = new CarSelectModelDescription({ userData, maskValue: isModelChosen });
    this.modelWidget = new CarSelectModelWidget({
      grid,
      userData,
      renderRegion,
      camera,
      modelSelectMaskValue: isModelChosen,
    });
    this.add(this.carText, this.modelWidget);
  }

  override onSelectSlotButton(): void {
    const { grid, Renderer, guiTop2d, alert } = this.controller;
    const models = grid.getDataModels();
    if (!models.length) alert('Could not load car part data!');
    // The list may be empty or the entry may have no data; the slug is then missing and the press
    // leads nowhere.
    const slug = models[this.modelWidget.activeModelIndex]?.data?.slug;
    if (!slug) return;
    Renderer.currentCar?.newCar(slug);
    guiTop2d.showBlank(smoothly);
    this.go('customizer');
  }

  /** Gives the list back to the section that shows it next. */
  override hide(done?: () => void): void {
    this.animationValue.hide(done);
    // This doesn't wait for done: the grid takes input again as soon as the hiding begins.
    this.controller.grid.setInteractive(true);
  }

  override onEnterFrame(): void {
    // The target is 0 from the start of the hiding, while the value itself is still on its way
    // down, so the widget gets no more frames from then on.
    const isLeaving = this.animationValue.targetValue === 0;
    if (!isLeaving) this.modelWidget.onEnterFrame();
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.placeAboveSlotButton(this.carText);
    this.modelWidget.position.set(ROW_X, height, 0);
  }
}
