/*
 * Lays out the icons, key signs and gesture diagrams on a dark page, in three rows. The entries
 * are functions that build a new object for each call, and those that need the render region take
 * it from the tools. Some icons get their size from a parameter, others are scaled after
 * construction.
 */
import { AbcIcon } from '../../icons/AbcIcon';
import { CheckMark } from '../../icons/CheckMark';
import { CompassTargetIcon } from '../../icons/CompassTargetIcon';
import { DecalIcon } from '../../icons/DecalIcon';
import { GridIcon } from '../../icons/GridIcon';
import { EnvironmentHotSpotIcon, LicensePlateIcon } from '../../icons/HotSpotIcon';
import { IconBackspace, IconReturn, IconShift, IconSpace } from '../../icons/key-icons';
import { MagnifyingGlassIcon } from '../../icons/MagnifyingGlassIcon';
import { ClickIcon, TapIcon } from '../../icons/pointing-icons';
import { SlidersIcon } from '../../icons/SlidersIcon';
import { Click, Rotate, RotateNoArrows, RotateX, Tap, Zoom } from '../../meshes/gesture-diagrams';
import { ConnectionIcon, ExclamationMark } from '../../meshes/waiting/NoConnectionIcon';
import type { KitPageContent } from '../KitPage';
import { scaled } from './shapes';

/**
 * Shared by the icons that take a colour, so that they can be compared on the same grey.
 */
const color = 0xffffff;

export const icons: KitPageContent = {
  background: 0x505050,
  rows: [
    {
      title: 'ICONS',
      examples: {
        AbcIcon: () => new AbcIcon(),
        CheckMark: () => new CheckMark({ size: 24, thickness: 3, color }),
        CompassTarget: ({ renderRegion }) => new CompassTargetIcon({ renderRegion, color }),
        // The empty geometry parameters leave the shape to the icon's defaults; the diamond on the
        // icon buttons page gives its own measures.
        Decal: ({ renderRegion }) => new DecalIcon({ materialParams: { renderRegion }, geometryParams: {} }),
        // The grid is given no size of its own, so `scaled` brings it up to one that can be seen.
        Grid: () => scaled(new GridIcon(), 24),
        'Grid, 12 × 3': () => scaled(new GridIcon({ unitsX: 12, unitsY: 3 }), 32),
        MagnifyingGlass: ({ renderRegion }) => new MagnifyingGlassIcon({ renderRegion, color }),
        Sliders: () => {
          const icon = new SlidersIcon({ sliderSpacing: 0.1, spacingY: 0.25, sliderValueRange: 0.4 });
          // The scale is uneven, 42 to 14, which makes the icon three times as wide in proportion
          // as an even scale would.
          icon.scale.set(42, 14, 1);
          return icon;
        },
        // This icon and the plate take separate parameters for material and geometry, so the
        // render region goes in the first and the size in the second.
        Environment: ({ renderRegion }) =>
          new EnvironmentHotSpotIcon({ materialParams: { renderRegion }, geometryParams: { size: 12 } }),
        LicensePlate: ({ renderRegion }) =>
          new LicensePlateIcon({ materialParams: { renderRegion }, geometryParams: { size: 12 } }),
      },
    },
    {
      title: 'KEYS AND SIGNS',
      examples: {
        // The first three keys have the same size and thickness, so a difference in weight between
        // them comes from their shapes.
        Backspace: () => new IconBackspace({ color, size: 16, thickness: 3 }),
        Return: () => new IconReturn({ color, size: 16, thickness: 3 }),
        Shift: () => new IconShift({ color, size: 16, thickness: 3 }),
        Space: () => new IconSpace({ color, size: 16 }),
        Connection: ({ renderRegion }) => new ConnectionIcon({ renderRegion, radius: 22 }),
        ExclamationMark: ({ renderRegion }) => new ExclamationMark({ renderRegion }),
        Click: () => new ClickIcon({ color }),
        Tap: ({ renderRegion }) => new TapIcon({ renderRegion, color }),
      },
    },
    {
      title: 'GESTURES',
      share: 1.4,
      examples: {
        // `Click` and `Tap` are also labels in the row above. They do not clash there, as each row
        // has its own object, but `pageWithOnly` stops at the first match and so does not reach
        // these two.
        Click: ({ renderRegion }) => new Click({ renderRegion }),
        Tap: ({ renderRegion }) => new Tap({ renderRegion }),
        Rotate: ({ renderRegion }) => new Rotate({ renderRegion }),
        RotateNoArrows: ({ renderRegion }) => new RotateNoArrows({ renderRegion }),
        RotateX: ({ renderRegion }) => new RotateX({ renderRegion }),
        Zoom: ({ renderRegion }) => new Zoom({ renderRegion }),
      },
    },
  ],
};
