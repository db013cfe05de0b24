/** Pictures that can be laid onto the paint, and their names. The letter tells from where they are projected. */
export const decals: Record<string, string> = {
  comboA2: 'Hockey Stick',
  comboA3: 'Sill',
  comboA5: 'Javelin',
  comboA7: 'Strobe',
  comboA9: 'Contour',
  comboA10: 'Chequered',
  comboA11: 'Brush',
  comboA12: 'Claw',
  comboA13: 'Honeycomb',
  comboA14: 'Shards',
  comboA15: 'Bolt',
  comboA16: 'Chevron',
  comboB1: 'Twin',
  comboB2: 'Solo',
  comboB3: 'Offset',
  comboB4: 'Tuxedo',
  comboB5: 'Spectrum',
  comboB6: 'Slipstream',
  comboB8: 'Ghost',
  comboB12: 'Fork',
  comboC1: 'Vosk',
  'comboA19-6320000': 'Flames',
  'comboA20-6320000': 'Swell',
  'comboB14-6320000': 'Rails',
  comboC2: 'Number 27',
  comboA21: 'Dazzle',
};

const PROJECTORS: Record<string, number> = { B: 0, C: 1, A: 2 };
export const projectorOf = (decal: string): number => PROJECTORS[decal.charAt('combo'.length)]!;
