/*
 * Tests the number plate with a real WebGL renderer and a test font, while the rest of the
 * controller is faked. Frames and paint changes happen only when a test dispatches their signals.
 * Draws are counted through the signal that goes out once for each of them.
 */
import { Signal } from '@talvino/signal';
import { WebGLRenderer } from 'three';
import { beforeEach, expect, type Mock, test, vi } from 'vitest';
import { makeTestFont, useTestFonts } from '../../testing/font';
import type { ViewsAndUI } from '../ViewsAndUI';
import { LicensePlateController } from './LicensePlateController';

// The relief picture never arrives, so it cannot plan a draw that would upset the count.
vi.mock('../../util/three-load-texture', () => ({ threeLoadTexture() {} }));

useTestFonts({ ...makeTestFont('Test Condensed'), sdf: true });
const CAR_COLOR = 0x123456;
const paintChanged = new Signal();
const frame = new Signal();
let plate: LicensePlateController;
let renders: Mock<() => void>;

beforeEach(() => {
  const fontsReady = new Signal();
  const fake = {
    view: { renderer: new WebGLRenderer() },
    paths: { assets: '/' },
    carMaterials: { licensePlateMaterial: { uniforms: { map: {}, normalMap: {} } } },
    onFontsReadySignal: fontsReady,
    onEnterFrameSignal: frame,
    onCarPaintMaterialChangedSignal: paintChanged,
    getApparentCarColorHex: () => CAR_COLOR,
  };
  plate = new LicensePlateController(fake as object as ViewsAndUI);
  fontsReady.dispatch();
  // The first frame sets the plate up and the second lets its first draw happen, before counting
  // starts.
  frame.dispatch();
  frame.dispatch();
  renders = vi.fn<() => void>();
  plate.onParamsChangedSignal.add(renders);
});

test('all changes of a frame are drawn together, and what stays the same is not drawn', () => {
  plate.setText('talv-i no');
  plate.setTextColor(0xff0000);
  plate.setPlateColor(0x00ff00);
  frame.dispatch();
  // What was kept of 'talv-i no' after upper-casing and cutting to eight characters, so nothing
  // changes.
  plate.setText('TALV-I N');
  plate.setPlateColor(0x00ff00);
  frame.dispatch();
  expect(renders).toHaveBeenCalledOnce();
  expect(plate.getText()).toBe('TALV-I N');
});

test('a colour follows the car until it is switched off, by whichever name for on and off', () => {
  plate.setTextColorMatchesCar(1);
  // 1 and true both mean on, so the listener is not added again.
  plate.setTextColorMatchesCar(true);
  expect(plate.getParams().textColor).toBe(CAR_COLOR);
  plate.setTextColor(0);
  paintChanged.dispatch();
  expect(plate.getParams().textColor).toBe(CAR_COLOR);
  // A record without switches has them off.
  plate.setParams({ textColor: 0 });
  // The colour stays 0, as the switch no longer listens to the paint.
  paintChanged.dispatch();
  expect(plate.getParams()).toMatchObject({ textColor: 0, textColorMatchesCar: undefined });
});
