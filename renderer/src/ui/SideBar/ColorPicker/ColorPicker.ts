/*
 * Lets the user colour one material of the car by a named swatch, by sliders or by a chrome
 * switch. Each input is sent to the controller as a change of that material, and the controller's
 * changed signal brings the result back to the sliders and the switch. The menu keeps no copy of
 * the material's record, so it reads it anew for each step. The constructor builds the panels
 * first, then connects them to the material, and at last calls `reset` to set the switch.
 */
import { Color } from 'three';
import type { MetalName } from '../../../controllers/paint/MetalPaintDecorator';
import type { CarPaintMaterialParams } from '../../../controllers/paint/paint-records';
import { capitalizeFirstLetter } from '../../../util/text-case';
import { PageBreak } from '../common/PageBreak';
import { MenuBase } from '../MenuBase';
import type { MenuParams } from '../types';
import { openInTurn } from './HeadingPanel';
import { LabelledToggleSwitch } from './LabelledToggleSwitch';
import { SlidersPanel } from './SlidersPanel';
import { SwatchesPanel } from './SwatchesPanel';
import type { SwatchTable } from './SwatchesWidget';
import { paintSwatches } from './standardSwatches';

type ColorKey = 'diffuse' | 'metalBaseColor' | 'topCoatFilterColor';

export interface ColorPickerOptions extends MenuParams {
  swatchesLabel?: string;
  slidersLabel?: string;
  /** What is coloured. */
  materialKey?: 'carPaint' | 'decalCarPaint' | MetalName;
  /** All take the sliders' colour; the sliders show the first one's. */
  colorKeysAffectedBySliders?: [ColorKey, ...ColorKey[]];
  /** Whether it can be turned into chrome. */
  chromify?: boolean;
  paintParams?: SwatchTable;
}

/** Colours a material of the car, which alone knows its colour: others may change it, too. */
export class ColorPicker extends MenuBase {
  readonly defaultPanel: SwatchesPanel;
  readonly customPanel: SlidersPanel;
  readonly toggleSwitch?: LabelledToggleSwitch;
  /**
   * Asks the controller at each call, so the record is that of the material as it is now.
   */
  private readonly read: () => Partial<CarPaintMaterialParams>;

  constructor({
    swatchesLabel = 'STANDARD COLORS',
    slidersLabel = 'CUSTOM COLORS',
    materialKey = 'carPaint',
    colorKeysAffectedBySliders = ['diffuse', 'metalBaseColor'],
    chromify = true,
    paintParams = paintSwatches,
    ...params
  }: ColorPickerOptions) {
    super(params);
    const { controller } = params;
    const { mobile } = controller;
    this.defaultPanel = new SwatchesPanel({ ...params, name: 'swatches', text: swatchesLabel, paintParams });
    this.customPanel = new SlidersPanel({
      ...params,
      name: 'customPaint',
      text: slidersLabel,
      heightAnimationShare: 1,
      startClosed: true,
    });
    // The swatches start open and the sliders closed, which is the state that this pairing then
    // keeps up: one open, one shut.
    openInTurn(this.defaultPanel, this.customPanel);

    this.add(
      new PageBreak({
        thickness: mobile ? 0 : 3,
        color: 0xbbbbbb,
        height: mobile ? 10 : 42,
        marginTop: mobile ? 1 : 12,
        marginBottom: mobile ? 1 : 30,
      }),
    );
    this.defaultPanel.addTo(this);
    this.add(new PageBreak({ height: mobile ? 15 : 45 }));
    this.customPanel.addTo(this);
    if (chromify) {
      this.add(
        new PageBreak({ scaleWidthFactor: 0.25, heightMin: mobile ? 30 : 85, heightMax: mobile ? 40 : 85 }),
      );
      this.toggleSwitch = new LabelledToggleSwitch({
        renderRegion: params.renderRegion,
        labelText: 'CHROMIFY',
        switchWidth: mobile ? 55 : 50,
        switchHeight: mobile ? 23 : 20,
        fontSize: mobile ? 9.5 : 12.5,
        spacingBetweenSwitchAndLabelX: mobile ? 20 : 10,
      });
      this.add(this.toggleSwitch);
    } else {
      this.add(new PageBreak({ thickness: 0, height: 50 }));
    }
    // Forms the controller's method names: 'carPaint' becomes 'CarPaint', which gives
    // `getCarPaintMaterialParams`, `changeCarPaintMaterial` and `onCarPaintMaterialChangedSignal`.
    const key = capitalizeFirstLetter(materialKey) as Capitalize<typeof materialKey>;
    // Stands before the first use of the methods that are named after the key.
    controller.createMaterialApi(materialKey);
    this.read = () => controller[`get${key}MaterialParams`]();
    this.connect(key, colorKeysAffectedBySliders);
    this.reset();
  }

  /**
   * Sets the switch both ways, whereas `follow` only turns it on. The listener in `connect`
   * compares with the record, so an equal value isn't written back.
   */
  override reset(): void {
    super.reset();
    // Another car may stand there by now.
    this.toggleSwitch?.setValue(this.read().chromify ?? false);
  }

  private connect(
    key: Capitalize<NonNullable<ColorPickerOptions['materialKey']>>,
    colorKeys: [ColorKey, ...ColorKey[]],
  ): void {
    const { controller, toggleSwitch, defaultPanel, customPanel, read } = this;
    const change = (record: Partial<CarPaintMaterialParams>) => controller[`change${key}Material`](record);

    // Covers a changed signal that arrives while the sliders' own change is on its way. Copying
    // the colour back then would recompute the sliders from a hex string with 8 bits per channel,
    // and they could jump under the finger.
    let isMixing = false;
    const follow = () => {
      const record = read();
      if (!isMixing) customPanel.copyColor(new Color(record[colorKeys[0]]));
      if (record.chromify) toggleSwitch?.setValue(true);
    };
    follow();
    controller[`on${key}MaterialChangedSignal`].add(follow);

    customPanel.onColorUpdateSignal.add((color) => {
      const record = read();
      // All the keys get the same string: pure red puts '#ff0000' into both `diffuse` and
      // `metalBaseColor` by default.
      for (const colorKey of colorKeys) record[colorKey] = `#${color.getHexString()}`;
      isMixing = true;
      change(record);
      isMixing = false;
    });
    toggleSwitch?.onValueChangedSignal.add((isOn) => {
      const chromify = Boolean(isOn);
      if (chromify !== read().chromify) change({ chromify });
    });
    // Leaves the sliders alone; they take up the swatch's colour through `follow`, when the
    // material's changed signal comes.
    defaultPanel.onSwatchSelectSignal.add((name) => controller[`change${key}MaterialByName`](name));
  }
}
