/*
 * Checks how menus and pages share out height, place their children and slide them in and out.
 * Child is a bare widget: the mixin gives it its layout members, and it records the widths it is
 * handed. menuOf builds a MenuBase around such children, and the tests then read positions,
 * heights and hit areas straight from the objects. Changes made after building show up once
 * onEnterFrame, updateLayout or onResize has run, so the order of calls in each test matters.
 */
import { OrthographicCamera } from 'three';
import { expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestTime } from '../../testing/time';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { Quad } from '../meshes/Quad';
import { PageBase } from '../rightPageOverlays/PageBase';
import { MenuBase } from './MenuBase';
import type { SideBarChild, SideBarChildOptions } from './types';
import { sideBarChildMixin } from './util/sideBarChildMixin';

/**
 * Opening a child takes time, so a test steps this clock first and then calls onEnterFrame to let
 * the menu catch up.
 */
const clock = useTestTime();

class Child extends AnimatedObject3D {
  /**
   * One entry per setWidth call, holding the arguments as they came, so a test can also tell that
   * no call was made.
   */
  readonly widths: number[][] = [];
  readonly hitArea = Object.assign(new Quad(), { button: this });

  constructor(options: SideBarChildOptions = {}) {
    super();
    sideBarChildMixin(this, options);
  }

  setWidth(...widths: number[]): void {
    this.widths.push(widths);
  }

  updateLayout(): void {}
}
/**
 * Merges with the class, so the type checker knows the members that the mixin adds at run time.
 */
interface Child extends SideBarChild {}

/**
 * Builds new objects on every call, so no two menus share a region or camera. The cast lets a
 * controller with just the mobile flag pass.
 */
const params = () => ({
  controller: { mobile: true } as ViewsAndUI,
  renderRegion: new InteractiveRenderRegion(),
  camera: new OrthographicCamera(),
  margin: { x: 18, y: 18 },
});

const menuOf = (...children: Child[]) => {
  const menu = new MenuBase(params());
  for (const child of children) menu.add(child);
  return menu;
};

// Children start at 40, which leaves 360. The first child stops at its maximum of 100 and the
// other gets 260; a fixed 30 leaves 330; minimums of 300 and 200 are kept although they add up to
// 500; priority 0 stays at its minimum of 10.
test.each([
  [
    'what one cannot take goes to the others',
    [
      { heightMin: 50, heightMax: 100 },
      { heightMin: 20, heightMax: 300, heightPriority: 3 },
    ],
    [100, 260],
  ],
  ['a fixed height takes no share', [{ height: 30 }, { heightMin: 10, heightMax: 2000 }], [30, 330]],
  ['too much runs past the edge', [{ heightMin: 300, heightMax: 310 }, { height: 200 }], [300, 200]],
  ['no priority, no share', [{ heightMin: 10, heightMax: 90, heightPriority: 0 }], [10]],
])('heights of a menu of 400 that begins at 40: %s', (_why, options, heights) => {
  const menu = menuOf(...options.map((option) => new Child(option)));
  expect(menu.items.map(({ height }) => height)).toEqual(heights);
  // The slice drops the second position when the case has a single child.
  expect(menu.items.map(({ position }) => position.y)).toEqual(
    [40, 40 + heights[0]!].slice(0, heights.length),
  );
});

test('a closed child takes neither room nor taps until it is shown, and the next ones make way', () => {
  const first = new Child({ height: 50, startClosed: true });
  const second = new Child({ height: 50 });
  const menu = menuOf(first, second);
  const state = () => [second.position.y, menu.hitAreas.includes(first.hitArea)];
  expect(state()).toEqual([40, false]);
  first.show(() => {});
  clock.frame(10, 10);
  menu.onEnterFrame();
  // Partway through the opening the next child stands between 40 and 90, its places with the first
  // one closed and fully open.
  expect(second.position.y).toBeGreaterThan(40);
  expect(second.position.y).toBeLessThan(90);
  clock.frame(200, 10);
  menu.onEnterFrame();
  expect(state()).toEqual([90, true]);
  first.hide();
  // Closing needs no clock step: the next frame already gives the room back.
  menu.onEnterFrame();
  expect(state()).toEqual([40, false]);
});

test('a child moves within its room when its margins change', () => {
  const child = new Child({ height: 50, marginTop: 5, marginBottom: 5 });
  const menu = menuOf(child);
  child.setNewHeightParams(20);
  menu.onEnterFrame();
  // The height stays at 50 while one margin of 5 becomes 20, so the content keeps 50 - 20 - 5 =
  // 25.
  expect([child.height, child.subHeight]).toEqual([50, 25]);
});

test('children come from the left, the first one first, and leave to the right, the last one first', () => {
  const menu = menuOf(new Child(), new Child());
  menu.onResize(200, 400);
  // The result depends on the value before as well: 0.25 on the way up gives -6 and -200, but 6
  // and 200 on the way down, so these calls must keep their order.
  const slide = (value: number) => {
    menu.setAnimationValue(value);
    // Adding 0 turns a rounded -0 into 0, which toEqual would otherwise tell apart.
    return menu.items.map(({ position }) => Math.round(position.x) + 0);
  };
  expect(slide(0.25)).toEqual([-6, -200]);
  expect(slide(0.5)).toEqual([0, -200]);
  expect(slide(1)).toEqual([0, 0]);
  expect(slide(0.75)).toEqual([0, 6]);
  expect(slide(0.25)).toEqual([6, 200]);
});

test('a child that is removed leaves nothing behind', () => {
  const [first, second] = [new Child({ height: 50 }), new Child({ height: 50 })];
  const menu = menuOf(first, second);
  menu.remove(first);
  menu.updateLayout();
  expect([menu.items, menu.hitAreas, second.position.y]).toEqual([[second], [second.hitArea], 40]);
});

test('a page lays out when it knows its size, in a column of its aspect', () => {
  const page = new PageBase({ ...params(), idealAspect: 1 });
  const child = new Child({ height: 50 });
  const updateLayout = vi.spyOn(child, 'updateLayout');
  page.add(child, undefined);
  // Adding alone must not lay out, since the page has no size yet.
  expect([child.widths, updateLayout.mock.calls]).toEqual([[], []]);
  page.onResize(0, 0, 500, 300);
  expect(child.widths).toEqual([[500, 300]]);
  page.onResize(0, 0, 300, 500);
  // The inner width is the smaller of height times aspect and the width without its margins: 300
  // against 464 in the first size, 500 against 300 - 2 * 18 = 264 here.
  expect(child.widths.at(-1)).toEqual([300, 264]);
  expect(child.position.y).toBe(40);
});
