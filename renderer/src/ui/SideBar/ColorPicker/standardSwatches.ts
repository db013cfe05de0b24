import type { SwatchTable } from './SwatchesWidget';

/** Paints for bodies and decals. The library knows what each is made of; here is what its sample shows. */
export const paintSwatches: SwatchTable = {
  'quill-silver': '#dedede',
  'cinder-red': '#ff0000',
  'kiln-orange': '#ff6800',
  'saffron-yellow': '#f7de26',
  'harbor-blue': '#110f77',
  moss: '#002d08',
  'garnet-red-tinted-metallic': '#620c0c',
  'chalk-white': '#ffffff',
  basalt: '#a29c92',
  black: '#252525',
};

export const wheelSwatches: SwatchTable = {
  'anodized-aluminum': '#eeeeee',
  'anodized-aluminum-dark': '#aaaaaa',
  gold: '#f7de26',
  chrome: '#cccccc',
  'chrome-dark': '#666666',
};
