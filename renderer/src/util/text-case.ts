/**
 * Converts names between the spellings used in code and those shown to people, and groups the
 * digits of numbers. The functions are pure and build on one another: camel case is Pascal case
 * with its first letter lowered, and Pascal case raises each word through the helper here. An
 * empty text stays empty.
 */
export const capitalizeFirstLetter = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

export const decapitalizeFirstLetter = (text: string): string => text.charAt(0).toLowerCase() + text.slice(1);

/**
 * Only first letters change, so "my CAR" gives "My CAR"; double spaces survive, as the empty piece
 * between them stays empty.
 */
export const capitalizeAllFirstLetters = (text: string): string =>
  text.split(' ').map(capitalizeFirstLetter).join(' ');

/** "body-kits" gives "BodyKits". */
export const makePascalCase = (text: string): string =>
  text
    .replace(/[-_]/g, ' ')
    .replace(/\w\S*/g, (word) => capitalizeFirstLetter(word.toLowerCase()))
    .replace(/\s/g, '');

/** "license-plates" gives "licensePlates". */
export const makeCamelCase = (text: string): string => decapitalizeFirstLetter(makePascalCase(text));

/** "hasCarsInGarage" gives "Has Cars In Garage". */
export const makeRegularForm = (text: string): string =>
  capitalizeFirstLetter(text.replace(/(?!^)[A-Z]/g, ' $&'));

/** "hasCars" gives "has cars". */
export const convertToSpaceDelimiter = (text: string): string =>
  text.replace(/(?<!^|\s)[A-Z]/g, ' $&').toLowerCase();

/** 7790034 gives "7,790,034"; for whole numbers from 0 on. */
export const prettyNumberString = (value: number | string): string =>
  String(value).replace(/\B(?=(\d{3})+$)/g, ',');
