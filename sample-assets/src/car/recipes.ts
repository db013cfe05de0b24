/*
 * Turns a list of recipes into meshes, each tagged with its material. The list is first thinned by
 * level of detail; then each recipe goes to the maker that its `make` field picks. Most makers
 * give one mesh, which is mirrored as `side` asks, while a blister takes a path of its own because
 * it gives two, a skin and a lining.
 */
import { detail } from '../geometry/detail';
import { loft } from '../geometry/solids';
import { mirrorMesh, type TriangleMesh, withMirrored } from '../geometry/TriangleMesh';
import type { BodySurface } from './BodySurface';
import type { Recipe } from './design';
import { makeBlade, makeExtrusion, makeLathe, makeTube } from './solidRecipes';
import { makeBelt, makeBlister, makeLine, makeNet, makePatch } from './surfaceRecipes';

/** A mesh of one material. */
export interface Piece {
  material: string;
  mesh: TriangleMesh;
}

function shape(recipe: Exclude<Recipe, { make: 'blister' }>, surface: BodySurface): TriangleMesh {
  switch (recipe.make) {
    case 'patch':
      return makePatch(recipe, surface);
    case 'line':
      return makeLine(recipe, surface);
    case 'belt':
      return makeBelt(recipe, surface);
    case 'net':
      return makeNet(recipe, surface);
    case 'blade':
      return makeBlade(recipe);
    case 'extrude':
      return makeExtrusion(recipe);
    case 'lathe':
      return makeLathe(recipe);
    case 'tube':
      return makeTube(recipe);
    case 'loft':
      return loft(recipe.sections, { angle: 40 });
  }
}

function follow(recipe: Recipe, surface: BodySurface): Piece[] {
  const { material, side } = recipe;
  if (recipe.make === 'blister') {
    const { skin, lining } = makeBlister(recipe, surface);
    return [
      { material, mesh: withMirrored(skin) },
      { material: 'black', mesh: withMirrored(lining) },
    ];
  }
  const mesh = shape(recipe, surface);
  // Only 'right' and 'own' leave a single mesh; a recipe without a side gets its mirror image
  // added.
  return [
    { material, mesh: side === 'right' ? mirrorMesh(mesh) : side === 'own' ? mesh : withMirrored(mesh) },
  ];
}

/**
 * A coarse build drops what is marked 'fine' and a fine build what is marked 'coarse'; recipes
 * without `only` pass in both.
 */
export const followRecipes = (recipes: Recipe[], surface: BodySurface): Piece[] =>
  recipes
    .filter(({ only }) => only !== (detail.isCoarse ? 'fine' : 'coarse'))
    .flatMap((recipe) => follow(recipe, surface));
