import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';

/** Smaller windows are reported at this size: a drawing surface of no size cannot be made. */
const MIN_SIDE = 16;
const MAX_SIDE = 100000;
/** One report for a whole burst of resize events, in milliseconds. */
const DEBOUNCE = 50;

const clampSide = (side: number) => Math.min(MAX_SIDE, Math.max(MIN_SIDE, side));

/** The size of the window in layout pixels. */
export class ResizeInput {
  readonly onResize = new Signal<[width: number, height: number]>();
  width = MIN_SIDE;
  height = MIN_SIDE;
  private pending = false;

  /** Begins to follow the window. */
  start(): void {
    window.addEventListener('resize', this.handleResize);
  }

  stop(): void {
    window.removeEventListener('resize', this.handleResize);
  }

  /** Measures and reports at once, whether or not the size changed. */
  bump(): void {
    this.measure();
    this.onResize.dispatch(this.width, this.height);
  }

  private readonly handleResize = () => {
    if (!this.measure() || this.pending) return;
    this.pending = true;
    time.setTimeout(() => {
      this.pending = false;
      this.onResize.dispatch(this.width, this.height);
    }, DEBOUNCE);
  };

  private measure(): boolean {
    const width = clampSide(window.innerWidth);
    const height = clampSide(window.innerHeight);
    const changed = width !== this.width || height !== this.height;
    this.width = width;
    this.height = height;
    return changed;
  }
}

/** There is one window, so one of these. */
export const resizeInput = new ResizeInput();
