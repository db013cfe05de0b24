/**
 * Light and shown values differ by this power alone. The app multiplies shown values, and with a pure power their
 * product is the shown product of the lights.
 */
export const DISPLAY_GAMMA = 2.2;
