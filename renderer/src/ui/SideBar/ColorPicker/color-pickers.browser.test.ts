/*
 * Builds whole colour menus around a sample car and drives them through their parts: sliders by
 * their indicator's update, headings by onSelect, switches by setValue. What counts is mostly the
 * paint or plate record that comes out, and whether a change from outside finds its way back into
 * the menu without being sent out again. Each test calls params for itself. Time comes from a test
 * clock, so the test that taps headings advances it by frames.
 */
import { Color, OrthographicCamera } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../../testing/font';
import { useTestTime } from '../../../testing/time';
import { createSampleCarPaint } from '../../kit/createSampleCarPaint';
import { ColorPicker } from './ColorPicker';
import { ColorPickerLicensePlate } from './ColorPickerLicensePlate';
import { ColorPickerWheel } from './ColorPickerWheel';
import type { SlidersPanel } from './SlidersPanel';

const clock = useTestTime();
beforeEach(() => useTestFonts(makeTestFont('Test light semibold')));

const CAR = 0xd84315;
const params = () => {
  // The cast lets the sample stand in for the full controller; a menu that reads more of it needs
  // more put in here.
  const controller = { mobile: true, ...createSampleCarPaint() } as unknown as ViewsAndUI;
  const renderRegion = new InteractiveRenderRegion();
  return { controller, renderRegion, camera: new OrthographicCamera(), margin: { x: 18, y: 18 } };
};

/**
 * The panel holds a widget that holds the list, hence the two levels of sliders. Index 0 is hue, 1
 * saturation and 2 lightness.
 */
const drag = ({ sliders: { sliders } }: SlidersPanel, i: number, to: number) =>
  sliders[i]!.indicator.update!(to);

test('the sliders keep a hue through grey, and never reach black, white or the same red twice', () => {
  const { customPanel: panel } = new ColorPicker(params());
  const { sliders } = panel;
  const onUpdate = vi.fn();
  sliders.copyColor(new Color(0x808080));
  // Added after copyColor, so that the four calls expected below are those of the four drags.
  sliders.onColorUpdateSignal.add(onUpdate);
  // Pairs of a slider's index and the place it is dragged to, some of them beyond the track. The
  // colour carries over from one to the next: grey takes a trace of red, becomes a full red, then
  // goes nearly black and nearly white. The blue of 10 in ff0110 shows that the hue stops just
  // short of the full circle, where red would come again.
  const mixed = [
    [0, 1.2],
    [1, 2],
    [2, -1],
    [2, 1],
  ].map(([i, to]) => {
    drag(panel, i!, to!);
    return sliders.color.getHexString();
  });
  expect(mixed).toEqual(['817f7f', 'ff0110', '1a0002', 'fff5f5']);
  expect(onUpdate).toHaveBeenCalledTimes(4);
});

test('mixing a colour changes what belongs to the material, and does not move the sliders back', () => {
  const paint = params();
  const { customPanel } = new ColorPicker(paint);
  const hue = customPanel.sliders.sliders[0]!;
  // Calling the indicator's update does not move the slider's own value. If it differs at the end,
  // the change of the paint has come back and moved the slider.
  const { value } = hue;
  drag(customPanel, 0, 0.25);
  const { diffuse, metalBaseColor, topCoatFilterColor } = paint.controller.getCarPaintMaterialParams();
  // The metal base takes the mixed colour itself, while the top coat gets a light grey.
  expect([metalBaseColor, topCoatFilterColor]).toEqual([diffuse, '#eeeeee']);
  expect(hue.value).toBe(value);

  const wheels = params();
  // Wheels follow another rule than the body: here the top coat comes out as a mid grey.
  drag(new ColorPickerWheel(wheels).customPanel, 2, 0.5);
  expect(wheels.controller.getWheelsMaterialParams()).toMatchObject({
    diffuse: '#2e80c9',
    topCoatFilterColor: '#817e7e',
  });
});

