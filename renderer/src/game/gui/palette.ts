import { Color } from 'three';

/** Lights show these very objects. What exceeds 1 is cut off when drawn, so lights dim to purer ones. */
export const createPalette = () => ({
  redLight: new Color(2, 0.2, 0.01),
  whiteLight: new Color(0.85, 2, 4),
  greenLight: new Color(0.1, 0.9, 0.05),
  blueLight: new Color(0.02, 0.6, 0.9),
  gasPedalWhite: new Color(0.85, 2, 4),
  gasPedalBlue: new Color(0.02, 0.6, 0.9),
  gasPedalRed: new Color(2, 0.2, 0.01),
  colorShadows: new Color(0.3, 0.3, 0.3),
  colorGray: new Color(1, 1, 1),
});

export type Palette = ReturnType<typeof createPalette>;
