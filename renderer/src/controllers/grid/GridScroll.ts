import { quartInOut } from '@talvino/eases';
import type { ScrollAxis } from '@talvino/grid-view';
import { TouchScrollPhysics } from '@talvino/touch-scroll-physics';
import { tweenerRaf } from '../../util/tween-clocks';
import type { AppGridView } from './createGridView';

/** How far a phone's list gives way beyond its ends, in pixels. */
const PHONE_GUTTER = 100;
const TURN_SECONDS = 0.5;
/** Pixels a frame from which a touch only stops the list, and chooses nothing. */
const RUNNING_SPEED = 2;

/** Where the list stands, how it moves, and where each one stood when it was left. */
export class GridScroll {
  /** A finger, the mouse or the wheel moves the list, or it turns to another page by itself. */
  isDragging = false;
  private axis: ScrollAxis = 'y';
  private readonly physics: TouchScrollPhysics;
  private readonly remembered = new Map<string, number>();
  private isTurning = false;
  /** Where the pointer is by now. One step a frame follows it, however often it reports. */
  private pointer?: number;

  constructor(
    private readonly view: AppGridView,
    isPhone: boolean,
  ) {
    this.physics = new TouchScrollPhysics({
      gutterSize: isPhone ? PHONE_GUTTER : 0,
      dipToClosestCell: true,
    });
  }

  get value(): number {
    return this.physics.value;
  }

  set(value: number): void {
    const { physics } = this;
    physics.value = value;
    physics.momentum = 0;
    physics.inputDelta = 0;
    this.write();
  }

  /** In screens. */
  getWholeNumber(): number {
    return this.physics.value / this.physics.viewSize;
  }

  turnTo(wholeNumber: number): void {
    if (this.isDragging) return;
    this.isDragging = true;
    this.isTurning = true;
    const { physics } = this;
    tweenerRaf.to(physics, TURN_SECONDS, {
      value: wholeNumber * physics.viewSize,
      ease: quartInOut,
      onComplete: () => {
        this.isDragging = false;
        this.isTurning = false;
      },
    });
  }

  remember(name: string): void {
    this.remembered.set(name, this.physics.value);
  }

  forget(name: string): void {
    this.remembered.delete(name);
  }

  restore(name: string): void {
    this.set(this.remembered.get(name) ?? 0);
  }

  setAxis(axis: ScrollAxis): void {
    this.set(0);
    this.axis = axis;
    this.view.setScrollAxis(axis);
  }

  isHorizontal(): boolean {
    return this.axis === 'x';
  }

  /** Takes over the sizes of a new layout, and where that has put the list. */
  updateSize(itemCount: number, region: { width: number; height: number }): void {
    const { physics, view } = this;
    const { rows, cols, cellWidth, cellHeight } = view.gridSolution;
    const isHorizontal = this.isHorizontal();
    physics.totalCells = Math.ceil(itemCount / (isHorizontal ? rows : cols));
    physics.cellSize = isHorizontal ? cellWidth : cellHeight;
    physics.viewSize = isHorizontal ? region.width : region.height;
    physics.value = isHorizontal ? view.gridLayout.scrollX : view.gridLayout.scrollY;
    physics.momentum = 0;
    physics.updateSize();
  }

  /** Answers whether the touch has stopped a running list. */
  start(position: number): boolean {
    tweenerRaf.killTweensOf(this.physics);
    const wasRunning = this.isTurning || Math.abs(this.physics.momentum) > RUNNING_SPEED;
    this.isTurning = false;
    this.isDragging = true;
    this.pointer = undefined;
    this.physics.start(position);
    return wasRunning;
  }

  move(position: number): void {
    if (this.isDragging) this.pointer = position;
  }

  end(): void {
    if (!this.isDragging || this.isTurning) return;
    this.follow();
    this.physics.end();
    this.isDragging = false;
  }

  /** Ends a movement that brings its own run-out, as that of a wheel does. */
  endWithoutMomentum(): void {
    this.end();
    this.physics.momentum = 0;
  }

  /** Whether the list has somewhere to go. */
  isBetweenEnds(): boolean {
    const { value, gutterSize, maxGutter } = this.physics;
    return value > -gutterSize && value < maxGutter;
  }

  onEnterFrame(): void {
    this.follow();
    if (!this.isTurning) this.physics.update();
    this.write();
  }

  private follow(): void {
    if (this.pointer === undefined) return;
    this.physics.move(this.pointer);
    this.pointer = undefined;
  }

  private write(): void {
    const { gridLayout } = this.view;
    if (this.isHorizontal()) gridLayout.scrollX = this.physics.value;
    else gridLayout.scrollY = this.physics.value;
  }
}
