/*
 * Lays texts out in a row with a thin quad between neighbours, and makes those with a callback
 * pressable. The constructor fills barItems in display order, collects the links apart for the hit
 * tester, and then calls layOut, which reads the items' widths. animationUpdate switches the
 * tester on only near the end of the appearance.
 */
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { InteractiveRegionButtonHitTester } from '../../controllers/hit-testers';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import { InstructionLabelSmall } from './InstructionLabelSmall';
import { MicroTextButton } from './MicroTextButton';

export interface MicroTextButtonBarOptions extends WidgetOptions {
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  texts?: string[];
  /** One for each text; a text without one cannot be pressed. */
  onSelects?: ((() => void) | undefined)[];
  spacing?: number;
  /** Centred, the middle of the separators lies at the origin; otherwise the first text begins there. */
  align?: 'left' | 'center';
}

const SEPARATOR_HEIGHT = 10;

/** Links and plain words in a row, with thin lines between them. */
export class MicroTextButtonBar extends AnimatedObject3D {
  readonly align: 'left' | 'center';
  readonly barItems: (MicroTextButton | InstructionLabelSmall | AnimatedQuad)[] = [];
  readonly spacing: number;
  readonly interactiveHitTester: InteractiveRegionButtonHitTester;

  constructor(options: MicroTextButtonBarOptions) {
    super(options);
    // The default callbacks fit two texts only: the first is plain, the second a link. Any other
    // number of texts needs its own onSelects, or the check below throws.
    const { texts = ['BUTTON1', 'BUTTON2'], onSelects = [undefined, () => {}] } = options;
    if (texts.length !== onSelects.length)
      throw new Error('You must provide the same number of onSelects as texts.');
    this.align = options.align ?? 'center';
    this.spacing = options.spacing ?? 20;
    const line = { align: 'left', pivot: { x: 0, y: 0.5 } } as const;
    const links: MicroTextButton[] = [];
    texts.forEach((text, i) => {
      if (i > 0)
        this.barItems.push(
          new AnimatedQuad({ width: 1, height: SEPARATOR_HEIGHT, alignX: 0, animationMode: 'scaleY' }),
        );
      const onSelect = onSelects[i];
      if (!onSelect) {
        this.barItems.push(new InstructionLabelSmall({ ...line, text }));
        return;
      }
      const link = new MicroTextButton({ ...line, text });
      link.onSelect = onSelect;
      links.push(link);
      this.barItems.push(link);
    });
    this.add(...this.barItems);
    this.interactiveHitTester = new InteractiveRegionButtonHitTester(
      options.renderRegion,
      options.camera,
      links.map(({ hitArea }) => hitArea),
    );
    this.layOut(0);
  }

  /** Its texts need what they need. */
  setWidth(_width: number): void {}

  override animationUpdate(): void {
    super.animationUpdate();
    // Links react only above 0.9. If an update comes before the constructor has made the tester,
    // `?.` skips it.
    this.interactiveHitTester?.setState(this.animationValue.value > 0.9);
  }

  protected layOut(start: number): void {
    const { barItems, spacing } = this;
    // With widths 40, 1 and 60 and a spacing of 20 the places are 0, 60 and 81. Centred from a
    // start of 0, the middle is (60 + 60 + 1) / 2 = 60.5, so the line begins at -0.5 and the texts
    // at -60.5 and 20.5. With more texts, the middle lies halfway between the first and last
    // lines.
    let x = 0;
    const places = barItems.map(({ width }) => {
      const place = x;
      x += width + spacing;
      return place;
    });
    // The line between two texts of unequal length is what looks centred.
    const middle = barItems.length === 1 ? barItems[0]!.width / 2 : (places[1]! + places.at(-2)! + 1) / 2;
    barItems.forEach((item, i) => {
      item.position.x = start + places[i]! - (this.align === 'center' ? middle : 0);
    });
    this._changed = true;
  }
}
