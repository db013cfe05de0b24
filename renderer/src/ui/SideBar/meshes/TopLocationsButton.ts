/*
 * Joins a title and a small mark into one button that shows or hides the default locations overlay
 * of the street view. A selection goes through onSelect, which tells streetViewUI and then calls
 * follow, and follow brings toggle and the mark into line. The other pointer events go on to
 * whichever mark is current.
 */
import type { Camera } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { smoothly } from '../../../util/smoothly';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { withDefaults } from '../../controllers/visibility';
import { createHitArea } from '../../meshes/createHitArea';
import type { TitleOptions } from './BaseTitle';
import { PresetLocationsWidget } from './PresetLocationsWidget';
import { Title } from './Title';

export interface TopLocationsButtonOptions extends TitleOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

/** Opens and closes the list of well-known places. */
export class TopLocationsButton extends Title implements ButtonOwner {
  readonly controller: ViewsAndUI;
  readonly widget: PresetLocationsWidget;
  readonly hitArea: HitArea;
  /** Whether a press closes the list. */
  toggle = false;

  constructor(options: TopLocationsButtonOptions) {
    super(withDefaults(options, { align: 'left', pivot: { x: 0, y: 0.5 } }));
    const { controller, renderRegion, camera, fontSize = 15 } = options;
    this.controller = controller;
    this.widget = new PresetLocationsWidget({ controller, renderRegion, camera });
    // Without a fontSize the last measure is 30, twice the 15 assumed above.
    this.hitArea = createHitArea(this, 1, 2 * fontSize);
    this.add(this.widget, this.hitArea);
  }

  /**
   * The mark gets the plain animation value, whereas the base class remaps it for the text, so the
   * mark does not wait for the text's later start.
   */
  override animationUpdate(): void {
    // The base class asks before there is a mark.
    this.widget?.setAnimationValue(this.animationValue.value);
    super.animationUpdate();
  }

  onOver(): void {
    this.widget.getCurrent()?.onOver();
  }

  onOut(): void {
    this.widget.getCurrent()?.onOut();
  }

  onPress(): void {
    this.widget.getCurrent()?.onPress();
  }

  onSelect(): void {
    const { streetViewUI } = this.controller;
    const isOpen = !this.toggle;
    // Stops only the opening: an open list can still be closed when isLeft() is true. Returning
    // before follow leaves toggle and the mark as they were.
    if (isOpen && streetViewUI.isLeft()) return;
    if (isOpen) streetViewUI.showDefaultLocationsOverlay();
    else streetViewUI.hideDefaultLocationsOverlay();
    this.follow(isOpen);
  }

  /** Others open and close the list, too. */
  follow(isOpen: boolean): void {
    // Nothing here calls streetViewUI, so whoever has opened or closed the list elsewhere can
    // report it without setting that off again.
    this.toggle = isOpen;
    if (isOpen) this.widget.showCloseButton(smoothly);
    else this.widget.showPresetLocationWidget(smoothly);
  }
}
