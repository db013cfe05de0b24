/*
 * Draws a coloured outline with a tick and fades both in and out. Two animated values drive it:
 * one sets the line's thickness, the other the tick's opacity and whether the whole object is
 * visible. Size, colour, ring mode and both values raise one shared flag, which changed() hands to
 * the caller and clears.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { Color, Vector3 } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { strokeRect } from '../2d/create-line';
import { GsapValue } from '../controllers/GsapValue';

type Done = () => void;

const SECONDS = 0.25;
/** Between the tick's middle and the edges of its corner. */
const INSET = 35;
const SMALL = 0.7;

/** The line round the chosen cell, with a tick in its corner. */
export class SelectedCell extends InterfaceObject3D {
  /**
   * One Color object is handed to both the line and the tick, and setColor alters it in place.
   */
  private readonly color = new Color(0xff0000);
  private readonly line = strokeRect({ color: this.color, thickness: 0 });
  private readonly check;
  private readonly size = { width: 0, height: 0 };
  private isRadio = false;
  private hasChanged = false;
  private readonly thickness: GsapValue;
  private readonly opacity: GsapValue;

  constructor(controller: ViewsAndUI, { borderWidth }: { borderWidth: number }) {
    super();
    this.visible = false;
    this.check = controller.createSprite('checkmark.png', {
      pivot: new Vector3(),
      color: this.color,
      opacity: 0,
      interactive: false,
    });
    // Sprites are made for screens whose y points downwards.
    this.check.scale.y = -1;
    this.add(this.line, this.check);

    const fade = { durationIn: SECONDS, durationOut: SECONDS, easeIn: 'linear', easeOut: 'linear' } as const;
    this.thickness = new GsapValue({
      ...fade,
      easeOut: 'easeOutExpo',
      onUpdate: (value) => {
        this.line.material.uniforms.thickness!.value = borderWidth * value;
        this.hasChanged = true;
      },
    });
    this.opacity = new GsapValue({
      ...fade,
      onUpdate: (value) => {
        this.check.opacity = value;
        // At exactly 0 the line goes too, since the whole object is hidden and not just the tick.
        this.visible = value > 0;
        this.hasChanged = true;
      },
    });
  }

  setColor(color: number): void {
    this.color.setHex(color);
    this.hasChanged = true;
  }

  updateSize(width: number, height: number): void {
    // The size starts at 0 by 0, so the tick is first placed by a call with another size or by
    // setRadio.
    if (width === this.size.width && height === this.size.height) return;
    Object.assign(this.size, { width, height });
    this.line.updateSize(width, height);
    this.placeCheck();
  }

  /** Inside a ring the tick stands in the opposite corner. From then on it is small everywhere. */
  setRadio(isOn: boolean): void {
    this.isRadio = isOn;
    this.placeCheck();
  }

  animateIn(callback: Done): void {
    this.thickness.animateIn();
    // Only the opacity reports the end; the thickness runs beside it for the same 0.25 seconds.
    this.opacity.animateIn(callback);
  }

  animateOut(callback: Done): void {
    this.thickness.animateOut();
    this.opacity.animateOut(callback);
  }

  /**
   * Reading clears the flag, so a second call without a change between gives false.
   */
  changed(): boolean {
    const { hasChanged } = this;
    this.hasChanged = false;
    return hasChanged;
  }

  private placeCheck(): void {
    const { check, isRadio, size } = this;
    const side = isRadio ? 1 : -1;
    // For a cell of 200 by 100 the tick stands at x -65, y 15, and in ring mode at x 65, y -15.
    check.position.x = side * (size.width / 2 - INSET);
    check.position.y = -side * (size.height / 2 - INSET);
    // The minus keeps the flip that the constructor gave the sprite.
    if (isRadio) check.scale.set(SMALL, -SMALL, 1);
    this.hasChanged = true;
  }
}
