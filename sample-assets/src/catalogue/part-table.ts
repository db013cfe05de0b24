/** One thing to choose in a category: the name of its design, and what the app calls it. */
type Choice = [design: string, title: string, type?: 'vosk' | 'concept' | 'aftermarket'];

/**
 * One row stands for one category, and the other tables refer to it by text alone: bodyKits and
 * Edition.parts are records from string to string, so a misspelt slug or design there still
 * compiles. The eight rows at the table's end come from one map, which uses each slug as its name
 * too and gives it a single 'standard' choice; a category that is to offer more must leave that
 * list for a row of its own.
 */
export interface PartCategoryRow {
  /**
   * Key of the category in bodyKits and in an edition's parts. It must be unique, as
   * Object.fromEntries keeps only the last of two equal keys when the street kit is built. That
   * kit also leaves out 'body-kits' and 'license-plates' by comparing this text, so after a rename
   * in the row alone the category would join the kit.
   */
  slug: string;
  /**
   * Free to differ from the slug, as with 'body', which is called 'Roof'; no lookup in these
   * tables goes by it.
   */
  name: string;
  /** Always on the car, or shown to developers only: not in the lists. */
  hidden?: true;
  /**
   * Order matters and at least one entry is needed: the street kit takes choices[0] of each
   * category it covers, and an empty array there would throw while the module loads. Moving
   * 'vents' to the front of hood would turn the street kit's hood from 'crease' into 'vents', and
   * with it the hoods of Vimbra and Pelso, whose parts name none. Designs are unique only within
   * their category: 'blade' is a fog lamp, a side splitter and a tail lamp, so a design has to
   * travel with its slug.
   */
  choices: Choice[];
}

