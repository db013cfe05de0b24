/** What the renderer knows of the model's cars: the model brings the classes behind these. */

export interface CarPart {
  _id?: string;
  slug?: string;
  name?: string;
  category: string;
  type?: string;
  /** Path of the part's node in the car's scene tree. */
  meshId?: string | null;
  /** Paint, decal, wheel or plate parameters; the text form is "" when there are none. */
  customData?: object | string;
  content?: { title?: string };
  /** Asks for the paint to be taken anew from the library, by the part's slug. */
  resetByName?: boolean;
}

export interface CarParts {
  current: Record<string, CarPart>;
}

/** Everything that a car can be made of. */
export interface CarCatalogue {
  /** By category, in the order in which they are listed. */
  parts: Record<string, CarPart[]>;
}

export interface CarImages {
  small: string | null;
  medium: string | null;
  large: string | null;
}

export interface CarRecord {
  id: number | '';
  name: string;
  model: string;
  parts?: Partial<CarParts>;
  environment: { slug: string };
  images?: CarImages;
  /** Picture shown in lists. */
  url?: string;
  /** Date and time as text, which sorts by age. */
  dateAdded?: string;
  public?: boolean;
  copyable?: boolean;
  user?: { id?: number | string; first_name?: string; last_name?: string; profile_image?: string } | string;
}

/** The car that the app shows and edits. */
export interface CurrentCar extends CarRecord {
  /** The car's look when it was last saved or loaded. */
  currentCarHash?: string;
  hashCar(): string;
  hasCarChanged(): boolean;
  /** The car as it is now, unsaved changes too, to be loaded again after others. */
  toRecord(): CarRecord;
  newCar(model: string): void;
  deleteCar?(callback: (deleted: boolean) => void): void;
  /** Makes a sheet that describes the car. */
  downloadPDF?(callback: (address: string) => void, onFailure: () => void): void;
  /** Sends the picture that is to be printed, and calls back with its address. The user hears of a failure. */
  rezeziRequest?(
    request: { url: string; method: 'POST'; json: { carHash: string; carId: number | '' } },
    callback: ((address: string) => void) & { onError?: () => void },
  ): void;
  saveSnapshot?(): void;
  loadSnapshot?(): CarPart[];
  getPartsSnapshotDiff?(): CarPart[];
}
