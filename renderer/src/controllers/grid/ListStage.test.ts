/*
 * Drives a whole ListStage, with its scrolling, marks and input, through hand-made frames, and
 * checks what a user would notice: which cells are on screen, what gets chosen, where the list
 * stands and in which state the car and camera are left. Cells and their decorators are reduced to
 * the few states and callbacks the stage relies on. Each test builds its own stage with makeStage,
 * asks for lists, and then calls pass, since neither tweens, timers nor car resets get any further
 * without it. The clock and the array of cells that were cleaned up are shared by all tests.
 */
import { Signal } from '@talvino/signal';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { CellData, CellDataList, CellRecord } from '../../grid/types';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { type QuadOptions, quad } from '../../ui/2d/quad';
import { SelectedCell } from '../../ui/meshes/SelectedCell';
import { tweenerRaf } from '../../util/tween-clocks';
import type { ViewsAndUI } from '../ViewsAndUI';
import { ListStage } from './ListStage';

vi.mock('../../audio/rolloverAudio', () => ({ rolloverAudio: { play() {} } }));
// The states double as animation values: setState runs the cell's animation to the number itself
// and hands on the callback, so COVERED lies halfway between HIDDEN and VISIBLE.
vi.mock('../../grid/cellClasses', async () => {
  const { GsapValue } = await import('../../ui/controllers/GsapValue');
  const { AnimatedObject3D } = await import('../../ui/meshes/AnimatedObject3D');
  class Cell extends AnimatedObject3D {
    states = { HIDDEN: 0, COVERED: 0.5, VISIBLE: 1 };
    modes = { NORMAL: 0, GRIDSWAP: 1 };
    mode = 0;
    rollOverValue = new GsapValue();
    setState = (state: number, done?: () => void) => this.setAnimationValue(state, done);
    setSize() {}
    destroy() {}
  }
  return { cellClasses: { BasicCellClass: Cell } };
});
// A cell counts as shown once update has passed its onShowCallback on to setState. One named
// 'broken' never gets that far, which is how the tests keep a list from becoming complete.
vi.mock('../../grid/cellDecorators', () => {
  const decorate = (cell: CellRecord) => {
    cell.setData = (item) => {
      Object.assign(cell, { name: item.name, data: item.data, selectable: Boolean(item.selectable) });
      // Mock factories are hoisted above the declaration of this array; that works because it is
      // read only when a cleanUp runs.
      cell.cleanUp = () => left.push(cell.name);
    };
    cell.update = () => {
      if (!cell.onShowCallback || cell.name === 'broken') return;
      const { onShowCallback, object3D } = cell;
      // Taken off before the state changes, so that later frames do not show the cell again.
      cell.onShowCallback = undefined;
      object3D.setState(object3D.states.VISIBLE, onShowCallback);
    };
  };
  return { cellDecorators: { blank: decorate, jpeg: decorate, JitGeometry: decorate } };
});

/** Names of the cells that were told to leave the car alone. */
const left: string[] = [];
const WIDTH = 400;
const HEIGHT = 300;
const clock = new ManualTime();
beforeAll(() => {
  useTimeSource(clock);
  tweenerRaf.start();
});
afterAll(() => useTimeSource());

/**
 * What is given in more goes over the defaults, so a name given there becomes the name of every
 * item.
 */
const list = (count: number, more: Partial<CellData> = {}): CellDataList => ({
  items: Array.from({ length: count }, (_, i) => ({ cellDecorator: 'jpeg', name: `item ${i}`, ...more })),
  CellClass: 'BasicCellClass',
  preferredMargin: 0,
});

/**
 * With mobile set and no preferred axis in the lists, they scroll sideways. The car has a model,
 * so each release of the car goes through resetCar and is completed only by the next pass.
 */
