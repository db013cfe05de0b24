/*
 * Renders cells with WebGL and checks what can be seen or measured: how the cover moves, how
 * labels fit their row, where texts begin, and whether a destroyed cell gives its GPU memory back.
 * `makeCell` builds a cell from one shared record and gives it a green picture; `look` renders it
 * and names the colours at three places.
 */
import { renderTo } from '@talvino/engine';
import { textureTransfer } from '@talvino/grid-view';
import { OrthographicCamera, Scene, WebGLRenderer, WebGLRenderTarget } from 'three';
import { beforeAll, expect, test } from 'vitest';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../testing/font';
import { type QuadOptions, quad } from '../ui/2d/quad';
import { Text } from '../ui/meshes/Text';
import { type CellClass, type CellClassName, cellClasses } from './cellClasses';
import type { Cell, CellRecord } from './types';

const SIZE = 64;
const renderer = new WebGLRenderer();
const screen = new WebGLRenderTarget(SIZE, SIZE);
/**
 * Frames exactly the unit square that a cell fills, with enough depth for a cover at z 10.
 */
const camera = new OrthographicCamera(-0.5, 0.5, 0.5, -0.5, -100, 100);
const record = {
  renderer,
  camera,
  name: 'cell1',
  region: new InteractiveRenderRegion(SIZE, SIZE),
  controller: {
    mobile: true,
    paths: { assets: '/' },
    createSprite: (_name: string, options: QuadOptions) => quad({ width: 34, height: 34, ...options }),
  } as unknown as ViewsAndUI,
} as CellRecord;

beforeAll(() => useTestFonts(makeTestFont('Test regular semibold bold light')));

/** With a green picture. */
function makeCell(name: CellClassName): Cell {
  const Class: CellClass = cellClasses[name];
  const cell = new Class(record);
  cell.setSize(SIZE, SIZE);
  cell.setResolution?.(SIZE, SIZE);
  // No picture is set here, so the material's colour alone is what `update` copies into the cell.
  textureTransfer.material.color.setHex(0x00ff00);
  cell.update?.();
  return cell;
}

/** From left to right: dark, the green picture, or the red cover. */
function look(cell: Cell): string {
  renderTo(renderer, new Scene().add(cell), camera, screen, true);
  const bytes = new Uint8Array(SIZE * 4);
  renderer.readRenderTargetPixels(screen, 0, 4, SIZE, 1, bytes);
  // Place 0.1 falls on pixel 6 of 64, whose four bytes begin at 24.
  return [0.1, 0.5, 0.9]
    .map((place) => Math.floor(place * SIZE) * 4)
    .map((at) => (bytes[at + 1]! > 128 ? 'green' : bytes[at]! > 128 ? 'red' : 'dark'))
    .join(' ');
}

test('the cover wipes over the cell from the left, and off it to the right', () => {
  const cell = makeCell('BasicCellClass');
  const { HIDDEN, COVERED, VISIBLE } = cell.states;
  const states = [HIDDEN, 0.25, COVERED, 0.75, VISIBLE].map((state) => {
    cell.setState(state);
    return look(cell);
  });
  expect(states).toEqual([
    'dark dark dark',
    'red dark dark',
    'red red red',
    'green green red',
    'green green green',
  ]);
  // An empty place hides the content, and turning it off must bring the same picture back without
  // another `update`.
  cell.setTriangleBlock!(true);
  expect(look(cell)).toBe('dark dark dark');
  cell.setTriangleBlock!(false);
  expect(look(cell)).toBe('green green green');
});

// The last two columns are the label's index and its right limit in the unit square: 0.25 + 22 /
// 445 is about 0.299, which is 22 pixels past the three-quarter mark.
test.each([
  ['message', 'NotificationCellClass', 0, 0.45],
  ["player's name", 'LeaderboardCellClass', 1, 0.45],
  ["opponent's name", 'WinsLossesCellClass', 1, 0.25 + 22 / 445],
] as const)('a long %s gets smaller letters, and a short one its full size back', (_, name, index, end) => {
  const cell = makeCell(name);
  cell.setSize(445, 75);
  const labels: Text[] = [];
  cell.traverse((part) => {
    if (part instanceof Text) labels.push(part);
  });
  const label = labels[index]!;
  // The long text stands between two short ones, so a scale left over from it would change the
  // last width.
  const widths = ['I', 'I'.repeat(100), 'I'].map((text) => {
    cell.content!.setLabels!(Object.assign(['1', '1', '1'], { [index]: text }));
    expect(label.position.x + label.width * label.scale.x).toBeLessThan(end + 0.001);
    return label.width * label.scale.x;
  });
  expect(widths[2]).toBe(widths[0]);
});

test.each(['CarSummaryCellClass', 'DealershipCellClass', 'StreetViewResultsCellClass'] as const)(
  'in a long row the texts of %s begin inside of it',
  (name) => {
    const cell = makeCell(name);
    cell.setSize(1000, 100);
    const starts: number[] = [];
    cell.traverse((part) => {
      if (part instanceof Text) starts.push(part.position.x);
    });
    // The unit square's left edge is at -0.5, however many pixels wide the row is.
    expect(Math.min(...starts)).toBeGreaterThan(-0.5);
  },
);

test.each(Object.keys(cellClasses) as CellClassName[])('%s frees what it holds on the GPU', (name) => {
  const use = () => {
    const cell = makeCell(name);
    cell.content?.setPencil?.(true);
    cell.content?.setLabels?.(['TITLE', 'MORE']);
    cell.setState(cell.states.VISIBLE);
    look(cell);
    cell.destroy();
    // Copied, because the renderer goes on counting in the same object: otherwise both results
    // would be one object and could not differ.
    return { ...renderer.info.memory };
  };
  // What all cells share is made for the first one.
  const before = use();
  expect(use()).toEqual(before);
});
