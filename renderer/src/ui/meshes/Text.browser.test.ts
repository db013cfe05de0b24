/*
 * These tests run Text against small made-up fonts, partly by drawing a letter with WebGL and
 * reading pixels back, partly by comparing its measurements. They cover the choice of font and
 * scale, late fonts, line breaking, pivots and default texts. The font cache and the device pixel
 * ratio are shared by the tests, so fonts are set anew before each one and stubbed globals are put
 * back after it.
 */
import { createPixelCamera, usePlainOutput } from '@talvino/engine';
import { Scene, type ShaderMaterial, WebGLRenderer } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { onLateFileSignal } from '../../util/askAgainLater';
import { fontCache } from '../../util/font-cache';
import { MaskedLabel } from './MaskedLabel';
import { Text, type TextOptions } from './Text';

beforeEach(() => useTestFonts());
afterEach(() => void vi.unstubAllGlobals());

const SIZE = 40;

/** What the four quarters of a letter look like whose upper left corner stands at (10, 20). */
function lookAt(text: Text): string[] {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  usePlainOutput(renderer);
  renderer.setPixelRatio(1);
  renderer.setSize(SIZE, SIZE);
  // Off the pixel grid on purpose: a bitmap font's text rounds 10.3 and 29.8 to 10 and 30 when
  // drawn at ratio 1. With the baseline at 30 and a size of 10, the letter's upper edge is at 20.
  text.position.set(10.3, 29.8, 1);
  renderer.render(new Scene().add(text), createPixelCamera(SIZE, SIZE));
  const gl = renderer.getContext();
  const pixel = new Uint8Array(4);
  const seen = [
    [12, 22],
    [17, 22],
    [12, 27],
    [17, 27],
  ].map(([x, y]) => {
    // WebGL counts rows from the bottom, so row 22 from the top is read as 40 - 1 - 22 = 17. The
    // one buffer is refilled by each read, which is why its values are joined into a string at
    // once.
    gl.readPixels(x!, SIZE - 1 - y!, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    return pixel.slice(0, 3).join();
  });
  renderer.dispose();
  return seen;
}

// Only the upper left quarter is inked, so a letter that is mirrored or upside down would show its
// colour in another place. 0x3366ff reads back as 51,102,255.
test.each([
  ['bitmap', undefined],
  ['distance field', true],
])('a letter of a %s font stands upright on its baseline, in its colour', (_kind, sdf) => {
  useTestFonts({ ...makeTestFont(), sdf });
  const text = new Text({ text: 'a', size: 10, pivot: { x: 0, y: 1 }, color: 0x3366ff, sdf });
  expect(lookAt(text)).toEqual(['51,102,255', '0,0,0', '0,0,0', '0,0,0']);
});

// The ratio takes part in choosing the font but not in the scale, which is the wanted size over
// the font's own. Size 15 at ratio 2 looks for 30 and finds 28, yet the scale is 15 / 28. Size 32
// is 4 away from both 28 and 36, and the earlier one wins.
test.each<[string, TextOptions, ratio: number, size: number, scale: number]>([
  ['the nearest to the size in device pixels', { size: 15 }, 2, 28, 15 / 28],
  ['the nearest to the size itself', { size: 15, noScale: true }, 2, 12, 15 / 12],
  ['the first of two that are equally near', { size: 32 }, 1, 28, 32 / 28],
  ['a face by a word of its name', { size: 15, weight: 'BOLD' }, 1, 20, 15 / 20],
  ['a distance field, whatever the ratio', { size: 15, sdf: true }, 3, 40, 15 / 40],
])('takes %s', (_what, options, ratio, size, scale) => {
  vi.stubGlobal('devicePixelRatio', ratio);
  useTestFonts(
    ...[12, 28, 36].map((each) => makeTestFont('Test Semibold', each)),
    makeTestFont('Test-Bold', 20),
    { ...makeTestFont('Test Semibold SDF', 40), sdf: true },
  );
  const text = new Text({ text: 'a', ...options });
  expect([text.font.info.size, text.sdfScale]).toEqual([size, scale]);
});

test('without fonts, or without the one that is asked for, there is no text', () => {
  expect(() => new Text({ weight: 'semi' })).toThrow('no font or weight by name: semi');
  fontCache.fonts = [];
  expect(() => new Text()).toThrow('trying to create a font before Renderer.init callback');
});

test('a text whose font could not be had looks as it should once that has come', () => {
  const make = () => {
    const text = new Text({ text: 'aaa bb', size: 5, letterSpacing: 1 });
    text.setWidth(30);
    return text;
  };
  fontCache.fonts = [];
  // With this flag an empty cache gives a text without letters in place of the error that the test
  // above expects.
  fontCache.isIncomplete = true;
  const early = make();
  expect(early.actualWidth).toBe(0);
  useTestFonts();
  fontCache.isIncomplete = false;
  // The fonts must be in place before this: the waiting text chooses again as soon as it hears the
  // signal, and goes on waiting if it still finds no glyphs.
  onLateFileSignal.dispatch();
  const measure = ({ layout, width, height }: Text) => [layout.linesTotal, width, height];
  expect(measure(early)).toEqual(measure(make()));
});

test('lines break at a width in units, and the pivot places the block', () => {
  vi.stubGlobal('devicePixelRatio', 2);
  const text = new Text({ text: 'aaa bb', size: 5, pivot: { x: 1, y: 0 } });
  const onChange = vi.fn();
  text.onTextChangeSignal.add(onChange);
  text.setWidth(20);
  text.setWidth(20);
  text.setText('aaa bb');
  // One call, from the first setWidth: the second finds the same wrap width, and setText finds the
  // same text, so neither updates anything.
  expect(onChange.mock.calls).toEqual([['aaa bb']]);
  expect([text.layout.linesTotal, text.width, text.actualWidth, text.height]).toEqual([2, 15, 15, 15]);
  // The last baseline lies one line and a base below the upper edge.
  expect(text.mesh.position.toArray()).toEqual([-15, 17.5, 0]);
});

test('a label hands its options on to the material that it is to have', () => {
  const { uniforms } = new MaskedLabel({ text: 'a', maskSize: 7 }).material as ShaderMaterial;
  expect(uniforms.maskSize!.value).toBe(7);
});

// An empty defaultText switches the enforcing off, so the blank stays in the third case as it does
// in the first.
test('an empty text gives way to the default one only where that is wished', () => {
  const shown = (options: TextOptions) => {
    const text = new Text({ text: 'a', ...options });
    text.setText(' ');
    return text.text;
  };
  expect([
    shown({}),
    shown({ enforceDefaultText: true }),
    shown({ enforceDefaultText: true, defaultText: '' }),
  ]).toEqual([' ', 'TEXT', ' ']);
});
