/** A part of the drivetrain that turns. */
export class Wheel {
  /** Turns a minute; negative the other way round. */
  rpm = 0;

  constructor(
    readonly mass: number,
    /** Metres. */
    public radius: number,
  ) {}
}

/** How much two wheels slip past each other at this difference of speeds: 0 holds them together, 1 lets go. */
export type SlipLookup = (difference: number) => number;

/** What joins two wheels: it passes the speed of the one on to the other. */
export abstract class DrivetrainInterface {
  constructor(
    protected readonly wheel1: Wheel,
    protected readonly wheel2: Wheel,
    protected readonly slipLookup: SlipLookup,
  ) {
    if (!wheel1) throw new Error('You must provide a wheel1');
    if (!wheel2) throw new Error('You must provide a wheel2');
    if (!slipLookup) throw new Error('You must provide a slipLookup');
  }

  forward(): void {
    this.mix(this.wheel1, this.wheel2);
  }

  backward(): void {
    this.mix(this.wheel2, this.wheel1);
  }

  protected abstract mix(from: Wheel, into: Wheel): void;
}

class Axel extends DrivetrainInterface {
  protected mix(from: Wheel, into: Wheel): void {
    into.rpm = from.rpm;
  }
}

class Clutch extends DrivetrainInterface {
  protected mix(from: Wheel, into: Wheel): void {
    const slip = this.slipLookup(Math.abs(from.rpm - into.rpm));
    into.rpm = from.rpm * (1 - slip) + into.rpm * slip;
  }
}

class Gear extends DrivetrainInterface {
  protected mix(from: Wheel, into: Wheel): void {
    into.rpm = (-from.rpm * from.radius) / into.radius;
  }
}

/** Wheels that rub: the lighter one gives way to the heavier one. */
class SlipGear extends DrivetrainInterface {
  protected mix(from: Wheel, into: Wheel): void {
    const mismatch = into.rpm * into.radius + from.rpm * from.radius;
    const share = into.mass / (from.mass + into.mass);
    const keep = 1 - this.slipLookup(mismatch);
    from.rpm -= (mismatch / from.radius) * share * keep;
    into.rpm -= (mismatch / into.radius) * (1 - share) * keep;
  }
}

type InterfaceClass = new (wheel1: Wheel, wheel2: Wheel, slipLookup: SlipLookup) => DrivetrainInterface;

const interfaceClasses = new Map<string, InterfaceClass>([
  ['Gear', Gear],
  ['Axel', Axel],
  ['SlipGear', SlipGear],
  ['Clutch', Clutch],
]);

export function createInterface(
  type: string,
  wheel1: Wheel,
  wheel2: Wheel,
  slipLookup: SlipLookup,
): DrivetrainInterface {
  const Interface = interfaceClasses.get(type);
  if (!Interface) throw new Error('You must provide a valid type');
  return new Interface(wheel1, wheel2, slipLookup);
}

/** Slows a wheel down, and never turns it round. */
export function applyFriction(wheel: Wheel, factor: number, sink: number): void {
  const { rpm } = wheel;
  wheel.rpm = rpm > 0 ? Math.max(0, rpm * factor - sink) : Math.min(0, rpm * factor + sink);
}
