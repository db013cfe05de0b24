import { cubicOut, type Ease, linear } from '@talvino/eases';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { type CellClassName, cellClasses } from '../../grid/cellClasses';
import { cellDecorators } from '../../grid/cellDecorators';
import type { Cell, CellData, CellDataList, CellRecord } from '../../grid/types';
import { colors } from '../../ui/colors';
import { AnimatedQuadFade } from '../../ui/meshes/AnimatedQuad';
import { SelectedCell } from '../../ui/meshes/SelectedCell';
import { MultiCallback } from '../../util/MultiCallback';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';
import { ChangeQueue } from './ChangeQueue';
import { createGridView } from './createGridView';
import { GridInput } from './GridInput';
import { GridMarks } from './GridMarks';
import { GridScroll } from './GridScroll';
import { Reveal } from './Reveal';

type Done = () => void;

/** What choosing a cell does; each handler knows what the items of its own lists carry. */
export type SelectHandler = { handle(cell: CellRecord): void }['handle'];

interface ShownList extends CellDataList {
  name: string;
  preferredCellCount: number;
  select: SelectHandler;
}

interface HideOptions {
  /** Leaves the car without gestures. */
  preserveInteractivityState?: boolean;
}

/** Their rows may have changed although their names have not. */
const ALWAYS_NEW = new Set(['gameLeaderboards', 'streetViewResults']);
const PLACEHOLDER: CellData = { cellDecorator: 'blank', labels: [''] };
/** These cells have a ring of their own where the tick would stand. */
const RADIO_CLASSES: readonly CellClassName[] = ['RadioCellClass', 'MovieClipCellClass', 'RezeziCellClass'];
/** Cells cover and hide themselves one after the other, the last one after so many milliseconds. */
const STAGGER = 500;
const ASPECT_RATIO = 0.75;
const MARGIN = 0.25;
const DEPTHS = { frame: 1, backdrop: -2 };

/**
 * Brings one list after the other onto the screen: the cells of the old one cover themselves, get the items of the
 * new one, and uncover them. With a callback a change is animated, without one it is made at once.
 */
export class ListStage {
  readonly gridView;
  readonly scene;
  readonly camera;
  /** A select handler has run. */
  readonly onCellSelectSignal = new Signal<[cell: CellRecord]>();
  /** The side bar has closed for new surroundings. */
  readonly onSidebarHiddenSignal = new Signal();

  protected readonly scroll: GridScroll;
  protected readonly marks: GridMarks;
  protected readonly input: GridInput;
  private readonly frame;
  private readonly backdrop = new AnimatedQuadFade({ color: colors.black, opacity: 1 });
  private readonly region = { x: 0, y: 0, width: 100, height: 100 };
  private readonly changes = new ChangeQueue();

  private current?: ShownList;
  /** The list on its way, until the cells are free for it. */
  private next?: ShownList;
  private isHiding = false;
  private reveal?: Reveal;
  /** The cells show what they have; from then on, others that come in are covered until they do. */
  private isPopulated = false;
  /** Whether the list wants touches. It gets them while nothing lies over it. */
  protected isEnabled = false;
  private isBlocked = false;
  /** Cells neither take items nor go on with what they were doing. */
  private isFrozen = true;
  private hasChosenPart = false;

  constructor(protected readonly controller: ViewsAndUI) {
    const { mobile, renderRegionRight, onEnterFrameSignal } = controller;
    this.gridView = createGridView(controller, this.region);
    this.scene = this.gridView.getScene();
    this.camera = this.gridView.getCamera();
    this.frame = new SelectedCell(controller, { borderWidth: mobile ? 1 : 3 });
    this.frame.position.z = DEPTHS.frame;
    this.backdrop.position.z = DEPTHS.backdrop;
    this.scene.add(this.frame, this.backdrop);
    this.scroll = new GridScroll(this.gridView, mobile);
    this.marks = new GridMarks(this.gridView, this.frame, mobile);
    this.input = new GridInput(controller, {
      view: this.gridView,
      scroll: this.scroll,
      marks: this.marks,
      onSelect: (cell) => this.choose(cell),
      onEarlyTouch: () => {
        if (this.isBlocked) return;
        // The last pictures may come while the finger moves on.
        this.reveal?.finish();
        this.updateInput();
      },
    });
    this.gridView.onCellResetSignal.add(({ object3D }) => {
      if (this.isPopulated) object3D.setState(object3D.states.COVERED);
    });
    renderRegionRight.listenForChange((x, y, width, height) => this.setRegion(x, y, width, height));
    onEnterFrameSignal.add(this.onEnterFrame, this);
  }