function makeStage() {
  const pointer = () => new Signal<[x: number, y: number, id: number]>();
  const log: string[] = [];
  // The stage asks this in every frame, so a test can cover and uncover the list by replacing
  // isVisible.
  const page = { isVisible: () => false };
  const resets: (() => void)[] = [];
  const controller = {
    mobile: true,
    view: { renderer: { getPixelRatio: () => 1 } },
    onEnterFrameSignal: new Signal(),
    createSprite: (_name: string, options: QuadOptions) => quad(options),
    renderRegionRight: new InteractiveRenderRegion(WIDTH, HEIGHT),
    renderRegionRightFramedSquare: { bump() {} },
    framingPanZoomController: { reset() {} },
    changeCameraToFocusAndView() {},
    pointers: {
      onPointerMoveSignal: pointer(),
      onPointerDownSignal: pointer(),
      onPointerDragSignal: pointer(),
      onPointerUpSignal: pointer(),
      onPointerSelectSignal: pointer(),
    },
    mouseWheel: { onWheelSignal: new Signal() },
    rightPageOverlay: page,
    pleaseWait: {},
    preloader: {},
    disableInteractivity() {},
    enableInteractivity() {},
    dataProvider: {
      saveCarSnapshot: () => log.push('snapshot'),
      loadCarSnapshot: () => log.push('restore'),
    },
    Renderer: {
      currentCar: { model: 'duxel' },
      resetCar(done: () => void) {
        log.push('reset');
        resets.push(done);
      },
    },
  } as unknown as ViewsAndUI;
  const stage = new ListStage(controller);
  // One frame: first the clock, then the car resets that were asked for, then the stage's own
  // frame, and the cells last, as updateCells depends on what the frame has found out.
  const pass = (frames = 1) => {
    for (let i = 0; i < frames; i++) {
      clock.frame();
      // splice empties the array before the callbacks run: a reset that one of them asks for waits
      // for the next frame.
      for (const done of resets.splice(0)) done();
      controller.onEnterFrameSignal.dispatch();
      stage.updateCells();
    }
  };
  const shown = () => stage.gridView.getVisibleCells().map(({ name }) => name);
  const { pointers } = controller;
  // The selection must come before the release, because onUp forgets the pointer and onTap ignores
  // any other than the one that is down.
  const tap = (x: number, y: number) => {
    pointers.onPointerDownSignal.dispatch(x, y, 0);
    pointers.onPointerSelectSignal.dispatch(x, y, 0);
    pointers.onPointerUpSignal.dispatch(x, y, 0);
  };
  return { stage, controller, page, log, pass, shown, pointers, tap };
}

test('a list that is to leave draws no more pictures: the next section has the camera and the caption', () => {
  const { stage, pass } = makeStage();
  stage.show(list(4, { name: 'broken' }), 'films', 4, () => {});
  pass(2);
  const draw = vi.spyOn(stage.gridView, 'updateCells');
  pass();
  expect(draw).toHaveBeenCalledOnce();
  stage.hide();
  pass(20);
  expect(draw).toHaveBeenCalledOnce();
  expect(stage.isShowing()).toBe(true);
});

test('lists come one after the other, the last one asked for stays', () => {
  const { stage, pass, shown } = makeStage();
  const done: string[] = [];
  const end = (name: string) => () => void done.push(name);
  stage.show(list(4), 'cars', 4, () => {}, end('cars'));
  stage.show(list(2, { name: 'dealer' }), 'dealers', 4, () => {}, end('dealers'));
  stage.hide(end('hidden'));
  stage.show(list(4), 'cars', 4, () => {}, end('cars again'));
  // The first request is already the next list, although its cells still wait for the car's reset;
  // the other three are queued behind it.
  expect([stage.isShowing('cars'), stage.isShowing()]).toEqual([true, false]);
  pass(1000);
  expect(done).toEqual(['cars', 'dealers', 'hidden', 'cars again']);
  expect(stage.isShowing('cars')).toBe(true);
  expect(shown()).toEqual(['item 0', 'item 1', 'item 2', 'item 3']);
  // What is there already is not shown again.
  stage.show(list(1, { name: 'other' }), 'cars', 4, () => {}, end('once more'));
  clock.advance(1);
  expect(done.at(-1)).toBe('once more');
  expect(shown()[0]).toBe('item 0');
});

