/*
 * Holds a fixed table of paints, each put together from a set of colours and a set of reflection
 * values. Two small helpers name the fields, so that a row in the table is only values. They share
 * no keys, so the order in which a row spreads them does not matter.
 */
import type { PaintChange } from '../../../controllers/paint/paint-records';

/**
 * The sample's colour is kept apart from the paint's own, since they can differ: basalt has a
 * black diffuse and a sample of #a29c92.
 */
type Preset = PaintChange & { swatchColor: string };

/**
 * Specular is black for every paint made here. All three arguments are plain strings, so the
 * compiler will not notice two that are swapped.
 */
const colors = (diffuse: string, metalBaseColor: string, swatchColor: string) => ({
  specular: '#000000',
  diffuse,
  metalBaseColor,
  swatchColor,
});

/**
 * Arguments go by position. The last two have defaults, which most rows use; harborBlue and moss
 * replace only topCoatFresnelMin, and saffronYellow replaces both.
 */
const finish = (
  cubemapDiffuseReflectivity: number,
  metalBaseReflectivity: number,
  topCoatReflectivity: number,
  topCoatFresnelMin = 0.18830044998269296,
  topCoatFresnel = 3.9906542056074765,
) => ({
  cubemapDiffuseReflectivity,
  metalBaseReflectivity,
  topCoatReflectivity,
  topCoatFresnelMin,
  topCoatFresnel,
});

/** The first paints of the car, from before there was a library; `changeCarPaintMaterial` takes them. */
export const standardColors: Record<string, Preset> = {
  quillSilver: {
    ...colors('#dedede', '#dedede', '#dedede'),
    ...finish(0.31014191761855314, 1.0190377293181032, 0.5759778470058844),
  },
  cinderRed: {
    ...colors('#f70000', '#ff0000', '#ff0000'),
    ...finish(1.3513326410522672, 0, 0.731048805815161),
  },
  kilnOrange: {
    ...colors('#f74800', '#ff6800', '#ff6800'),
    ...finish(1.6836275527864, 0, 0.731048805815161),
  },
  saffronYellow: {
    ...colors('#ffb405', '#ffd100', '#ffd100'),
    ...finish(
      0.9968847352024922,
      1.041190723433714,
      0.48736587054344066,
      0.13291796469366562,
      5.59674627898927,
    ),
  },
  harborBlue: {
    ...colors('#110f37', '#0036e6', '#110f37'),
    ...finish(0.9747317410868813, 0.9747317410868813, 0.731048805815161, 0.24368293527172033),
  },
  moss: {
    ...colors('#484847', '#00460c', '#002d08'),
    ...finish(0.7753547940463829, 0.9747317410868813, 0.731048805815161, 0.24368293527172033),
  },
  garnetRedTintedMetallic: {
    ...colors('#6e3131', '#d41919', '#620c0c'),
    ...finish(0.3322949117341641, 1.0190377293181032, 0.5759778470058844),
  },
  chalkWhite: {
    ...colors('#ffffff', '#e3e3e3', '#ffffff'),
    ...finish(1.5064035998615437, 0, 0.5759778470058844),
  },
  basalt: {
    ...colors('#000000', '#a29c92', '#a29c92'),
    ...finish(0.31014191761855314, 1.0190377293181032, 0.5759778470058844),
  },
  black: {
    ...colors('#111010', '#252525', '#252525'),
    ...finish(0.8861197646244375, 1.0190377293181032, 0.5759778470058844),
  },
};