  show(
    list: CellDataList,
    name: string,
    preferredCellCount: number,
    select: SelectHandler,
    done?: Done,
  ): void {
    const isThere = (this.next ?? this.current)?.name === name && !this.isHiding && !this.changes.hasWaiting;
    if (isThere && !ALWAYS_NEW.has(name)) {
      if (!this.next && !this.reveal) this.isEnabled = true;
      if (done) time.setTimeout(done, 0);
      return;
    }
    // An empty list is an empty place.
    const items = list.items.length ? list.items : [PLACEHOLDER];
    const next = { ...list, items, name, preferredCellCount, select };
    this.changes.add((finish) => this.swap(next, done, finish));
  }

  hide(done?: Done, options: HideOptions = {}): void {
    this.changes.add((finish) => this.clear(done, options, finish));
  }

  /** Without a name: whether nothing is shown. */
  isShowing(name?: string | null): boolean {
    return (name || undefined) === (this.next ?? this.current)?.name;
  }

  /** Of all that the list has, this is chosen. */
  markSelected({ index }: CellRecord): void {
    this.current?.items.forEach((item, i) => {
      item.selected = i === index;
    });
    for (const cell of this.gridView.cells) cell.selected = cell.index === index;
  }

  /** From the beginning of the first list to the end of the last one. */
  isVisible(): boolean {
    return Boolean(this.next ?? this.current);
  }

  /** Runs in every frame in which the grid is drawn. */
  updateCells(): void {
    // Pictures are drawn with the camera and the caption, which the next section has as soon as it is asked for.
    if (!this.isFrozen && !this.isBlocked && !this.changes.hasWaiting) this.gridView.updateCells();
  }

  changed(): boolean {
    const hasViewChanged = this.gridView.changed();
    const hasFrameChanged = this.frame.changed();
    const hasBackdropChanged = this.backdrop.changed();
    const hasChanged = hasViewChanged || hasFrameChanged || hasBackdropChanged;
    if (hasChanged) this.fitBackdrop();
    return hasChanged;
  }

  private onEnterFrame(): void {
    if (!this.isVisible()) return;
    const { rightPageOverlay, pleaseWait, preloader } = this.controller;
    this.isBlocked = rightPageOverlay.isVisible() || pleaseWait.visible || preloader.visible;
    this.updateInput();
    this.scroll.onEnterFrame();
    this.gridView.onEnterFrame();
    this.reveal?.onEnterFrame(this.isBlocked);
    // Who wants to go on need not wait for pictures.
    if (this.changes.hasWaiting) this.reveal?.finish();
  }

  private updateInput(): void {
    this.input.setInteractive(this.isEnabled && !this.isBlocked);
  }

  private swap(next: ShownList, done: Done | undefined, finish: Done): void {
    if (next.name === this.current?.name && !ALWAYS_NEW.has(next.name)) {
      this.isEnabled = true;
      finish();
      done?.();
      return;
    }
    const { controller } = this;
    this.next = next;
    this.releaseCar(() => {
      controller.framingPanZoomController.reset();
      controller.disableInteractivity();
      this.darken(done);
      this.marks.clear();
      const takeCells = () => this.bringIn(next, done, finish);
      if (!this.isPopulated) {
        takeCells();
        return;
      }
      this.setMode('GRIDSWAP');
      this.moveCells('COVERED', linear, done, () => {
        controller.view3dCovered = true;
        takeCells();
      });
    });
  }

  /** The cells take the camera from part to part: until nothing is seen of the car, it stays as it was. */
  private darken(isAnimated?: Done): void {
    const { controller, backdrop } = this;
    if (!isAnimated) {
      backdrop.show();
      return;
    }
    controller.holdCarRender = true;
    backdrop.show(() => {
      // The curtain lets go by itself.
      if (!controller.preloading) controller.holdCarRender = false;
    });
  }

  private bringIn(list: ShownList, done: Done | undefined, finish: Done): void {
    // Other rows under the same name begin at their beginning.
    if (this.current?.name === list.name) this.scroll.forget(list.name);
    else if (this.current) this.scroll.remember(this.current.name);
    this.current = list;
    this.next = undefined;
    this.bind(list);
    this.isFrozen = false;
    this.reveal = new Reveal(this.gridView, () => {
      this.reveal = undefined;
      this.isPopulated = true;
      this.isEnabled = true;
      this.setMode('NORMAL');
      finish();
      done?.();
    });
    this.marks.start(list.items, {
      color: list.color ?? colors.whiter.hex,
      isRadio: RADIO_CLASSES.includes(list.CellClass),
    });
    for (const cell of this.gridView.cells) cell.nextStateChangeInstant = !done;
    if (!done) this.updateCells();
  }

