import type { CarPart } from '@talvino/renderer/car-types';
import { hashCar, newKey } from '@talvino/renderer/util/hashes';
import { Signal } from '@talvino/signal';
import { rendererLink } from '../rendererLink';
import { Car } from './Car';
import { CarData } from './CarData';
import { copyParts, type PartChange, type Parts } from './Parts';
import { describePaint, type NamedPaint } from './paint-names';

const NAME_LENGTH = { min: 3, max: 30 };

/** A car that is being changed: it knows what was saved and what is only tried on, and tells of every change. */
export class EditedCar extends Car {
  loaded = false;
  currentCarHash?: string;
  snapshot?: Record<string, CarPart>;

  readonly changedSignal = new Signal<[car: Car]>();
  readonly carDataUpdated = new Signal<[car: Car, record: object]>();
  readonly partsChangedSignal = new Signal<[change?: PartChange]>();

  /** By this the server knows a car whose id was lost on its way here. */
  creationKey = newKey();
  private stopWatching?: () => void;

  override init(record: Parameters<Car['init']>[0]): void {
    if ('changedSignal' in record) {
      console.error('The current car cannot be loaded into itself.');
      return;
    }
    this.creationKey = record.creationKey ?? newKey();
    this.loaded ||= Object.keys(record).length > 0;
    this.snapshot = undefined;
    // The hash tells what was saved: the same car with unsaved changes must keep counting as changed.
    const isSameCar = record.id && record.id === this.id;
    this.currentCarHash = record.currentCarHash ?? (isSameCar ? this.currentCarHash : undefined);
    super.init(record);
    // Changes belong to the garage's car only once they are saved.
    if (this.parts === record.parts) this.parts = this.parts.copy();
    this.watch(this.parts);
  }

  load(record: Parameters<Car['init']>[0]): void {
    this.init(record);
    this.changedSignal.dispatch(this);
    this.carDataUpdated.dispatch(this, record);
  }

  /** The car as it is now, unsaved changes too, to be loaded again after others. */
  toRecord() {
    return {
      id: this.id,
      user: this.user,
      name: this.name,
      model: this.model,
      public: this.public,
      copyable: this.copyable,
      shares: this.shares,
      images: this.images,
      captureImages: this.captureImages,
      creationKey: this.creationKey,
      currentCarHash: this.currentCarHash,
      environment: { slug: this.environment.slug },
      parts: this.parts.copy(),
    };
  }

  /** Starts afresh from what an edition comes with. */
  newCar(edition: string): void {
    const parts = copyParts(CarData.vehicles[edition]?.defaults ?? {});
    if (parts.colors) parts.colors.resetByName = true;
    this.init({ model: edition, parts });
    this.changedSignal.dispatch(this);
  }

  /** The catalogue has come after the car: only now is known what that is made of. */
  complete(): void {
    const { current } = this.parts;
    if (!Object.keys(current).length) {
      this.newCar(this.model);
      return;
    }
    this.build(current);
    this.watch(this.parts);
    this.changedSignal.dispatch(this);
  }

  setName(name?: string): boolean {
    if (!name || name.length < NAME_LENGTH.min || name.length > NAME_LENGTH.max) {
      console.error('name too short.');
      return false;
    }
    this.name = name;
    rendererLink.renderer?.nameCar(name);
    return true;
  }

  hashCar(): string {
    this.currentCarHash = hashCar(this, true);
    return this.currentCarHash;
  }

  hasCarChanged(): boolean {
    return this.currentCarHash !== undefined && hashCar(this) !== this.currentCarHash;
  }

  // What the paint, wheel and plate tools change.

  saveCarPaint(paint: NamedPaint): void {
    this.savePaint('colors', paint);
  }

  saveDecalCarPaint(paint: NamedPaint): void {
    this.savePaint('decal-colors', paint);
  }

  saveWheelsMaterialPaint(metal: object): void {
    const { wheels, 'wheels-custom-material': nextWheels } = this.parts.current;
    if (wheels) wheels.customData = metal;
    // The next wheels take this finish too.
    if (nextWheels) nextWheels.customData = { ...metal };
    this.partsChangedSignal.dispatch();
  }

  /** The plate's editor has a record of its own. */
  saveLicensePlate(): void {
    const controller = rendererLink.renderer?.controller;
    const plate = controller?.licensePlate?.getParams();
    if (plate) controller?.dataProvider.commitLicensePlateCustomData({ ...plate });
  }

  // Trying parts on, and going back.

  saveSnapshot(): void {
    this.snapshot = { ...this.parts.current };
  }

  loadSnapshot(): CarPart[] {
    const { snapshot } = this;
    if (!snapshot) return [];
    const { current } = this.parts;
    for (const category of Object.keys(current)) {
      const before = snapshot[category];
      if (before) current[category] = before;
      else delete current[category];
    }
    return Object.values(current);
  }

  getPartsSnapshotDiff(): CarPart[] {
    const { current } = this.parts;
    return Object.entries(this.snapshot ?? {})
      .filter(([category, part]) => current[category] !== part)
      .map(([, part]) => part);
  }

  /** The first set of parts comes before the signals do, so that the signal is looked up with each change. */
  private watch(parts: Parts): void {
    this.stopWatching?.();
    const announce = (change: PartChange) => this.partsChangedSignal.dispatch(change);
    parts.on('change', announce);
    this.stopWatching = () => parts.remove('change', announce);
  }

  private savePaint(category: string, paint: NamedPaint): void {
    this.parts.set({ customData: paint, category, ...describePaint(paint) });
    this.partsChangedSignal.dispatch();
  }
}
