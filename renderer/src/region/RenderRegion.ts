import { Signal } from '@talvino/signal';
import type { WebGLRenderer } from 'three';

type Rectangle = [x: number, y: number, width: number, height: number];

/** A rectangle of the canvas, in whole layout pixels from the upper left corner. */
export class RenderRegion {
  x = 0;
  y = 0;
  width = 0;
  height = 0;
  fullWidth = 0;
  fullHeight = 0;
  private isOn = true;
  private isFull = true;
  private readonly onChange = new Signal<Rectangle>();
  private readonly output = { x: 0, y: 0 };

  /** A width or height of 0 takes what the canvas has left. */
  constructor(fullWidth = 320, fullHeight = 240, x = 0, y = 0, width = 0, height = 0) {
    this.setFullSizeAndRegion(fullWidth, fullHeight, x, y, width || fullWidth - x, height || fullHeight - y);
  }

  /** Whatever is drawn next lands in this rectangle, and nowhere else. */
  apply(renderer: WebGLRenderer): void {
    const { x, y, width, height, fullWidth, fullHeight } = this;
    const isPart = this.isOn && !this.isFull;
    renderer.setScissorTest(isPart);
    if (isPart) {
      // The engine counts from the lower left corner.
      const bottom = fullHeight - y - height;
      renderer.setScissor(x, bottom, width, height);
      renderer.setViewport(x, bottom, width, height);
    } else {
      renderer.setScissor(0, 0, fullWidth, fullHeight);
      renderer.setViewport(0, 0, fullWidth, fullHeight);
    }
  }

  setRegion(x: number, y: number, width: number, height: number): void {
    this.setFullSizeAndRegion(this.fullWidth, this.fullHeight, x, y, width, height);
  }

  setFullSize(fullWidth: number, fullHeight: number): void {
    this.setFullSizeAndRegion(fullWidth, fullHeight, this.x, this.y, this.width, this.height);
  }

  setFullSizeAndRegion(
    fullWidth: number,
    fullHeight: number,
    x: number,
    y: number,
    width: number,
    height: number,
  ): void {
    this.fullWidth = Math.trunc(fullWidth);
    this.fullHeight = Math.trunc(fullHeight);
    this.x = Math.trunc(x);
    this.y = Math.trunc(y);
    this.width = Math.trunc(width);
    this.height = Math.trunc(height);
    this.bump();
  }

  /** When off, the region acts as the whole canvas. */
  setState(isOn: boolean): void {
    this.isOn = isOn;
    this.bump();
  }

  /** Tells all listeners the rectangle again, or just the one that is given. */
  bump(listener?: (...rectangle: Rectangle) => void): void {
    const { x, y, width, height } = this;
    this.isFull = x === 0 && y === 0 && width === this.fullWidth && height === this.fullHeight;
    if (listener) listener(x, y, width, height);
    else this.onChange.dispatch(x, y, width, height);
  }

  listenForChange(listener: (...rectangle: Rectangle) => void): void {
    this.onChange.add(listener);
    listener(this.x, this.y, this.width, this.height);
  }

  stopListeningForChange(listener: (...rectangle: Rectangle) => void): void {
    this.onChange.remove(listener);
  }

  contains(x: number, y: number): boolean {
    return this.x <= x && x <= this.x + this.width && this.y <= y && y <= this.y + this.height;
  }

  /** Whether a place in the region's clip space is on the canvas: fingers that the phone takes away end beside it. */
  isOnCanvas(x: number, y: number): boolean {
    const column = this.x + ((x + 1) * this.width) / 2;
    const row = this.y + ((y + 1) * this.height) / 2;
    return column >= 0 && column <= this.fullWidth && row >= 0 && row <= this.fullHeight;
  }

  isVisible(): boolean {
    return this.width !== 0 && this.height !== 0;
  }

  /** Both conversions answer with the same point each time: copy what is to be kept. */
  getPositionOfPixel(x: number, y: number): { x: number; y: number } {
    const isPart = this.isOn && !this.isFull;
    this.output.x = isPart ? x - this.x : x;
    this.output.y = isPart ? y - this.y : y;
    return this.output;
  }

  /** From -1 to 1 in both directions, y downwards. */
  getClipSpacePositionOfPixel(x: number, y: number): { x: number; y: number } {
    const isPart = this.isOn && !this.isFull;
    const { output } = this;
    output.x = toClip(isPart ? x - this.x : x, isPart ? this.width : this.fullWidth);
    output.y = toClip(isPart ? y - this.y : y, isPart ? this.height : this.fullHeight);
    return output;
  }
}

/** A closed region has no inside: everything lies at its edge. */
const toClip = (position: number, size: number) => (size ? position / (size / 2) - 1 : -1);