  /** Gives the cells to a list. */
  private bind({ items, name, preferredCellCount, ...list }: ShownList): void {
    const { gridView, scroll } = this;
    const { preferredCellAspectRatio = ASPECT_RATIO, preferredMargin = MARGIN } = list;
    const axis = list.preferredScrollAxis ?? (this.controller.mobile ? 'x' : 'y');
    if (this.isTryingParts()) this.controller.dataProvider.saveCarSnapshot();
    this.hasChosenPart = false;
    gridView.setCellClass(cellClasses[list.CellClass]);
    scroll.setAxis(axis);
    gridView[axis === 'x' ? 'defaultMarginX' : 'defaultMarginY'] = preferredMargin;
    const tenths = Math.ceil(preferredCellCount * preferredCellAspectRatio * 10);
    cellDecorators[items[0]!.cellDecorator].resetStaggerIndex?.((preferredCellCount * 10) / tenths);
    gridView.setData(items);
    gridView.setPreferredCellAspectRatio(preferredCellAspectRatio);
    // A single picture may fill the screen, but rows keep their height however few there are.
    const isRows = list.preferredScrollAxis === 'y';
    gridView.setPreferredCellCount(
      isRows ? preferredCellCount : Math.min(items.length, preferredCellCount),
      true,
    );
    scroll.updateSize(items.length, this.region);
    scroll.restore(name);
  }

  private clear(done: Done | undefined, options: HideOptions, finish: Done): void {
    const { controller } = this;
    this.isHiding = true;
    const end = () => {
      this.isHiding = false;
      finish();
      done?.();
    };
    this.releaseCar(() => {
      controller.renderRegionRightFramedSquare.bump();
      // A picture that was drawn after the next section had placed the camera has moved it again.
      controller.changeCameraToFocusAndView(controller.currentFocusName, controller.currentViewName);
      if (!this.current) {
        end();
        return;
      }
      controller.view3dCovered = false;
      if (!controller.preloading) controller.holdCarRender = false;
      controller._view3dChanged = true;
      this.backdrop.hide(done && smoothly);
      this.marks.clear();
      this.moveCells('HIDDEN', cubicOut, done, () => {
        this.current = undefined;
        this.isPopulated = false;
        for (const { object3D } of this.gridView.cells) object3D.setState(object3D.states.HIDDEN);
        if (!options.preserveInteractivityState) controller.enableInteractivity();
        end();
      });
    });
  }

  /** Cells have dressed the car for their pictures: from here on they leave it alone, and it is as it was before. */
  private releaseCar(then: Done): void {
    const { dataProvider, Renderer } = this.controller;
    this.isEnabled = false;
    this.input.setInteractive(false);
    this.stopCells();
    if (this.isTryingParts()) {
      if (this.hasChosenPart) dataProvider.saveCarSnapshot();
      else dataProvider.loadCarSnapshot();
    }
    // Who has no car yet need not wait for one.
    if (Renderer.currentCar?.model) Renderer.resetCar(then);
    else then();
  }

  private isTryingParts(): boolean {
    return this.current?.items[0]?.cellDecorator === 'JitGeometry';
  }

  private stopCells(except?: CellRecord): void {
    this.isFrozen = true;
    for (const cell of this.gridView.cells) {
      if (cell === except) continue;
      cell.cleanUp?.();
      cell.cleanUp = undefined;
    }
  }

  private choose(cell: CellRecord): void {
    if (this.isTryingParts()) {
      // A cell that is still loading must not try its part on over the chosen one.
      this.stopCells(cell);
      this.hasChosenPart = true;
    }
    this.current?.select(cell);
    this.onCellSelectSignal.dispatch(cell);
  }

  /** Moves the cells on screen one after the other, or all at once without a callback. */
  private moveCells(
    state: keyof Cell['states'],
    stagger: Ease,
    isAnimated: Done | undefined,
    done: Done,
  ): void {
    const cells = this.gridView.getVisibleCells();
    const all = new MultiCallback(done);
    all.reserveMany(cells.length);
    cells.forEach(({ object3D }, i) => {
      const move = () => object3D.setState(object3D.states[state], all.another());
      if (isAnimated) time.setTimeout(move, STAGGER * stagger(i / cells.length));
      else object3D.setState(object3D.states[state]);
    });
    if (!isAnimated || !cells.length) done();
  }

  private setMode(mode: keyof Cell['modes']): void {
    for (const { object3D } of this.gridView.cells) object3D.mode = object3D.modes[mode];
  }

  private setRegion(x: number, y: number, width: number, height: number): void {
    const { region } = this;
    if (x === region.x && y === region.y && width === region.width && height === region.height) return;
    Object.assign(region, { x, y, width, height });
    // Otherwise the next list is laid out anyway.
    if (!this.current) return;
    this.gridView.setRectangle(region);
    this.scroll.updateSize(this.current.items.length, region);
    this.marks.placeFrame();
  }

  private fitBackdrop(): void {
    const { left, right, top, bottom } = this.camera;
    this.backdrop.position.x = (left + right) / 2;
    this.backdrop.position.y = (top + bottom) / 2;
    this.backdrop.scale.set(right - left, top - bottom, 1);
  }
}
