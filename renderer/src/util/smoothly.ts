/** Asks for an animated change without waiting for its end: without a callback it would be made at once. */
export const smoothly = (): void => {};
