/*
 * Builds the buttons that lie over the car and connects them to one hit tester. The constructor
 * makes the optional shade, tab and slot button and then the row; each button goes through
 * addButton, which gives it its name, its action and its place in the tester. The animated value
 * then decides whether the view is visible and whether presses count, and onResize lays everything
 * out. Subclasses choose by options, override the two select methods, and place their texts only
 * after the base onResize has run.
 */
import type { Color, Object3D } from 'three';
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { eases } from '../controllers/eases';
import type { GsapValue } from '../controllers/GsapValue';
import type { ViewOptions } from '../controllers/GuiManager';
import { InteractiveRegionButtonHitTesterClosest } from '../controllers/InteractiveRegionButtonHitTesterClosest';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { BottomShade } from '../meshes/BottomShade';
import { HamburgerIcon } from '../meshes/HamburgerIcon';
import { RollingSpriteIconButton } from '../meshes/RollingSpriteIconButton';
import { SlotButton } from '../meshes/SlotButton';

/** A button of the row at the bottom right. Where each comes in the row decides its delay, whatever is given. */
export type RowButton = [
  key: string,
  spriteName: string,
  delay: number,
  duration: number,
  onSelect: () => void,
  label?: string,
  textOffsetY?: number,
  iconColor?: Color | number,
  textColor?: Color | number,
];

/**
 * What is left out falls back to a default, which for some sizes differs between mobile and
 * desktop.
 */
export interface FullScreenUiOptions extends ViewOptions, WidgetOptions {
  controller: ViewOptions['controller'];
  hambugerIconParams?: { name: string };
  hambugerLabel?: string;
  hideHamburger?: boolean;
  hideSlotButton?: boolean;
  slotButtonText?: string;
  slotButtonIcon?: string;
  slotButtonSize?: number;
  slotButtonPaddingX?: number;
  slotButtonPaddingY?: number;
  /**
   * Comes on top of buttonPadding: 40 here and the default padding of 20 leave 60 between the
   * button and the lower edge.
   */
  slotButtonMarginBottom?: number;
  /**
   * Replaces the margin from SIZES and isn't added to it.
   */
  slotButtonMarginLeft?: number;
  slotButtonOpacityText?: number;
  slotButtonOpacityOutline?: number;
  slotButtonDelay?: number;
  slotButtonDuration?: number;
  /** The slot button shows no more than this value does. */
  slotButtonMaskValue?: GsapValue;
  /**
   * Left out, it gives the default row; an empty list gives no row at all.
   */
  bottomRightButtons?: RowButton[];
  /** An opening side bar moves the buttons on the left along; otherwise it slides over them. */
  sideBarPushesOver?: boolean;
  /** Between the slot button and the lower edge. */
  buttonPadding?: number;
  /** A dark ground behind the buttons, for views over surroundings that may be bright. */
  isShaded?: boolean;
}

/** Of the buttons on the left to the region's edge. */
const MARGIN_LEFT = 20;
const TEXT_GAP = 10;
/**
 * Of the leftmost button in the row; each further one starts DELAY_STEP later.
 */
const FIRST_DELAY = 0.15;
const DELAY_STEP = 0.05;
/** A row button takes this many times its own width. */
const ROW_SHARE = 1.4;
/**
 * The same for each button of the row, however large its icon is.
 */
const HIT_SIZE = 70;
/** From here on the buttons work. */
const USABLE = 0.25;
const SHADE_DEPTH = -20;

const SIZES = {
  mobile: {
    slotButtonSize: 10,
    slotButtonMarginLeft: 0,
    iconSpacing: 5,
    iconScale: 0.9,
    rowScale: 1.5,
    rowGap: 14,
    rowLift: 9,
  },
  desktop: {
    slotButtonSize: 12,
    slotButtonMarginLeft: 5,
    iconSpacing: 25,
    iconScale: 1,
    rowScale: 1.7,
    rowGap: 25,
    rowLift: 10,
  },
};

/**
 * The buttons that lie over the car: a tab at the upper left, a slot button at the lower left and a row of icons
 * at the lower right. Views choose among them, say where the first two lead, and add what is their own.
 */
export class StandardFullScreenUi extends AnimatedObject3D {
  readonly controller: ViewOptions['controller'];
  /**
   * By name. A second button under the same name takes over the entry, but the first stays a child
   * and keeps its hit area.
   */
  readonly buttons: Record<string, Object3D & ButtonOwner> = {};
  readonly interactiveHitTester: InteractiveRegionButtonHitTesterClosest;
  /**
   * From left to right, as the rows were given.
   */
  readonly bottomRightButtons: RollingSpriteIconButton[];
  readonly hamburger?: HamburgerIcon;
  readonly slotButton?: SlotButton;
  readonly slotButtonMarginBottom: number;
  readonly slotButtonMarginLeft: number;
  readonly buttonPadding: number;
  readonly sideBarPushesOver: boolean;
  /**
   * Typed after the mobile set; the desktop set has the same keys, so either fits.
   */
  private readonly sizes: (typeof SIZES)['mobile'];
  private readonly shade?: BottomShade;

