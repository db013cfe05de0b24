import type { Camera, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { HitArea } from '../controllers/button-protocol';
import { InteractiveRegionButtonHitTester } from '../controllers/hit-testers';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { Text } from '../meshes/Text';

/** What examples are made with; most widgets take it as it is among their options. */
export interface KitTools {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

export interface KitRow {
  title: string;
  /** Its share of the page's height, against 1 of the others. */
  share?: number;
  /** By the label below each; they stand on the middle of their cells, which are equally wide. */
  examples: Record<string, (tools: KitTools) => Object3D>;
}

export interface KitPageContent {
  background: number;
  rows: KitRow[];
  /** Stands behind the page, in the car's space: y upwards, the camera 2 units in front. */
  space?: (tools: KitTools) => AnimatedObject3D;
}

const LABEL = { size: 8, weight: 'regular', opacity: 0.7 };
const TITLE = { ...LABEL, weight: 'semibold', align: 'left', pivot: { x: 0, y: 0 } } as const;
const TITLE_HEIGHT = 12;
const LABEL_HEIGHT = 12;
const MARGIN = 6;
/** For the page's own menu. */
const FOOTER = 22;
const BRIGHT = 0x808080;

/** Rows of labelled widgets, which work, and come and go with the page. */
export class KitPage extends AnimatedObject3D {
  private readonly rows: { share: number; title: Text; cells: { holder: Object3D; label: Text }[] }[];

  constructor({ background, rows }: KitPageContent, tools: KitTools) {
    super({ animationDuration: 1.5 });
    const color = (background & 0xff00) > (BRIGHT & 0xff00) ? 0x000000 : 0xffffff;
    const tester = new InteractiveRegionButtonHitTester(tools.renderRegion, tools.camera);
    tester.setState(true);
    this.rows = rows.map(({ title, share = 1, examples }) => ({
      share,
      title: new Text({ ...TITLE, text: title, color }),
      cells: Object.entries(examples).map(([name, make]) => {
        const holder = new AnimatedObject3D();
        holder.add(make(tools));
        holder.traverse((object) => {
          const { button } = object as HitArea;
          // Others are in the care of their widget's own tester.
          if (button && !button.canBeDisabled) tester.add(object as HitArea);
        });
        return { holder, label: new Text({ ...LABEL, text: name, color, pivot: { x: 0.5, y: 1 } }) };
      }),
    }));
    for (const { title, cells } of this.rows) {
      this.add(title);
      for (const { holder, label } of cells) this.add(holder, label);
    }
  }

  setSize(width: number, height: number): void {
    const shares = this.rows.reduce((sum, { share }) => sum + share, 0);
    let top = MARGIN;
    for (const { share, title, cells } of this.rows) {
      const rowHeight = ((height - MARGIN - FOOTER) * share) / shares;
      const cellWidth = (width - 2 * MARGIN) / cells.length;
      title.position.set(MARGIN, top, 0);
      cells.forEach(({ holder, label }, i) => {
        const x = Math.round(MARGIN + (i + 0.5) * cellWidth);
        const middle = top + TITLE_HEIGHT + (rowHeight - TITLE_HEIGHT - LABEL_HEIGHT) / 2;
        holder.position.set(x, Math.round(middle), 0);
        label.setWidth(cellWidth - MARGIN);
        label.position.set(x, Math.round(top + rowHeight - 4), 0);
      });
      top += rowHeight;
    }
    this._changed = true;
  }
}
