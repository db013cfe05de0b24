/*
 * Runs the three paint decorators together on a controller of plain objects with real shader
 * materials, and checks both the uniforms and the records read back. Materials, parts and a small
 * library are built afresh before each test, since the tests change them. The decorators reach one
 * another through the controller, so one change of paint may pass through the library and come
 * back as a second.
 */
import { Signal } from '@talvino/signal';
import { CubeTexture, type Texture } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { type CubeMaps, cubeMapNames } from '../../materials/CarMaterialLibrary';
import { createCarPaintWithDecals, createChrome2 } from '../../materials/factory';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarPaintDecorator } from './CarPaintDecorator';
import { CarPaintLibraryDecorator } from './CarPaintLibraryDecorator';
import { MetalPaintDecorator } from './MetalPaintDecorator';
import type { CarPaintMaterialParams } from './paint-records';

// This loader never calls back, so the library stays empty until `setCarPaintLibrary` fills it,
// and no retry starts.
vi.mock('../../util/loadJson', () => ({ loadJson() {} }));

/**
 * `finish` is spread last, so it can replace any field above it, even the colours.
 */
const paint = (environment: string, diffuse: string, finish: Partial<CarPaintMaterialParams>) => ({
  diffuse,
  metalBaseColor: diffuse,
  cubemapDiffuseReflectivity: 1,
  metalBaseReflectivity: 0.95,
  cubemapDiffuseMetalBaseMix: 0.25,
  topCoatReflectivity: 1,
  topCoatFilterColor: '#ffffff',
  fresnelPower: 4,
  fresnelMin: 0.18,
  environment,
  ...finish,
});
const wheels = { diffuse: '#ffffff', topCoatFilterColor: '#ffffff', topCoatReflectivity: 1, chromify: false };

let controller: ViewsAndUI;
let uniform: (name: string) => unknown;
let parts: Record<string, { category: string; customData: unknown }>;

beforeEach(() => {
  const carPaint = createCarPaintWithDecals({});
  const wheelsMaterial = createChrome2({});
  parts = {};
  const cubeMaps = Object.fromEntries(cubeMapNames.map((name) => [name, new CubeTexture()])) as CubeMaps;
  controller = {
    paths: { assets: '/' },
    currentEnvironmentName: 'tarmac',
    onPartChangedSignal: new Signal(),
    dataProvider: { getCurrentPart: (category: string) => parts[category] },
    carMaterials: {
      carPaint,
      // The listener for changed parts asks for `wheelsMaterial`, so the test goes by the
      // beginning of the name.
      getMaterial: (name: string) => (name.startsWith('wheels') ? wheelsMaterial : undefined),
    },
    environment: { cubeMaps, getEnvMapName: (map: Texture) => cubeMapNames.find((n) => cubeMaps[n] === map) },
  } as unknown as ViewsAndUI;
  uniform = (name) => {
    const { value } = carPaint.uniforms[name]!;
    return typeof value === 'number'
      ? Number(value.toFixed(2))
      : value.toArray().map((v: number) => +v.toFixed(2));
  };
  CarPaintDecorator(controller);
  MetalPaintDecorator(controller);
  CarPaintLibraryDecorator(controller);
  controller.setCarPaintLibrary({
    red: {
      tarmac: paint('tarmac', '#cc0000', {}),
      night: paint('night', '#cc0000', { metalBaseReflectivity: 0.5, fresnelMin: 0.3 }),
    },
    'garnet-red-tinted-metallic': { tarmac: paint('tarmac', '#330000', { fresnelPower: 2 }) },
    'anodized-aluminum': { tarmac: wheels },
  });
});

test('a record that is read back and applied again changes nothing', () => {
  // The old names carry values unlike the new ones, 3 against 4 for the power and 0.9 against 0.18
  // for the minimum, so a wrong precedence would show.
  controller.changeCarPaintMaterial({
    ...paint('tarmac', '#336699', { chromify: true, metalBaseReflectivity: 0.4 }),
    topCoatFresnelMin: 0.9,
    topCoatFresnel: 3,
  });
  // The uniforms change in place, so the test compares text: two references to them would be equal
  // whatever happened.
  const read = () => [controller.carMaterials.carPaint.uniforms, controller.getCarPaintMaterialParams()];
  const before = JSON.stringify(read());
  controller.changeCarPaintMaterial(controller.getCarPaintMaterialParams());
  expect(JSON.stringify(read())).toBe(before);
  // Old names count only where the new ones lack.
  expect(controller.getCarPaintMaterialParams()).toMatchObject({ fresnelPower: 4, fresnelMin: 0.18 });
});

