/*
 * Builds a plain object with the paint and plate methods that a menu calls, with its state held in
 * closures. A setter merges a partial change into its record and then dispatches a signal without
 * arguments, so a listener has to read the new values back through the matching getter.
 */
import { Signal } from '@talvino/signal';
import type { LicensePlateCustomData } from '../../controllers/car/LicensePlateController';
import { capitalizeFirstLetter } from '../../util/text-case';

/** Keeps the colours that menus give to a car which is not there. */
export function createSampleCarPaint() {
  return {
    createMaterialApi() {},
    getApparentCarColorHex: () => 0xd84315,
    licensePlate: createPlate(),
    ...createMaterial('carPaint'),
    ...createMaterial('decalCarPaint'),
    ...createMaterial('wheels'),
  };
}

function createMaterial(name: string): object {
  // The key becomes part of the member names: `carPaint` gives `getCarPaintMaterialParams` and
  // `changeCarPaintMaterial`.
  const key = capitalizeFirstLetter(name);
  const changed = new Signal();
  const record = { diffuse: '#2e80c9', metalBaseColor: '#2e80c9', topCoatFilterColor: '#eeeeee' };
  return {
    [`on${key}MaterialChangedSignal`]: changed,
    // Returns a copy, so editing the result leaves the record alone; the plate's `getParams` hands
    // out its live object.
    [`get${key}MaterialParams`]: () => ({ ...record }),
    [`change${key}Material`](change: object) {
      Object.assign(record, change);
      changed.dispatch();
    },
    [`change${key}MaterialByName`]: (paint: string) => console.log('would apply', paint),
  };
}

function createPlate() {
  const params: LicensePlateCustomData = {
    text: 'TALVINO',
    textColor: 0x111522,
    plateColor: 0xffffff,
    textColorMatchesCar: 0,
    plateColorMatchesCar: 0,
  };
  const onParamsChangedSignal = new Signal();
  const setParams = (changes: Partial<LicensePlateCustomData>) => {
    Object.assign(params, changes);
    onParamsChangedSignal.dispatch();
  };
  return {
    onParamsChangedSignal,
    getParams: () => params,
    setParams,
    // Keeps the first eight characters, so 'NIGHT OWLS' becomes 'NIGHT OW'; text given straight to
    // `setParams` is not cut.
    setText: (text: string) => setParams({ text: text.slice(0, 8) }),
    setTextColor: (textColor: number) => setParams({ textColor }),
    setPlateColor: (plateColor: number) => setParams({ plateColor }),
    setTextColorMatchesCar: (textColorMatchesCar: number) => setParams({ textColorMatchesCar }),
    setPlateColorMatchesCar: (plateColorMatchesCar: number) => setParams({ plateColorMatchesCar }),
  };
}
