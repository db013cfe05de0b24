import type { AllData } from '../model/CarData';

/** The smallest catalogue with something of everything. */
export const allData = (): AllData => ({
  categories: ['colors', 'decals', 'license-plates', 'wheels', 'body-kits', 'spoilers'].map((slug) => ({
    _id: `c-${slug}`,
    slug,
    name: slug,
  })),
  parts: [
    { _id: 'red', slug: 'red', name: 'Race Red', category: 'c-colors', customData: '{"diffuse":1}' },
    {
      _id: 'grey',
      slug: 'grey',
      name: 'Grey',
      category: 'c-colors',
      customData: '',
      defaultVehicles: ['v1'],
    },
    {
      _id: 'plate',
      slug: 'plain',
      name: 'Plain Plate',
      category: 'c-license-plates',
      meshId: 'licensePlates/plain',
      customData: '{"text":"CATALOGUE"}',
      defaultVehicles: ['v1'],
    },
    ...[2, -1, 0, 1].map((projector) => ({
      _id: `decal${projector}`,
      slug: `decal${projector}`,
      category: 'c-decals',
      customData: JSON.stringify({ projector }),
    })),
    ...['a', 'b', 'c', 'no-body-kit-in-particular', 'd'].map((slug) => ({
      _id: slug,
      slug,
      category: 'c-body-kits',
    })),
    { _id: 'rim', slug: 'rim', category: 'c-wheels', meshId: 'wheels/rim' },
    { _id: 'wing', slug: 'wing', category: 'c-spoilers', compatibleVehicles: ['v1'] },
    { _id: 'lost', slug: 'lost', category: 'c-nowhere' },
  ],
  vehicles: [{ _id: 'v1', slug: 'duxel', name: 'Duxel' }],
  environments: [{ _id: 'e1', slug: 'tarmac', name: 'Tarmac', thumbnail: 'thumbnail-tarmac.jpg' }],
});
