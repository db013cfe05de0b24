/** A part of the drivetrain that turns. */
export class Wheel {
  /** Turns a minute; negative the other way round. */
  rpm = 0;
  /** All that joins it to others. */
  readonly interfaces: DrivetrainInterface[] = [];

  constructor(
    readonly name: string,
    readonly mass: number,
    /** Metres. */
    public radius: number,
  ) {}
}

/** How much two wheels slip past each other at this difference of speeds: 0 holds them together, 1 lets go. */
export type SlipLookup = (difference: number) => number;

export const InterfaceTypes = { Gear: 0, Axel: 1, SlipGear: 2, Clutch: 3 } as const;
type InterfaceType = keyof typeof InterfaceTypes;

interface InterfaceSettings {
  name: string;
  type: (typeof InterfaceTypes)[InterfaceType];
  wheel1: Wheel;
  wheel2: Wheel;
  slipLookup: SlipLookup;
}

/** What joins two wheels: it passes the speed of the one on to the other. */
export class DrivetrainInterface {
  readonly name: string;
  readonly type: InterfaceSettings['type'];
  readonly wheel1: Wheel;
  readonly wheel2: Wheel;
  readonly slipLookup: SlipLookup;

  constructor({ name, type, wheel1, wheel2, slipLookup }: InterfaceSettings) {
    if (!wheel1) throw new Error('You must provide a wheel1');
    if (!wheel2) throw new Error('You must provide a wheel2');
    if (!slipLookup) throw new Error('You must provide a slipLookup');
    this.name = name;
    this.type = type;
    this.wheel1 = wheel1;
    this.wheel2 = wheel2;
    this.slipLookup = slipLookup;
    wheel1.interfaces.push(this);
    wheel2.interfaces.push(this);
  }

  forward(): void {
    this.mix(this.wheel1, this.wheel2);
  }

  backward(): void {
    this.mix(this.wheel2, this.wheel1);
  }

  protected mix(_from: Wheel, _into: Wheel): void {
    throw new Error('Override this method.');
  }
}

class Axel extends DrivetrainInterface {
  protected override mix(from: Wheel, into: Wheel): void {
    into.rpm = from.rpm;
  }
}

class Clutch extends Axel {
  protected override mix(from: Wheel, into: Wheel): void {
    const slip = this.slipLookup(Math.abs(from.rpm - into.rpm));
    into.rpm = from.rpm * (1 - slip) + into.rpm * slip;
  }
}

class Gear extends DrivetrainInterface {
  protected override mix(from: Wheel, into: Wheel): void {
    into.rpm = (-from.rpm * from.radius) / into.radius;
  }
}

/** Wheels that rub: the lighter one gives way to the heavier one. */
class SlipGear extends Gear {
  protected override mix(from: Wheel, into: Wheel): void {
    const mismatch = into.rpm * into.radius + from.rpm * from.radius;
    const share = into.mass / (from.mass + into.mass);
    const keep = 1 - this.slipLookup(mismatch);
    from.rpm -= (mismatch / from.radius) * share * keep;
    into.rpm -= (mismatch / into.radius) * (1 - share) * keep;
  }
}

export const InterfaceClasses = { Gear, Axel, SlipGear, Clutch };

export function createInterface(
  type: string,
  settings: Omit<InterfaceSettings, 'type'>,
): DrivetrainInterface {
  if (!Object.hasOwn(InterfaceClasses, type)) throw new Error('You must provide a valid type');
  const known = type as InterfaceType;
  return new InterfaceClasses[known]({ ...settings, type: InterfaceTypes[known] });
}
