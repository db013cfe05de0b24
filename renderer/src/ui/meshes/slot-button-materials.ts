/*
 * Supplies a slot button with two background and two label materials, and lets buttons with equal
 * text and outline colours use one set. materialsFor looks the set up by its key in a module-wide
 * map and calls makeMaterials when there is none yet. Options with uniqueMaterials go round the
 * map, so that their owner can change the set without touching other buttons.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { Color, type Material, MeshBasicMaterial } from 'three';
import { hashSlotButtonMaterials } from '../../util/hashes';
import { colors } from '../colors';
import type { CompleteSlotButtonOptions } from './SlotButton';
import { Text } from './Text';

interface Materials {
  bgMaterial1: Material;
  bgMaterial2: Material;
  labelMaterial1: Material;
  labelMaterial2: Material;
}

const shared = new Map<string, Materials>();

function makeMaterials(options: CompleteSlotButtonOptions): Materials {
  const { opacityBg = 0, colorText, colorText2, opacityText, opacityText2 } = options;
  const background = (color: Color | number | undefined, opacity: number | undefined) =>
    makeMaterial(MeshBasicMaterial, {
      ...BOTH_SIDES,
      color: new Color(color),
      opacity,
      // Also when it is filled: opaque things are drawn before all covers, which would then lie on top of it.
      transparent: true,
    });
  const label = (color: Color | number) =>
    Text.createMaterial({
      text: options.text,
      size: options.size,
      weight: options.weight,
      color: new Color(color),
    });
  const labelMaterial1 = label(colorText);
  // Colours are compared with ===, so two equal numbers share one label material, while two Color
  // objects of the same value get one each.
  const canShare = colorText2 === colorText && opacityText2 === opacityText && !options.uniqueLabelColors;
  return {
    bgMaterial1: background(options.colorBg, opacityBg),
    bgMaterial2: background(options.colorBg2, options.opacityBg2),
    labelMaterial1,
    labelMaterial2: canShare ? labelMaterial1 : label(colorText2),
  };
}

/** Buttons of the same colours share theirs, unless one wants to change its own. */
export function materialsFor(options: CompleteSlotButtonOptions): Materials {
  if (options.uniqueMaterials) return makeMaterials(options);
  const key = hashSlotButtonMaterials({
    colorText: colors.cast(options.colorText),
    colorText2: colors.cast(options.colorText2),
    colorOutline: colors.cast(options.colorOutline),
  });
  // A later button gets the very objects of the first, so a change to one of them shows on both.
  const materials = shared.get(key) ?? makeMaterials(options);
  shared.set(key, materials);
  return materials;
}
