export interface TouchScrollOptions {
  totalCells?: number;
  cellSize?: number;
  viewSize?: number;
  gutterSize?: number;
  dipToClosestCell?: boolean;
}

/** What is left of the momentum after each frame. */
const FRICTION = 0.9;
const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

/**
 * Turns drags along one axis into a scroll offset: it follows the finger, runs on after the release, gives way a
 * little beyond either end, and comes to rest on a whole cell. Lengths are pixels, speeds pixels a frame.
 */
export class TouchScrollPhysics {
  value = 0;
  momentum = 0;
  totalCells: number;
  cellSize: number;
  viewSize: number;
  /** How far the value may go beyond either end. */
  gutterSize: number;
  dipToClosestCell: boolean;
  interacting = false;
  lastInput = 0;
  /** Movement that the next step applies. */
  inputDelta = 0;
  readonly inputDeltaHistoryMax = 3;
  readonly inputDeltas: number[] = new Array(this.inputDeltaHistoryMax).fill(0);
  inputDeltaIndex = 0;
  /** A list that runs faster than this does not yet settle on a cell. */
  dipMaxSpeed = 10;
  /** The share of the way to its place that a resting list goes in each frame. */
  dipSnappiness = 0.1;

  cellSizeHalf = 0;
  fullSize = 0;
  max = 0;
  maxGutter = 0;

  constructor(options: TouchScrollOptions = {}) {
    this.totalCells = options.totalCells ?? 1;
    this.cellSize = options.cellSize ?? 1;
    this.viewSize = options.viewSize || 1;
    this.gutterSize = options.gutterSize ?? this.viewSize / 4;
    this.dipToClosestCell = options.dipToClosestCell ?? false;
    this.updateSize();
  }

  start(position: number): void {
    this.interacting = true;
    this.momentum = 0;
    this.inputDelta = 0;
    this.lastInput = position;
  }

  move(position: number): void {
    if (!this.interacting) return;
    this.inputDelta = position - this.lastInput;
    this.inputDeltas[this.inputDeltaIndex] = this.inputDelta;
    this.inputDeltaIndex = (this.inputDeltaIndex + 1) % this.inputDeltaHistoryMax;
    this.lastInput = position;
  }

  /** The list runs on as fast as the fastest of the last movements. */
  end(_position?: number): void {
    if (!this.interacting) return;
    this.interacting = false;
    this.momentum = 0;
    for (const delta of this.inputDeltas) {
      if (Math.abs(delta) >= Math.abs(this.momentum)) this.momentum = delta;
    }
    this.inputDeltas.fill(0);
  }

  /** To be called after a change of the sizes. */
  updateSize(): void {
    this.cellSizeHalf = this.cellSize / 2;
    this.fullSize = Math.max(this.viewSize, this.cellSize * this.totalCells);
    this.max = this.fullSize - this.viewSize;
    this.maxGutter = this.max + this.gutterSize;
  }

  /** One frame's step. */
  update(): void {
    if (this.value < 0 || this.value > this.max) {
      this.momentum = 0;
      this.dampInput();
    }
    const pull = this.interacting ? 0 : this.getPull();
    this.value -= this.inputDelta + this.momentum + pull;
    this.inputDelta = 0;
    this.momentum *= FRICTION;
    this.value = clamp(this.value, -this.gutterSize, this.maxGutter);
  }

  /** The further beyond an end, the harder it is to drag on. */
  private dampInput(): void {
    const isOutward = this.value < 0 ? this.inputDelta > 0 : this.inputDelta < 0;
    if (!isOutward) return;
    const beyond = this.value < 0 ? -this.value : this.value - this.max;
    // A list that has just become shorter may be further out than the gutter is wide.
    this.inputDelta *= this.gutterSize > 0 ? Math.max(0, 1 - beyond / this.gutterSize) : 0;
  }

  private getPull(): number {
    const slowness = 1 - clamp(Math.abs(this.momentum) / this.dipMaxSpeed, 0, 1);
    return (this.value - this.getRestingPlace()) * slowness * this.dipSnappiness;
  }

  private getRestingPlace(): number {
    const { value, max, cellSize } = this;
    if (value < 0) return 0;
    if (value > max) return max;
    if (!this.dipToClosestCell || cellSize <= 0) return value;
    // The end of the list is seldom a whole cell, and a place to rest all the same.
    return Math.min(max, Math.floor((value + this.cellSizeHalf) / cellSize) * cellSize);
  }
}
