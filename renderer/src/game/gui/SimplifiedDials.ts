/*
 * Draws the rev counter with its two needles and holds the speed digits and the gear display as
 * children. setRpm and setGear move a needle only part of the way, so they have to be called again
 * and again, once a frame, for it to arrive. setIdealShiftingRpms replaces the table that setGear
 * reads.
 */
import { AdditiveBlending, type Mesh, MultiplyBlending, Vector3 } from 'three';
import { MultiB3d, type MultiB3dLayer } from '../../contraptions/MultiB3d';
import { MultiCallback } from '../utils/MultiCallback';
import { GearIndicator } from './GearIndicator';
import type { InstrumentOptions } from './layers';
import { SpeedometerNumbers } from './SpeedometerNumbers';

const HIGHEST_RPM = 8200;
const PIVOT: [number, number] = [380, 484];
/** The share of their way that the needles go in one frame. */
const HASTE = 0.5;

/** Clockwise from where the needle is drawn, which is at 1000. */
const angleOf = (rpm: number) => 2 * Math.PI * (rpm / 12000 - 1 / 12);

/**
 * Each call halves the distance left: from 0 towards an angle of 1 it goes to 0.5, 0.75, 0.875.
 * The parent is turned, so the needle swings about the parent's origin.
 */
function turnTowards({ parent }: Mesh, angle: number): void {
  parent!.rotation.z += HASTE * (angle - parent!.rotation.z);
}

/** The rev counter, with the speed and the gear in its middle. It stands on the lower edge of the screen. */
export class SimplifiedDials extends MultiB3d {
  /**
   * With declare no field is made here, which could otherwise reset to undefined what the base
   * constructor has set.
   */
  declare readonly needleRpm: Mesh;
  declare readonly needleIdealShift: Mesh;
  readonly speedometerNumbers: SpeedometerNumbers;
  readonly gearIndicator: GearIndicator;
  readonly shifterPlusAttachPosition = new Vector3(3.5, -132, 0);
  readonly shifterMinusAttachPosition = new Vector3(3.5, -132, 0);
  /** When to shift, by the gear that is left. */
  private idealShiftingRpms: readonly number[] = [6500, 3500, 4000, 4500, 5000, 5500, 7500];

  constructor(options: InstrumentOptions) {
    const { colorShadows, redLight, colorGray, whiteLight } = options.colors;
    const plate = { pivot: PIVOT, blending: AdditiveBlending } satisfies Partial<MultiB3dLayer>;
    const needle = { color: redLight, blending: AdditiveBlending, renderDepth: 4 };
    const all = new MultiCallback(options.onReady);
    // Each call takes one more callback from the collector: one for the dial's own layers, one for
    // the digits and one for the gear.
    const parts = () => ({ ...options, onReady: all.another()! });
    super({
      ...parts(),
      layers: {
        tachShadows: {
          ...plate,
          svgFile: 'simplifiedDials/black',
          color: colorShadows,
          blending: MultiplyBlending,
          renderDepth: 5,
        },
        tachRed: { ...plate, svgFile: 'simplifiedDials/red', color: redLight, renderDepth: 1 },
        tachGray: {
          ...plate,
          svgFile: 'simplifiedDials/gray',
          color: colorGray,
          opacity: 0.3,
          renderDepth: 2,
        },
        tachWhite: { ...plate, svgFile: 'simplifiedDials/white', color: whiteLight, renderDepth: 3 },
        needleRpm: {
          ...needle,
          svgFile: 'simplifiedDials/needle',
          pivot: [408, 352.55],
          position: [0, -131.45],
        },
        needleIdealShift: {
          ...needle,
          svgFile: 'simplifiedDials/idealShiftIndicator',
          pivot: [380, 350],
          position: [0, -134],
        },
      },
    });
    this.speedometerNumbers = new SpeedometerNumbers({ ...parts(), scale: 0.8 });
    this.speedometerNumbers.position.y = -65;
    this.gearIndicator = new GearIndicator(parts());
    this.gearIndicator.position.y = -200;
    this.add(this.speedometerNumbers, this.gearIndicator);
  }

  getWidth(): number {
    return 800;
  }

  setIdealShiftingRpms(rpms: readonly number[]): void {
    this.idealShiftingRpms = rpms;
  }

  /**
   * The limits keep the needle's target between -30 degrees, for 0, and 216 degrees, for 8200.
   */
  setRpm(rpm: number): void {
    turnTowards(this.needleRpm, angleOf(Math.min(HIGHEST_RPM, Math.max(0, rpm))));
  }

  setSpeed(speed: number): void {
    this.speedometerNumbers.setValue(speed);
  }

  /**
   * In gear 1 the first table gives 3500, so 75 degrees less 90, which is -15. The gear must have
   * an entry: without one the angle is NaN, and since each turn adds to the last, the marker would
   * stay lost.
   */
  setGear(gear: number): void {
    this.gearIndicator.display(gear);
    // The marker is drawn at the top, a quarter turn from the needle.
    turnTowards(this.needleIdealShift, angleOf(this.idealShiftingRpms[gear]!) - Math.PI / 2);
  }
}
