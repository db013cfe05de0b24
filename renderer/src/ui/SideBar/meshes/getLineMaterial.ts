import { makeMaterial } from '@talvino/engine';
import { Color, LineBasicMaterial } from 'three';
import { colors } from '../../colors';

const shared = new Map<number, LineBasicMaterial>();

/** One for each colour: who wants to fade alone works on a copy. */
export function getLineMaterial(color: Color | number = colors.darkGray): LineBasicMaterial {
  const own = new Color(color);
  const known = shared.get(own.getHex());
  if (known) return known;
  const material = makeMaterial(LineBasicMaterial, { color: own, transparent: true });
  shared.set(own.getHex(), material);
  return material;
}
