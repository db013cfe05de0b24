/*
 * Holds default parts as plain records, each in a category of its own. None has a slug, so
 * customPartsCount in Parts never counts them as custom. The array is readonly but its records are
 * not, so a car that may be painted needs copies, as copyParts makes them.
 */
import type { CarPart } from '@talvino/renderer/car-types';

/**
 * Red, green and blue are each 0xde, 222 of 255.
 */
const GREY = 0xdedede;

/** Parts that every car has, also those saved before there were such parts. */
export const builtInParts: readonly CarPart[] = [
  {
    category: 'decals',
    name: 'Default Decal',
    type: 'concept',
    customData: { projector: -1, texture: '' },
  },
  {
    category: 'decal-colors',
    name: 'Default Decal Color',
    type: 'concept',
    customData: {
      diffuse: GREY,
      metalBaseColor: GREY,
      cubemapDiffuseReflectivity: 1.5064035998615437,
      metalBaseReflectivity: 0,
      topCoatReflectivity: 0.5759778470058844,
      topCoatFresnel: 3.9906542056074765,
      topCoatFresnelMin: 0.18830044998269296,
    },
  },
  { category: 'wheels-custom-material', name: 'Default Wheels Custom Material', type: 'concept' },
  {
    category: 'license-plates',
    name: 'Default License Plates',
    type: 'standard',
    meshId: 'licensePlates/standard',
    customData: {
      text: 'TALVINO',
      textColor: 0x111522,
      plateColor: 0xfffaf8,
      textColorMatchesCar: 0,
      plateColorMatchesCar: 0,
    },
  },
];
