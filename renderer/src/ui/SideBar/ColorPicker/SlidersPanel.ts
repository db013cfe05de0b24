/*
 * Joins a heading, the colour sliders and an optional tick box into one panel that opens and
 * closes as a whole. The caller's children come first, then the sliders, then the line and the
 * box. Colours pass straight through to the `CustomColorSliders` inside, which holds the only
 * copy.
 */
import type { Color } from 'three';
import { LabelledCheckBox } from '../common/LabelledCheckBox';
import { PageBreak } from '../common/PageBreak';
import { CustomColorSliders, type CustomColorSlidersOptions } from './CustomColorSliders';
import { type HeadingPanelOptions, SlidersHeadingPanel } from './HeadingPanel';
import { makeShy, type PanelChild } from './Panel';

export interface SlidersPanelOptions
  extends HeadingPanelOptions,
    Pick<CustomColorSlidersOptions, 'renderRegion' | 'camera'> {
  /** The label of a box to tick below the sliders. */
  toggleSwitch?: string;
  /** Without the line above that box. */
  hidePageBreak?: boolean;
}

/** Mixes a colour. */
export class SlidersPanel extends SlidersHeadingPanel {
  readonly sliders: CustomColorSliders;
  readonly toggleSwitch?: LabelledCheckBox;

  constructor({ children = [], toggleSwitch, hidePageBreak, ...options }: SlidersPanelOptions) {
    const { controller, renderRegion, camera, margin, startClosed } = options;
    const { mobile } = controller;
    // Built before `super`, which needs the full list of children; the fields can be set only
    // after it.
    const sliders = new CustomColorSliders({
      controller,
      renderRegion,
      camera,
      margin,
      startClosed,
      marginTop: mobile ? 18 : 50,
      marginBottom: mobile ? 8 : 10,
      heightMin: mobile ? 100 : 150,
      heightMax: mobile ? 300 : 200,
      debugColor: 0x00af4f,
    });
    const all: PanelChild[] = [...children, makeShy(sliders, 2.5)];
    // The line only parts the sliders from the box, so without a box it is left out as well.
    if (toggleSwitch && !hidePageBreak) {
      const pageBreak = new PageBreak({
        scaleWidthFactor: 0.25,
        heightMin: mobile ? 20 : 55,
        heightMax: mobile ? 60 : 85,
        startClosed,
      });
      all.push(makeShy(pageBreak, 0.3));
    }
    const checkBox = toggleSwitch
      ? new LabelledCheckBox({
          labelText: toggleSwitch,
          color: 0xadadad,
          fontSize: mobile ? 9.5 : 12.5,
          heightMin: 37,
          marginTop: mobile ? 0 : 50,
          marginBottom: mobile ? 10 : 16,
          startClosed,
        })
      : undefined;
    if (checkBox) all.push(makeShy(checkBox));
    super({ ...options, children: all });
    this.sliders = sliders;
    this.toggleSwitch = checkBox;
  }

  get onColorUpdateSignal(): CustomColorSliders['onColorUpdateSignal'] {
    return this.sliders.onColorUpdateSignal;
  }

  /** Takes a colour over without telling the listeners. */
  copyColor(color: Color): void {
    this.sliders.copyColor(color);
  }

  /**
   * Unlike `copyColor`, this tells the listeners, so whoever calls it from such a listener gets
   * called again.
   */
  setHex(hex: number | string): void {
    this.sliders.setHex(hex);
  }

  getHex(): number {
    return this.sliders.getHex();
  }
}
