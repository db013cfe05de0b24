/*
 * Edits the text of the number plate and the colours of its letters and its ground, each colour
 * with its own slider panel and a box for matching the car. Input goes to the controller's
 * `licensePlate`, and its changed signal runs `follow`, which brings boxes and sliders in line
 * with the plate. `PARTS` gives the property and method names for each part, so one `connect`
 * serves both panels. The flag `isFollowing` keeps that way back from starting a new change.
 */
import { Color } from 'three';
import { colors } from '../../colors';
import { AbcIcon } from '../../icons/AbcIcon';
import { HTMLInputField } from '../common/HTMLInputField';
import { InputField } from '../common/InputField';
import { PageBreak } from '../common/PageBreak';
import { MenuBase } from '../MenuBase';
import type { MenuParams } from '../types';
import { openInTurn } from './HeadingPanel';
import { makeShy } from './Panel';
import { SlidersPanel } from './SlidersPanel';

/** What the plate's letters and its ground have in common. */
const PARTS = {
  text: {
    color: 'textColor',
    matches: 'textColorMatchesCar',
    setColor: 'setTextColor',
    setMatches: 'setTextColorMatchesCar',
    defaultColor: 0x111522,
  },
  plate: {
    color: 'plateColor',
    matches: 'plateColorMatchesCar',
    setColor: 'setPlateColor',
    setMatches: 'setPlateColorMatchesCar',
    defaultColor: 0xffffff,
  },
} as const;

/** Writes the number plate, and colours its letters and its ground. */
export class ColorPickerLicensePlate extends MenuBase {
  /**
   * Phones get `InputField`, other devices `HTMLInputField`; the code below relies on both having
   * `searchSignal` and `changeText`.
   */
  readonly textField: InputField | HTMLInputField;
  readonly plateNamePanel: SlidersPanel;
  readonly plateColorPanel: SlidersPanel;
  /** The last colour that was mixed for either part; it comes back when a part no longer matches the car. */
  private customColor?: number;
  /** While the menu takes over what the plate has, nothing goes back. */
  private isFollowing = false;

  constructor(params: MenuParams) {
    super(params);
    const { mobile, licensePlate } = params.controller;
    this.textField = mobile
      ? new InputField({
          ...params,
          color: colors.darkGray,
          fontSize: 12,
          weight: 'light',
          text: '',
          defaultText: 'Enter Name',
          forceUppercase: true,
          height: 30,
          marginBottom: 0,
        })
      : new HTMLInputField({ height: 40, marginTop: 18, marginBottom: 18 });
    const rule = new PageBreak({ color: colors.black, height: 15, marginTop: 0 });
    const panel = { ...params, toggleSwitch: 'MATCH COLOR', hidePageBreak: true };
    this.plateNamePanel = new SlidersPanel({
      ...panel,
      name: 'plateName',
      text: 'PLATE NAME',
      icon: new AbcIcon(),
      children: (mobile ? [this.textField, rule] : [this.textField]).map((child) => makeShy(child)),
    });
    this.plateColorPanel = new SlidersPanel({ ...panel, name: 'plateColor', text: 'PLATE COLOR' });
    openInTurn(this.plateNamePanel, this.plateColorPanel);

    if (!mobile)
      this.add(new PageBreak({ thickness: 3, color: 0xbbbbbb, height: 40, marginTop: 15, marginBottom: 22 }));
    this.plateNamePanel.addTo(this);
    this.add(new PageBreak(mobile ? { height: 15 } : { height: 44, marginTop: 16, marginBottom: 15 }));
    this.plateColorPanel.addTo(this);

    this.connect(this.plateNamePanel, 'text');
    this.connect(this.plateColorPanel, 'plate');
    this.textField.searchSignal.add((text) => {
      licensePlate.setText(text);
      // The plate has room for a few letters only.
      this.textField.changeText(licensePlate.getParams().text);
    });
    licensePlate.onParamsChangedSignal.add(() => this.follow());
    // The signal tells of later changes only, so the plate's present state is taken over by hand.
    this.follow();
  }

  override reset(): void {
    super.reset();
    this.textField.changeText(this.controller.licensePlate.getParams().text);
    // Without callbacks both panels switch at once, and the menu starts with the letters' panel
    // whatever was open before.
    this.plateNamePanel.open();
    this.plateColorPanel.close();
  }

  private connect(panel: SlidersPanel, name: keyof typeof PARTS): void {
    const { controller } = this;
    const { toggleSwitch } = panel;
    const { licensePlate } = controller;
    const { setColor, setMatches, defaultColor } = PARTS[name];
    // Runs for drags and for `setHex` alike, but not for `copyColor`, which is silent.
    panel.onColorUpdateSignal.add((color) => {
      const hex = color.getHex();
      licensePlate[setColor](hex);
      // Ticking the box sends the car's colour through `setHex` to this listener. It equals the
      // apparent colour, so the tick stays; a mixed colour that differs takes the tick away.
      const matchesCar = hex === controller.getApparentCarColorHex();
      // Set before the box changes, because the box's listener reads it. Mixing 0x00ff00 on a
      // ticked part stores that value first, so the listener sets 0x00ff00 again and not an older
      // colour.
      this.customColor = matchesCar ? defaultColor : hex;
      if (!matchesCar) toggleSwitch?.setValue(false);
    });
    toggleSwitch?.onValueChangedSignal.add((matchesCar) => {
      if (this.isFollowing) return;
      licensePlate[setMatches](matchesCar);
      // `||` lets 0, which is black, fall back to the default just as undefined does. The sliders
      // don't mix black, since their lightness stops at 0.05.
      panel.setHex(matchesCar ? controller.getApparentCarColorHex() : this.customColor || defaultColor);
    });
  }

  /** Another car brings another plate. */
  private follow(): void {
    const params = this.controller.licensePlate.getParams();
    this.isFollowing = true;
    for (const [panel, { color, matches }] of [
      [this.plateNamePanel, PARTS.text],
      [this.plateColorPanel, PARTS.plate],
    ] as const) {
      // This needs the flag, as the box's listener would otherwise write to the plate. The
      // sliders' `copyColor` below tells nobody and would do without it.
      panel.toggleSwitch?.setValue(params[matches] ?? false);
      // The same colour may stand for several places of the sliders.
      if (panel.getHex() !== params[color]) panel.copyColor(new Color(params[color]));
    }
    this.isFollowing = false;
  }
}