  constructor(options: FullScreenUiOptions) {
    super(options);
    const { controller, renderRegion, camera } = options;
    // Stops here with a clear message; the next lines would otherwise fail on reading mobile.
    if (!controller) throw new Error('Please provide a reference to the controller.');
    this.controller = controller;
    this.sizes = SIZES[controller.mobile ? 'mobile' : 'desktop'];
    this.slotButtonMarginBottom = options.slotButtonMarginBottom ?? 0;
    this.slotButtonMarginLeft = options.slotButtonMarginLeft ?? this.sizes.slotButtonMarginLeft;
    this.buttonPadding = options.buttonPadding ?? 20;
    this.sideBarPushesOver = options.sideBarPushesOver ?? false;
    // Must exist before the first addButton, which hands it the hit areas, and before
    // animationUpdate, which sets its state.
    this.interactiveHitTester = new InteractiveRegionButtonHitTesterClosest(renderRegion, camera);

    if (options.isShaded) {
      this.shade = new BottomShade();
      this.shade.position.z = SHADE_DEPTH;
      this.add(this.shade);
    }
    if (!options.hideHamburger) {
      this.hamburger = this.createHamburger(options);
      // The arrow function looks the method up at each press, so a subclass's override decides
      // where the tab leads.
      this.addButton('hamburger', this.hamburger, () => this.onSelectHamburger());
    }
    if (!options.hideSlotButton) {
      this.slotButton = this.createSlotButton(options);
      this.addButton('slotButton', this.slotButton, () => this.onSelectSlotButton());
    }
    this.bottomRightButtons = (options.bottomRightButtons ?? this.defaultRow()).map((row, i) => {
      // Index 2 is the delay. It is written into the caller's own tuple; the third button, for
      // instance, gets 0.15 + 0.05 * 2 = 0.25.
      row[2] = FIRST_DELAY + DELAY_STEP * i;
      return this.createRollingSpriteIconButton(...row);
    });
    // Brings visibility and hit tester into line with the starting value. This runs before a
    // subclass has set its own fields, so an override of animationUpdate has to cope without them.
    this.animationUpdate();
  }

  /** What can be pressed, in the order added. */
  get hitAreas(): HitArea[] {
    return this.interactiveHitTester.hitAreas;
  }

  /** Without an action the button keeps its own. */
  addButton(name: string, button: Object3D & ButtonOwner, onSelect?: () => void): void {
    if (onSelect) button.onSelect = onSelect;
    button.name = name;
    this.buttons[name] = button;
    // A button without a hit area is shown but can't be pressed through this tester.
    if (button.hitArea) this.interactiveHitTester.add(button.hitArea);
    this.add(button);
  }

  /**
   * Takes the parts of a RowButton as separate arguments, so that a row can be spread into it. The
   * key serves as the label when none is given.
   */
  createRollingSpriteIconButton(
    ...[key, spriteName, delay, duration, onSelect, label, textOffsetY, iconColor, textColor]: RowButton
  ): RollingSpriteIconButton {
    const button = new RollingSpriteIconButton({
      spriteData: this.controller.getSpriteData(spriteName),
      labelString: label ?? key,
      timeRemapDelay: delay,
      timeRemapDuration: duration,
      timeRemapEase: eases.EXPO_OUT,
      postScale: this.sizes.rowScale,
      textOffsetY: textOffsetY ?? -1,
      textSize: 8,
      iconColor,
      textColor,
    });
    button.hitArea.scale.set(HIT_SIZE, HIT_SIZE, 1);
    this.addButton(key, button, onSelect);
    return button;
  }

  onSelectHamburger(): void {
    this.go('dashboardNoSplash');
  }

  onSelectSlotButton(): void {
    this.controller.userData.changePartsCategory('');
    this.go('customizerGrid');
  }

  /**
   * Needs the view itself and at least one direct child to be visible; deeper levels and parents
   * aren't looked at.
   */
  isVisible(): boolean {
    return this.visible && this.children.some(({ visible }) => visible);
  }

  reset(): void {
    this.slotButton?.reset();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    // Above 0 and up to 0.25 the view can be seen but not used, both on its way in and on its way
    // out.
    this.interactiveHitTester.setState(value > USABLE);
    this.visible = value > 0;
  }

  onResize(x: number, _y: number, width: number, height: number): void {
    const { hamburger, slotButton, shade, buttonPadding } = this;
    // With x at 100 the left becomes 20 - 100 = -80, which undoes the region's shift, so the
    // buttons stay put under the side bar. With sideBarPushesOver it remains 20 and they move
    // along.
    const left = MARGIN_LEFT - (this.sideBarPushesOver ? 0 : x);
    // Its height follows from how far it has come down.
    if (hamburger) hamburger.position.x = left + hamburger.width / 2;
    if (slotButton) {
      // Buttons are placed by their middle, hence half the width here and half the height below.
      slotButton.position.x = left + slotButton.getWidth() / 2 + this.slotButtonMarginLeft;
      slotButton.position.y = height - slotButton.heightHalf - buttonPadding - this.slotButtonMarginBottom;
    }
    if (shade) {
      shade.position.set(0, height, SHADE_DEPTH);
      shade.setWidth(width);
    }
    // The row lines up with the slot button as it would stand without slotButtonMarginBottom. If
    // there is no slot button, the line is buttonPadding above the lower edge.
    this.layOutRow(width, height - (slotButton?.heightHalf ?? 0) - buttonPadding);
    this._changed = true;
  }

