/**
 * Ties the type codes in geometry files to typed array classes, for both directions. The reader
 * goes from code to class and the writer from array to code, so changing a number here makes files
 * already written unreadable or wrongly read.
 */
const constructors = {
  1: Int8Array,
  2: Uint8Array,
  3: Int16Array,
  4: Uint16Array,
  5: Int32Array,
  6: Uint32Array,
  7: Float32Array,
} as const;

export type ElementArray = InstanceType<(typeof constructors)[keyof typeof constructors]>;
type ElementConstructor = (typeof constructors)[keyof typeof constructors];

/** The codes by which geometry files name the type of their numbers. */
export const elementTypes = {
  getConstructor: (code: number): ElementConstructor | undefined =>
    constructors[code as keyof typeof constructors],
  getName: (code: number): string => elementTypes.getConstructor(code)?.name ?? 'unknown',
  // Object keys come back as strings, so a Uint16Array finds '4' and returns 4. A class outside
  // the table, such as Float64Array, throws.
  getCode(array: ElementArray): number {
    const entry = Object.entries(constructors).find(([, type]) => array instanceof type);
    if (!entry) throw new Error(`geometry files hold no ${(array as object).constructor.name}`);
    return Number(entry[0]);
  },
};
