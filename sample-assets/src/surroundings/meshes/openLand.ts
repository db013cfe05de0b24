/** Metres. Open land is seen from this height, and its floor reaches a little farther than its sky: no crack opens. */
export const openLand = { eye: 3.5, floorRadius: 238, skyRadius: 230 };
