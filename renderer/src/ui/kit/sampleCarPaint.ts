/*
 * Stands in for the paint of a car, so that menus can read and change colours without one. Three
 * materials keep their changes in memory and signal them, while the licence plate always reports
 * the same values and its setters do nothing.
 */
import { Signal } from '@talvino/signal';
import type { LicensePlateCustomData } from '../../controllers/car/LicensePlateController';
import { capitalizeFirstLetter } from '../../util/text-case';

const plate: LicensePlateCustomData = {
  text: 'TALVINO',
  textColor: 0x111522,
  plateColor: 0xffffff,
  textColorMatchesCar: 0,
  plateColorMatchesCar: 0,
};

/** Keeps the colours that menus give to a car which is not there. */
export const sampleCarPaint = {
  createMaterialApi() {},
  getApparentCarColorHex: () => 0xd84315,
  ...Object.assign({}, ...['carPaint', 'decalCarPaint', 'wheels'].map(createMaterial)),
  licensePlate: {
    onParamsChangedSignal: new Signal(),
    getParams: () => plate,
    setText: () => {},
    setTextColor: () => {},
    setPlateColor: () => {},
    setTextColorMatchesCar: () => {},
    setPlateColorMatchesCar: () => {},
  },
};

/**
 * The name becomes part of the member names: 'carPaint' gives onCarPaintMaterialChangedSignal and
 * getCarPaintMaterialParams. The three results are merged into one object, so the names must
 * differ.
 */
function createMaterial(name: string) {
  const key = capitalizeFirstLetter(name);
  const changed = new Signal();
  const record = { diffuse: '#2e80c9', topCoatFilterColor: '#eeeeee' };
  return {
    [`on${key}MaterialChangedSignal`]: changed,
    // Returns a copy, so a caller that alters it does not change the record.
    [`get${key}MaterialParams`]: () => ({ ...record }),
    [`change${key}Material`](change: object) {
      Object.assign(record, change);
      // Sent after the merge, so listeners that read the parameters get the new colours.
      changed.dispatch();
    },
    [`change${key}MaterialByName`]: (paint: string) => console.log('would apply', paint),
  };
}
