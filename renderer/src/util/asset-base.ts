/** Root of the assets, for the few modules that live outside the controller; set when that is made. */
export const assetBase = { path: '/assets/' };
