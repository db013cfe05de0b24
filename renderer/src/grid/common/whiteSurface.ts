import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';

/** Of the lines in all cells. */
export const whiteSurface = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0xffffff });
