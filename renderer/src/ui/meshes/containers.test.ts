/*
 * Checks how a container cuts its box among its children, and a bar its width among its widgets,
 * by recording what they are given. A box is centre x, centre y, width and height, measured from
 * the container's middle.
 */
import { Object3D } from 'three';
import { expect, test } from 'vitest';
import { ResizableAnimatedObject3D, type ResizableOptions } from './ResizableAnimatedObject3D';
import { type BarWidget, WidgetBar } from './WidgetBar';

function child(settings: object) {
  const boxes: number[][] = [];
  // The recorder is assigned last, so no setting can replace it.
  const item = Object.assign(new Object3D(), settings, {
    onResize: (...box: number[]) => void boxes.push(box),
  });
  return { item, boxes };
}

const layOut = (options: ResizableOptions, ...settings: object[]) => {
  const container = new ResizableAnimatedObject3D(options);
  const children = settings.map(child);
  container.add(...children.map(({ item }) => item));
  container.onResize(10, 20, 300, 100);
  expect(container.position.toArray()).toEqual([10, 20, 1]);
  // A child that was never given a box yields undefined, as the one with noResize does.
  return children.map(({ boxes }) => boxes[0]);
};

// By priority, 300 less 1 at each end and 1 between the children leaves 297, which is 74.75 +
// 222.25.
test.each([
  [
    'by priority',
    {},
    [{ sizePriority: 1 }, { sizePriority: 3 }],
    [
      [-111.625, 0, 74.75, 98],
      [37.875, 0, 222.25, 98],
    ],
  ],
  [
    'up to the most it can be',
    {},
    [{ sizeMax: 50 }, {}],
    [
      [-124, 0, 50, 98],
      [25.5, 0, 247, 98],
    ],
  ],
  [
    'down, though it is wider than high',
    { sliceAxis: 'y' as const, paddingTop: 21 },
    [{}, { noResize: true }, {}],
    [[0, -9.75, 298, 38.5], undefined, [0, 29.75, 298, 38.5]],
  ],
])('a container cuts its box %s', (_how, options, children, boxes) => {
  expect(layOut(options, ...children)).toEqual(boxes);
});

test('a bar gives its widgets equal widths', () => {
  const widths: number[] = [];
  const widget = (): BarWidget =>
    Object.assign(new Object3D(), { setWidth: (width: number) => widths.push(width), onResize: () => {} });
  const widgets = [widget(), widget(), widget()];
  // The inner width counts: 302 less 1 at each end is 300, and without spacing each of the three
  // gets 100.
  new WidgetBar({ widgets }).setWidth(400, 302);
  expect(widths).toEqual([100, 100, 100]);
  expect(widgets.map(({ position }) => position.x)).toEqual([-100, 0, 100]);
});
