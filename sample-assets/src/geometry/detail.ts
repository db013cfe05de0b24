/**
 * Shapes are made finely or coarsely as a whole. A kind of asset says so once, in its own thread, before it makes
 * anything.
 */
export const detail = { isCoarse: false };