test('chrome takes its tint from the colour and leaves the record as it was', () => {
  // Taken once, before any change: the last check passes only if the swatch stays the same object.
  const { carPaintSwatchColor } = controller;
  controller.changeCarPaintMaterial(paint('tarmac', '#000000', { topCoatReflectivity: 0.3 }));
  controller.changeCarPaintMaterial({ chromify: true });
  expect(uniform('topCoatFilterColor')).toEqual([0.69, 0.69, 0.69]);
  expect([uniform('fresnelMin'), uniform('fresnelRange')]).toEqual([0.85, 0.15]);
  expect(controller.getCarPaintMaterialParams()).toMatchObject({
    fresnelMin: 0.18,
    topCoatReflectivity: 0.3,
  });

  controller.changeCarPaintMaterial({ diffuse: '#ff8000', metalBaseColor: '#ff8000' });
  // 0x80 is 128, and 128 / 255 doubled is 1.004, which `uniform` rounds to 1; the swatch is
  // checked for the finer value.
  expect(uniform('diffuse')).toEqual([2, 1, 0]);
  // Doubled channels keep their hue.
  expect(controller.getApparentCarColorHex().toString(16)).toBe('ff8000');
  expect(carPaintSwatchColor.g).toBeCloseTo(1.004, 3);
});

test('in other surroundings a paint takes the finish that it has there, and keeps its colour', () => {
  const names: string[] = [];
  controller.onCarPaintMaterialChangedSignal.add(() =>
    names.push(controller.getCarPaintMaterialParams().environment),
  );
  // Only the colour is foreign, the finish equals that of `red` on tarmac. So the night finish of
  // `red` has to follow, with the green kept.
  controller.changeCarPaintMaterial(paint('tarmac', '#00ff00', {}));
  expect(controller.getCarPaintMaterialParams()).toMatchObject({
    paintName: 'Custom Color',
    standardColor: false,
  });
  controller.currentEnvironmentName = 'night';
  controller.updateCarPaintForEnvironment();
  expect(controller.getCarPaintMaterialParams()).toMatchObject({
    diffuse: '#00ff00',
    metalBaseReflectivity: 0.5,
    fresnelMin: 0.3,
    environment: 'night',
  });
  // A paint of the library is told twice: as given, and as it looks here.
  names.length = 0;
  // The record is for tarmac while the night is current. The first signal comes from the change
  // itself, the second from the correction to the night finish; the correction does not start
  // another, so there is no third.
  controller.changeCarPaintMaterial(paint('tarmac', '#cc0000', {}));
  expect(names).toEqual(['tarmac', 'night']);
  expect(controller.getCarPaintMaterialParams()).toMatchObject({ paintName: 'red', standardColor: true });
  controller.currentEnvironmentName = 'rezezi3';
  controller.updateCarPaintForEnvironment();
  expect(controller.getCarPaintMaterialParams().environment).toBe('tarmac');
});

test('a paint that leaves things out looks the same when it is read and applied again', () => {
  // The colours and the fresnel values are left out. Reading must give values that produce the
  // look already shown, or the second round would differ.
  controller.changeCarPaintMaterial({ metalBaseReflectivity: 0.5 });
  const look = () => ['metalBaseColor', 'fresnelMin', 'fresnelRange'].map(uniform);
  const first = look();
  controller.changeCarPaintMaterial(controller.getCarPaintMaterialParams());
  expect(look()).toEqual(first);
});

test.each([
  // Eight for each unit of colour that it is off, up to 0.8.
  ['#cc0000', 'red'],
  ['#cc1900', 'red'],
  ['#cc1a00', undefined],
])('%s counts as %s', (diffuse, name) => {
  // 0x19 is 25, and 25 / 255 × 8 = 0.784 stays below the limit; 0x1a gives 0.816, so no paint is
  // returned.
  expect(controller.getClosestStandardCarPaint(paint('tarmac', diffuse, {}))?.name).toBe(name);
});

test('paints are found under their older names, and others are refused', () => {
  const { getMaterialParamsByName: find } = controller;
  expect(find('garnet-red-metallic-tinted-clear-coat')).toBe(find('garnet-red-tinted-metallic'));
  controller.currentEnvironmentName = 'city';
  // No paint here has a finish for `city`: the first call stores a copy of the tarmac one, and the
  // second returns that same object.
  expect(find('red')).toBe(find('red'));
  // Plain objects inherit `constructor`, so a lookup that did not insist on own keys would find
  // something.
  expect(() => find('constructor')).toThrow('There is no paint named constructor');
});

test('wheels that bring no finish get the usual one, unless the user has chosen', () => {
  parts.wheels = { category: 'wheels', customData: {} };
  parts['wheels-custom-material'] = { category: 'wheels-custom-material', customData: '' };
  // Neither record holds a finish at this point, so the usual one has to come from the library.
  controller.onPartChangedSignal.dispatch('wheels', 3);
  expect(controller.getWheelsMaterialParams().diffuse).toBe(wheels.diffuse);
  // The list of wheels only tries them on.
  expect(parts.wheels.customData).toEqual({});

  // Stores the finish under `wheels-custom-material`, from where the next wheels have to get it.
  controller.changeWheelsMaterial({ ...wheels, topCoatFilterColor: '#102030', topCoatEnvMap: 'topCoat' });
  const own = parts['wheels-custom-material'].customData;
  expect(own).toMatchObject({ topCoatFilterColor: '#102030' });
  parts.wheels.customData = '';
  controller.onPartChangedSignal.dispatch('wheels', 4);
  expect(controller.getWheelsMaterialParams()).toMatchObject({
    topCoatFilterColor: '#102030',
    topCoatEnvMap: 'topCoat',
  });
  // A finish in the wheels' own record would win when the car is shown again.
  expect(parts.wheels.customData).toBe('');
});