test('a cell that never shows anything holds up the list for a while only', () => {
  const { stage, pass, page } = makeStage();
  const done = vi.fn();
  stage.show(list(4, { name: 'broken' }), 'cars', 4, () => {}, done);
  // Cells that a page covers have all the time they need.
  page.isVisible = () => true;
  // Frames under a page do not count towards the time limit, however many there are.
  pass(2000);
  expect(done).not.toHaveBeenCalled();
  page.isVisible = () => false;
  pass(700);
  expect(done).toHaveBeenCalledOnce();
  pass();
  expect(stage.isVisible()).toBe(true);
});

test('the frame comes when the chosen cell can be seen', () => {
  const { stage, pass } = makeStage();
  const cars = list(4);
  Object.assign(cars.items[3]!, { name: 'broken', selectable: true, selected: true });
  stage.show(cars, 'cars', 4, () => {});
  const frame = stage.scene.children.find((child) => child instanceof SelectedCell)!;
  const isOnScreen = () => frame.visible && Math.abs(frame.position.x) < WIDTH;
  pass(100);
  expect(isOnScreen()).toBe(false);
  // Only the record is renamed, not the item: its next update then runs the callback that
  // GridMarks has wrapped, and the frame leaves its parking place.
  stage.gridView.cells.find(({ name }) => name === 'broken')!.name = 'whole';
  pass(100);
  expect(isOnScreen()).toBe(true);
});

test('a finger need not wait for the last cell', () => {
  const { stage, pass, pointers } = makeStage();
  const done = vi.fn();
  stage.show(list(40, { name: 'broken' }), 'cars', 4, () => {}, done);
  pass(5);
  expect(done).not.toHaveBeenCalled();
  // The press itself finishes the reveal and switches the input on, so the same touch can go on to
  // drag.
  pointers.onPointerDownSignal.dispatch(300, 50, 0);
  pointers.onPointerDragSignal.dispatch(250, 50, 0);
  pass();
  expect(done).toHaveBeenCalledOnce();
  // From 300 to 250 the finger has gone 50 pixels to the left. The move is only noted when it is
  // reported and reaches the layout in the next frame.
  expect(stage.gridView.gridLayout.scrollX).toBe(50);
});

test('pictures of a list that goes leave the camera where the next section has placed it', () => {
  const { stage, controller, pass } = makeStage();
  const camera = { focus: 'default', view: 'orbit' };
  const place = (focus: string, view: string) => Object.assign(camera, { focus, view });
  Object.assign(controller, { changeCameraToFocusAndView: place });
  stage.show(list(4), 'categories', 4, () => {});
  Object.assign(controller, { currentFocusName: 'license-plates', currentViewName: 'orbit' });
  // Stands for a picture drawn late, after the next section has set its names. Hiding must go back
  // to those names, not to where the camera happens to be.
  place('rocker-panels', 'grid');
  stage.hide();
  pass(100);
  expect(camera).toEqual({ focus: 'license-plates', view: 'orbit' });
});

test('a closed region holds up nothing', () => {
  const { stage, controller, pass } = makeStage();
  const done = vi.fn();
  // Without width there is no cell on screen whose picture could be waited for.
  controller.renderRegionRight.setRegion(WIDTH, 0, 0, HEIGHT);
  stage.show(list(4), 'cars', 4, () => {}, done);
  pass(90);
  expect(done).toHaveBeenCalledOnce();
});

test('a list comes back to where it was left for another', () => {
  const { stage, pass, shown } = makeStage();
  stage.show(list(40), 'cars', 4, () => {});
  pass(90);
  const { cellWidth, rows } = stage.gridView.gridSolution;
  // As the touch leaves it.
  stage['scroll'].set(cellWidth * 5);
  stage.show(list(4), 'dealers', 4, () => {});
  pass(90);
  stage.show(list(40), 'cars', 4, () => {});
  pass(90);
  // Sideways lists fill column by column, so five columns further on the first item is rows * 5:
  // with 2 rows, item 10.
  expect(shown()[0]).toBe(`item ${rows * 5}`);
});

