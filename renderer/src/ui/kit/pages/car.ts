/*
 * Shows the hot spots and the part tracker as ordinary examples, and the part widget as a group in
 * 3D space. The row for the widget has no examples: it leaves room for what `space` returns, which
 * `openKitPage` adds to another scene with the view's own camera. Inside the group, the arrows
 * move the arc's indicator through a shared index.
 */
import { createHotSpotMesh } from '../../../controllers/hot-spots/createHotSpotMesh';
import { smoothly } from '../../../util/smoothly';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { CustomPartTracker } from '../../part-tracker/CustomPartTracker';
import { Arc } from '../../part-widget/Arc';
import { Arrows } from '../../part-widget/Arrows';
import { InfoPanel } from '../../part-widget/InfoPanel';
import type { ThreePoints } from '../../part-widget/placement';
import type { KitPageContent, KitTools } from '../KitPage';
import { touchable } from '../touchable';

const PARTS = 12;
const ARC: ThreePoints = [
  [-0.8, -0.1, 0],
  [0, 0.1, 0],
  [0.8, -0.1, 0],
];

const hotSpot =
  (name: string) =>
  ({ controller, renderRegion }: KitTools) => {
    const data = { x: 0, y: 0, z: 0, s: 1, vu: 0, vur: 1, a: true };
    return touchable(createHotSpotMesh({ name, controller, renderRegion, data, active: true }));
  };

export const car: KitPageContent = {
  background: 0x303030,
  rows: [
    {
      title: 'HOT SPOTS',
      examples: Object.fromEntries(
        ['wheels', 'colors', 'decals', 'license-plates', 'environment', 'rev-engine'].map((name) => [
          name,
          hotSpot(name),
        ]),
      ),
    },
    {
      title: 'PART WIDGET: INFO PANEL, ARC AND ARROWS',
      share: 2.2,
      examples: {},
    },
    {
      title: 'CUSTOM PART TRACKER',
      examples: { 'press it': (tools) => new CustomPartTracker(tools) },
    },
  ],
  space({ controller, renderRegion, camera }) {
    const group = new AnimatedObject3D({ animationDuration: 1.5 });
    const arc = new Arc({ renderRegion });
    // The same constant sets the number of dots and the wrap of `part`, so the index, 0 to 11, has
    // a dot to point at.
    arc.setDotCount(PARTS);
    arc.updatePointsFromArrays(ARC);
    const arrows = new Arrows({ renderRegion, camera });
    arrows.updatePointsFromArrays([
      [-0.95, -0.15, 0],
      [0.95, -0.15, 0],
      [0, -1, 0],
    ]);
    arrows.update();
    let part = 0;
    for (const [button, step] of [
      [arrows.arrowLeft, -1],
      [arrows.arrowRight, 1],
    ] as const) {
      // The arrow's own handler is kept and called first, or replacing it would lose its response.
      // Once taken off the object it needs `call` to get its `this` back.
      const { onSelect } = button;
      button.onSelect = () => {
        onSelect.call(button);
        // Adding PARTS keeps the remainder from going negative: left from 0 gives (0 - 1 + 12) %
        // 12 = 11, and right from 11 gives 24 % 12 = 0.
        part = (part + step + PARTS) % PARTS;
        arc.changeIndicatorIndex(part, smoothly);
      };
    }
    const panel = new InfoPanel({ controller, renderRegion, camera });
    panel.updatePointsFromArrays([
      [-0.4, 0.35, 0],
      [0.3, 0.35, 0],
      [0.3, 0, 0],
    ]);
    panel.updateText('wheels');
    group.add(arc, arrows, panel);
    return group;
  },
};
