/*
 * Builds one JSON library from paints.json, with an entry per surrounding for each car paint and
 * wheel finish. Later spreads win: the common values give way to the group's, those to the
 * design's own, and those to what differs in a surrounding.
 */
import type { AssetKind } from '../AssetKind';
import designs from './paints.json';

type Finish = Record<string, unknown>;

const common = { specular: '#000000', chromify: false, topCoatNoiseScale: 800 };

/** A finish where nothing else is said, and what differs in single surroundings. */
function inSurroundings(name: string, finish: Finish, variants: Record<string, Finish> = {}) {
  // These two surroundings exist for every finish; a variant of the same name takes the place of
  // the empty difference.
  const everywhere = { tarmac: {}, basic: {} };
  return Object.fromEntries(
    Object.entries({ ...everywhere, ...variants }).map(([environment, difference]) => [
      environment,
      { ...finish, ...difference, environment, ...(name && { paintName: name, standardColor: true }) },
    ]),
  );
}

function createPaintLibrary() {
  const library: Record<string, Record<string, Finish>> = {};
  for (const [name, { variants, ...finish }] of Object.entries<
    Finish & { variants?: Record<string, Finish> }
  >(designs.car))
    library[name] = inSurroundings(name, { ...common, topCoatNoiseStrength: 0.005, ...finish }, variants);
  // Wheels share the library with the paints, so a wheel finish needs a name that no paint has.
  for (const [name, finish] of Object.entries(designs.wheels))
    library[name] = inSurroundings('', {
      ...common,
      diffuse: '#ffffff',
      topCoatNoiseStrength: 0.05,
      ...finish,
    });
  return library;
}

export const paints: AssetKind = {
  name: 'paints',
  stage: 'first',
  module: import.meta.url,
  files: () => ['data/paints.json'],
  make: (write) => write('data/paints.json', JSON.stringify(createPaintLibrary())),
};