/** Every category whose parts are pieces of the car. The first choice comes with an edition that says nothing else. */
export const partTable: PartCategoryRow[] = [
  {
    slug: 'badges-back',
    name: 'Badges',
    choices: [
      ['emblem', 'Talvino Emblem', 'vosk'],
      ['bars', 'Three Bars', 'vosk'],
      ['ring', 'Open Ring', 'aftermarket'],
    ],
  },
  {
    slug: 'body',
    name: 'Roof',
    choices: [
      ['painted', 'Painted Roof', 'vosk'],
      ['black', 'Black Roof', 'vosk'],
      ['glass', 'Glass Roof', 'concept'],
    ],
  },
  {
    slug: 'body-kits',
    name: 'Body Kits',
    choices: [
      ['no-body-kit-in-particular', 'No Body Kit', 'vosk'],
      ['street', 'Street', 'vosk'],
      ['aero', 'Aero', 'concept'],
      ['track', 'Track', 'aftermarket'],
    ],
  },
  {
    slug: 'exhausts',
    name: 'Exhausts',
    choices: [
      ['quad', 'Four Round', 'vosk'],
      ['centre', 'Twin Centre', 'aftermarket'],
      ['wide', 'Wide Slots', 'concept'],
    ],
  },
  {
    slug: 'foglights-lower',
    name: 'Fog Lamps',
    choices: [
      ['blade', 'Light Blade', 'vosk'],
      ['round', 'Round Lamps', 'aftermarket'],
      ['triple', 'Three Bars', 'concept'],
    ],
  },
  {
    slug: 'front-splitters',
    name: 'Front Splitters',
    choices: [
      ['lip', 'Slim Lip', 'vosk'],
      ['deep', 'Deep Lip', 'aftermarket'],
      ['race', 'Race Plate', 'concept'],
    ],
  },
  {
    slug: 'grilles-lower',
    name: 'Lower Grilles',
    choices: [
      ['bars', 'Horizontal Bars', 'vosk'],
      ['mesh', 'Honeycomb', 'vosk'],
      ['slats', 'Upright Slats', 'concept'],
    ],
  },
  {
    slug: 'grilles-upper',
    name: 'Upper Grilles',
    choices: [
      ['visor', 'Dark Visor', 'vosk'],
      ['slim', 'Slim Grille', 'vosk'],
      ['hex', 'Tall Honeycomb', 'aftermarket'],
      ['planes', 'Dive Planes', 'concept'],
    ],
  },
  {
    slug: 'hood',
    name: 'Hoods',
    choices: [
      ['crease', 'Twin Crease', 'vosk'],
      ['vents', 'Heat Vents', 'aftermarket'],
      ['dome', 'Power Dome', 'concept'],
    ],
  },
  {
    slug: 'mirrors',
    name: 'Mirrors',
    choices: [
      ['cap', 'Painted Caps', 'vosk'],
      ['horn', 'Carbon Horns', 'aftermarket'],
      ['camera', 'Camera Pods', 'concept'],
    ],
  },
  {
    slug: 'rocker-panels',
    name: 'Rocker Panels',
    choices: [
      ['slim', 'Slim Blade', 'vosk'],
      ['flare', 'Flared Sill', 'aftermarket'],
      ['vent', 'Vented Sill', 'concept'],
    ],
  },
  {
    slug: 'side-splitters',
    name: 'Side Splitters',
    choices: [
      ['blade', 'Thin Blade', 'vosk'],
      ['wing', 'Wide Blade', 'aftermarket'],
      ['fences', 'Fences', 'concept'],
    ],
  },
  {
    slug: 'side-scoops',
    name: 'Side Scoops',
    choices: [
      ['slit', 'Single Slit', 'vosk'],
      ['gills', 'Three Gills', 'aftermarket'],
      ['intake', 'Haunch Intake', 'concept'],
    ],
  },
  {
    slug: 'rocker-winglets',
    name: 'Rocker Winglets',
    choices: [
      ['fin', 'Small Fin', 'vosk'],
      ['stack', 'Stacked Fins', 'aftermarket'],
      ['sail', 'Swept Sail', 'concept'],
    ],
  },
  {
    slug: 'spoilers',
    name: 'Spoilers',
    choices: [
      ['lip', 'Slim Lip', 'vosk'],
      ['duck', 'Ducktail', 'vosk'],
      ['pedestal', 'Pedestal Wing', 'aftermarket'],
      ['gt', 'Tall Wing', 'concept'],
    ],
  },
  {
    slug: 'wheels',
    name: 'Wheels',
    choices: [
      ['twin', 'Five Twin Spokes', 'vosk'],
      ['ten', 'Ten Spokes', 'vosk'],
      ['turbine', 'Turbine', 'concept'],
      ['mesh', 'Cross Spokes', 'aftermarket'],
      ['star', 'Five Blades', 'aftermarket'],
    ],
  },
  {
    slug: 'license-plates',
    name: 'License Plates',
    choices: [['standard', 'Standard Plate', 'vosk']],
  },
  {
    slug: 'tail-lamps-upper',
    name: 'Tail Lamps',
    choices: [
      ['blade', 'Three Lines', 'vosk'],
      ['bar', 'Full Width', 'vosk'],
      ['pixel', 'Light Blocks', 'concept'],
    ],
  },
  {
    slug: 'bumper-rear',
    name: 'Rear Bumpers',
    hidden: true,
    choices: [
      ['base', 'Classic', 'vosk'],
      ['race', 'Tall Diffuser', 'aftermarket'],
      ['clean', 'Clean', 'concept'],
    ],
  },
  {
    slug: 'rear-valance',
    name: 'Rear Valances',
    hidden: true,
    choices: [
      ['plain', 'Plain', 'vosk'],
      ['keel', 'Centre Keel', 'aftermarket'],
      ['lamp', 'Rain Lamp', 'concept'],
    ],
  },
  {
    slug: 'foglights-upper',
    name: 'Upper Fog Lamps',
    hidden: true,
    choices: [
      ['none', 'None', 'vosk'],
      ['dashes', 'Light Dashes', 'aftermarket'],
      ['dots', 'Light Dots', 'concept'],
    ],
  },
  ...['shell', 'glass', 'interior', 'details', 'underbody', 'tires', 'brakes-front', 'brakes-rear'].map(
    (slug): PartCategoryRow => ({
      slug,
      name: slug,
      hidden: true,
      choices: [['standard', 'Standard', 'vosk']],
    }),
  ),
];