test('the menu follows a paint that others choose, and tells when it opens whether the car is chrome', () => {
  const { controller, ...rest } = params();
  const menu = new ColorPicker({ controller, ...rest });
  const { customPanel, toggleSwitch } = menu;
  controller.changeCarPaintMaterial({ diffuse: '#00ff00', chromify: true });
  expect([customPanel.sliders.getHex(), toggleSwitch!.toggleSwitch.value]).toEqual([0x00ff00, 1]);
  controller.changeCarPaintMaterial({ chromify: false });
  // The switch does not follow when chrome is taken away from outside; it reads the paint again on
  // reset.
  expect(toggleSwitch!.toggleSwitch.value).toBe(1);
  const onChange = vi.fn();
  // Listens only from here on, so a call could come from nothing but the reset, which must set the
  // switch without writing to the paint.
  controller.onCarPaintMaterialChangedSignal.add(onChange);
  menu.reset();
  expect(toggleSwitch!.toggleSwitch.value).toBe(0);
  expect(onChange).not.toHaveBeenCalled();
});

test('however quickly headings are tapped, one panel is open in the end', () => {
  const { defaultPanel, customPanel } = new ColorPicker(params());
  // The first shy child speaks for its panel: 1 is open, 0 is closed.
  const opened = () =>
    [defaultPanel, customPanel].map(({ shyChildren }) => shyChildren[0]!.animationValue.valueRaw);
  expect(opened()).toEqual([1, 0]);
  // Twelve frames between taps against 120 at the end: the taps follow each other quickly, and
  // only the last wait is meant to let things settle. The last tap is on the default panel, so
  // that one has to be open.
  for (const panel of [customPanel, defaultPanel, customPanel, defaultPanel]) {
    panel.heading.onSelect!();
    clock.frame(12);
  }
  clock.frame(120);
  expect(opened()).toEqual([1, 0]);
  customPanel.heading.onSelect!();
  clock.frame(120);
  expect(opened()).toEqual([0, 1]);
});

test('a plate takes the colour of the car, and gives it back', () => {
  const { controller, ...rest } = params();
  const { plateNamePanel, plateColorPanel } = new ColorPickerLicensePlate({ controller, ...rest });
  // Read once and checked after every change below, so the test relies on getting the live record
  // and not a snapshot.
  const plate = controller.licensePlate.getParams();
  const matchColor = plateColorPanel.toggleSwitch!;
  matchColor.setValue(1);
  expect(plate).toMatchObject({ plateColor: CAR, plateColorMatchesCar: 1, textColor: 0x111522 });
  matchColor.setValue(0);
  expect(plate).toMatchObject({ plateColor: 0xffffff, plateColorMatchesCar: 0 });

  // Picking a colour by hand while the plate matches the car ends the match. Matching again brings
  // back the car's colour for the plate and leaves the text's alone.
  matchColor.setValue(1);
  plateColorPanel.sliders.setHex(0x00ff00);
  expect(plate).toMatchObject({ plateColor: 0x00ff00, plateColorMatchesCar: 0 });
  plateNamePanel.sliders.setHex(0x0000ff);
  matchColor.setValue(1);
  expect([plate.textColor, plate.plateColor]).toEqual([0x0000ff, CAR]);
});

test("another car's plate keeps its colours", () => {
  const { controller, ...rest } = params();
  const { plateColorPanel, plateNamePanel } = new ColorPickerLicensePlate({ controller, ...rest });
  // Matching is on before the other plate arrives, so the test would catch the old match, or a
  // slider following along, writing over the new colours.
  plateColorPanel.toggleSwitch!.setValue(1);
  const other = {
    text: 'OTHER',
    textColor: 0x00ff00,
    plateColor: 0x0000ff,
    textColorMatchesCar: 0,
    plateColorMatchesCar: 0,
  };
  controller.licensePlate.setParams(other);
  expect(controller.licensePlate.getParams()).toEqual(other);
  expect([plateNamePanel.sliders.getHex(), plateColorPanel.sliders.getHex()]).toEqual([0x00ff00, 0x0000ff]);
});