test('a new search in the ranking begins at its beginning', () => {
  const { stage, pass, shown } = makeStage();
  const search = () => {
    stage.show(list(12), 'gameLeaderboards', 4, () => {});
    pass(60);
  };
  // This name is among those that are always shown anew: the same name coming again makes the
  // stage forget the remembered place.
  search();
  stage['scroll'].set(stage.gridView.gridSolution.cellWidth * 5);
  pass(60);
  expect(shown()[0]).not.toBe('item 0');
  search();
  expect(shown()[0]).toBe('item 0');
});

test('a list does not choose where another finger taps, nor where something else took the press', () => {
  const { stage, pass, pointers } = makeStage();
  const select = vi.fn();
  stage.show(list(20), 'list', 4, select);
  pass(3);
  // No press came before this one, so the list holds no pointer and id 0 does not match.
  pointers.onPointerSelectSignal.dispatch(50, 50, 0);
  pointers.onPointerDownSignal.dispatch(50, 50, 0);
  pointers.onPointerSelectSignal.dispatch(50, 50, 1);
  expect(select).not.toHaveBeenCalled();
  pointers.onPointerSelectSignal.dispatch(50, 50, 0);
  expect(select).toHaveBeenCalledOnce();
});

test('of two quick taps the last one chooses', () => {
  const { stage, pass, tap } = makeStage();
  const chosen: string[] = [];
  stage.show(list(40, { selectable: true }), 'cars', 4, ({ name }) => void chosen.push(name));
  pass(90);
  tap(50, 50);
  pass(3);
  // The second tap starts a new placing while the frame is still on its way to the first cell,
  // whose callback is then dropped.
  tap(350, 50);
  pass(90);
  expect(chosen).toHaveLength(1);
  expect(chosen).not.toContain('item 0');
});

test('a tap chooses, a drag and a touch that stops the list do not', () => {
  const { stage, pass, pointers, tap } = makeStage();
  const chosen: string[] = [];
  stage.show(list(40, { selectable: true }), 'cars', 4, ({ name }) => void chosen.push(name));
  pass(90);
  tap(50, 50);
  pass(90);
  expect(chosen).toEqual(['item 0']);

  pointers.onPointerDownSignal.dispatch(350, 50, 0);
  // Six drags of one per frame, down to x = 180, leave the list with enough momentum to be still
  // running three frames after the release.
  for (let x = 330; x > 150; x -= 30) {
    pointers.onPointerDragSignal.dispatch(x, 50, 0);
    pass();
  }
  pointers.onPointerUpSignal.dispatch(150, 50, 0);
  pass(3);
  // Stops the running list and so chooses nothing; the same tap after 90 more frames finds it at
  // rest.
  tap(50, 50);
  pass(90);
  expect(chosen).toEqual(['item 0']);
  tap(50, 50);
  pass(90);
  expect(chosen).toHaveLength(2);
  expect(chosen[1]).not.toBe('item 0');
});

test.each([
  { chooses: false, ends: 'restore' },
  { chooses: true, ends: 'snapshot' },
])('parts that were only tried on come off again; chosen: $chooses', ({ chooses, ends }) => {
  const { stage, log, pass, tap } = makeStage();
  stage.show(list(4, { cellDecorator: 'JitGeometry' }), 'parts', 4, () => {});
  pass(90);
  // The reset frees the car before the list comes in; the snapshot is taken as the parts are
  // bound, before a cell can try one on.
  expect(log).toEqual(['reset', 'snapshot']);
  if (chooses) tap(50, 50);
  // Choosing already cleans up the other cells but spares the chosen one, so item 0 must turn up
  // through hide in both cases.
  left.length = 0;
  stage.hide();
  expect(log.slice(2)).toEqual([ends, 'reset']);
  expect(left).toContain('item 0');
  pass(90);
  expect(stage.isShowing()).toBe(true);
});