/** Parts of other designs that a body kit brings along, by category. */
export const bodyKits: Record<string, Record<string, string>> = {
  street: Object.fromEntries(
    partTable
      .filter(({ slug, hidden }) => !hidden && slug !== 'body-kits' && slug !== 'license-plates')
      .map(({ slug, choices }) => [slug, choices[0]![0]]),
  ),
  aero: {
    'grilles-upper': 'hex',
    'grilles-lower': 'mesh',
    'front-splitters': 'deep',
    'rocker-panels': 'flare',
    'side-splitters': 'wing',
    spoilers: 'duck',
    'bumper-rear': 'clean',
    exhausts: 'wide',
    'tail-lamps-upper': 'bar',
    'foglights-lower': 'triple',
    'rocker-winglets': 'stack',
    wheels: 'turbine',
  },
  track: {
    hood: 'vents',
    'grilles-upper': 'planes',
    'grilles-lower': 'slats',
    'front-splitters': 'race',
    'rocker-panels': 'flare',
    'side-splitters': 'fences',
    'side-scoops': 'intake',
    'rocker-winglets': 'sail',
    mirrors: 'horn',
    spoilers: 'gt',
    'bumper-rear': 'race',
    exhausts: 'centre',
    wheels: 'star',
  },
};

/**
 * Holds only what sets an edition apart, so its full set of parts comes from partTable and parts
 * together. Vimbra names six categories: its wheels are 'turbine' instead of 'twin', but it says
 * nothing of a hood and so gets 'crease'.
 */
export interface Edition {
  /**
   * addDecalColors compares vehicle slugs with its own key 'pelso'; where none is equal,
   * defaultVehicles ends up empty and no error is raised. Keep both spellings the same.
   */
  slug: string;
  /** The lists sort by name, and the car select counts on this order of the editions. */
  name: string;
  description: string;
  /**
   * The first half of a pair in colors, such as 'harbor-blue'. Its type is a plain string, so the
   * compiler does not notice a colour that is missing there.
   */
  color: string;
  /** Where decals in the usual light grey would not be seen. */
  decalColor?: number;
  /** Where it differs from the first choice of a category. */
  parts: Record<string, string>;
}

/**
 * Already in the order of their names: '2.3' comes before '5.0', and digits come before the 'V' of
 * 'V6'. A new edition's name decides its place in the lists, whatever its place in this array. All
 * three name their own lower grille and wheels, so the first choices 'bars' and 'twin' reach none
 * of them by default, though the street kit still brings both.
 */
export const editions: Edition[] = [
  {
    slug: 'vimbra',
    name: '2.3 Vimbra',
    description: 'Four cylinders, a turbocharger and little weight.',
    color: 'harbor-blue',
    parts: {
      'grilles-upper': 'slim',
      'grilles-lower': 'mesh',
      wheels: 'turbine',
      'tail-lamps-upper': 'bar',
      exhausts: 'centre',
      'bumper-rear': 'clean',
    },
  },
  {
    slug: 'duxel',
    name: '5.0 Duxel',
    description: 'Eight cylinders and a tall grille to feed them.',
    color: 'cinder-red',
    parts: {
      'grilles-upper': 'hex',
      'grilles-lower': 'mesh',
      hood: 'vents',
      'front-splitters': 'deep',
      'rocker-panels': 'flare',
      'side-scoops': 'gills',
      spoilers: 'pedestal',
      'bumper-rear': 'race',
      wheels: 'star',
    },
  },
  {
    slug: 'pelso',
    name: 'V6 Pelso',
    description: 'Six cylinders for long distances.',
    color: 'quill-silver',
    decalColor: 0x24262a,
    parts: {
      'grilles-lower': 'slats',
      'foglights-lower': 'triple',
      wheels: 'mesh',
      spoilers: 'duck',
      exhausts: 'wide',
      mirrors: 'horn',
    },
  },
];

/** Places to stand in, as the user chooses them. */
export const environments = [
  ['tarmac', 'Tarmac'],
  ['city', 'City'],
  ['night12', 'Night Hall'],
  ['desert', 'Desert'],
] as const;

/**
 * Pairs of slug and title. The const assertion keeps each slug as a literal type, yet
 * Edition.color accepts any string, so before removing or renaming a pair look through editions:
 * 'harbor-blue', 'cinder-red' and 'quill-silver' are in use there.
 */
export const colors = [
  ['quill-silver', 'Quill Silver'],
  ['cinder-red', 'Cinder Red'],
  ['kiln-orange', 'Kiln Orange'],
  ['saffron-yellow', 'Saffron Yellow'],
  ['harbor-blue', 'Harbor Blue'],
  ['moss', 'Moss'],
  ['garnet-red-tinted-metallic', 'Garnet Red Tinted Metallic'],
  ['chalk-white', 'Chalk White'],
  ['basalt', 'Basalt'],
  ['black', 'Black'],
] as const;