  /** Texts begin above the slot button's upper left corner. */
  protected placeAboveSlotButton({ position }: Object3D): void {
    const { slotButton } = this;
    // The object then keeps whatever position it had.
    if (!slotButton) return;
    const { x, y } = slotButton.position;
    // A button at 125, 560 that is 200 wide and 40 high puts the text at 125 - 100 = 25 and 560 -
    // 20 - 10 = 530. The depth is kept.
    position.set(x - slotButton.getWidth() / 2, y - slotButton.heightHalf - TEXT_GAP, position.z);
  }

  /** Goes there, animated. */
  protected go(section: string): void {
    this.controller.navigation.go(section, smoothly);
  }

  /** From the right edge to the left. */
  private layOutRow(width: number, middle: number): void {
    if (!this.bottomRightButtons.length) return;
    const { rowGap, rowLift } = this.sizes;
    let right = width - this.controller.sideBar.margin.x;
    // A reversed copy, so bottomRightButtons itself keeps its order.
    for (const button of this.bottomRightButtons.toReversed()) {
      // On desktop, with a width of 1000, a side bar margin of 20 and buttons 50 wide, each takes
      // 70. The last one is centred at 980 - 35 = 945; then 70 + 25 are taken off, and the one
      // before it is centred at 885 - 35 = 850.
      const room = ROW_SHARE * button.width;
      button.position.x = right - room / 2;
      button.position.y = middle - rowLift;
      right -= room + rowGap;
    }
  }

  /**
   * Makes new tuples at each call, because the constructor writes the delays into them in place of
   * the zeros.
   */
  private defaultRow(): RowButton[] {
    return [
      ['race', 'customizer-race.png', 0, 0.5, () => this.go('race')],
      ['streetview', 'icon-streetview.png', 0, 0.5, () => this.go('streetView')],
      ['gif', 'capture-gif.png', 0, 0.5, () => this.go('gifMaker')],
      ['merch', 'icon-rezezi.png', 0, 0.4, () => this.go('rezezi')],
      ['capture', 'capture-camera.png', 0, 0.5, () => this.go('capture')],
      ['garage', 'icon-garage.png', 0, 0.5, () => this.go('garage')],
      ['save', 'icon-save.png', 0, 0.5, () => this.go('saveCar')],
    ];
  }

  private createHamburger(options: FullScreenUiOptions): HamburgerIcon {
    const { controller, renderRegion, hambugerIconParams, hambugerLabel = '' } = options;
    const hamburger = new HamburgerIcon({
      controller,
      renderRegion,
      iconParams: {
        spriteData: controller.getSpriteData(hambugerIconParams?.name ?? 'icon-hamburger-profile.png'),
      },
      titleParams: { text: hambugerLabel },
      timeRemapEase: eases.QUART_OUT,
    });
    // The method is handed over without its object, so it must work without being called on the
    // icon, as an arrow function does.
    controller.userData.listenToNotificationsTotal(hamburger.setNotificationCounter);
    return hamburger;
  }

  private createSlotButton(options: FullScreenUiOptions): SlotButton {
    // On mobile the default is no icon at all; a name given in the options wins on both.
    const { controller, slotButtonIcon = controller.mobile ? undefined : 'icon-talvino-logo@2x.png' } =
      options;
    // The colours ending in 2 reverse the look: black text on a white ground in place of white
    // text on a clear one.
    return new SlotButton({
      controller,
      text: options.slotButtonText ?? 'ALL PARTS',
      size: options.slotButtonSize ?? this.sizes.slotButtonSize,
      letterSpacing: 4,
      offsetLabelY: -1.5,
      iconSpriteName: slotButtonIcon,
      iconSpriteSpacing: this.sizes.iconSpacing,
      iconScale: this.sizes.iconScale,
      offsetIconY: -3,
      paddingX: options.slotButtonPaddingX ?? 30,
      paddingY: options.slotButtonPaddingY ?? 20,
      colorText: 0xffffff,
      opacityText: options.slotButtonOpacityText ?? 1,
      colorIcon: 0xffffff,
      colorBg: colors.black,
      opacityBg: 0,
      colorOutline: 0xffffff,
      opacityOutline: options.slotButtonOpacityOutline ?? 1,
      colorText2: colors.black,
      colorIcon2: colors.gray,
      colorBg2: 0xffffff,
      timeRemapDelay: options.slotButtonDelay ?? 0.52,
      timeRemapDuration: options.slotButtonDuration ?? 0.4,
      timeRemapEase: eases.QUART_OUT,
      maskValue: options.slotButtonMaskValue,
    });
  }
}
