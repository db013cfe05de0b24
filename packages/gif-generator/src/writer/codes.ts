/** Codes 0 to 255 are single colours; those after these two are strings of colours. */
export const CLEAR = 256;
export const END = 257;
export const FIRST = 258;
export const LIMIT = 4096;
