/*
 * Shows a title with rows of buttons that lead to other sections or run a function. setLinks
 * replaces the buttons and lays the screen out again, as does onResize once the size is known.
 * Subclasses make room between title and buttons through contentHeight and placeContent. The hit
 * tester follows the animation value, so the buttons react when the screen has nearly appeared.
 */
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { colors } from '../../ui/colors';
import type { ViewOptions } from '../controllers/GuiManager';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../meshes/AnimatedTextFade';
import { SlotButton } from '../meshes/SlotButton';

export type ScreenOptions = ViewOptions;

/** A button by its label: a section's name, or what it does. */
export type Links = Record<string, string | ((controller: ViewsAndUI) => void)>;

const SPACING = 6;
const MARGIN = 16;
const TITLE_HEIGHT = 24;
/** Below the views that leave the car in sight. */
const BOTTOM_MARGIN = 10;
const SHOWN = 0.9;

/** Stands in for a screen that is still to be built: says its name and leads to where that one will lead. */
export class PlaceholderScreen extends AnimatedObject3D {
  /**
   * By label as given, not in capitals. Their order here is their order on the screen.
   */
  readonly buttons: Record<string, SlotButton> = {};
  readonly title: AnimatedTextFade;
  protected readonly controller: ViewsAndUI;
  protected readonly hitTester: InteractiveRegionButtonHitTester2;
  /**
   * A width of 0 means that no size has come in yet, and layOut then does nothing.
   */
  private lastSize = { width: 0, height: 0 };

  constructor(
    { controller, renderRegion, camera }: ScreenOptions,
    title: string,
    links: Links = {},
    private readonly keepsCarInSight = false,
  ) {
    super({ controller, animationDuration: 0.4 });
    this.controller = controller;
    this.title = new AnimatedTextFade({
      text: title.toUpperCase(),
      size: 11,
      weight: 'bold',
      // Can be read on pages as well as on pictures.
      color: colors.red.hex,
    });
    this.add(this.title);
    this.hitTester = new InteractiveRegionButtonHitTester2(renderRegion, camera);
    this.setLinks(links);
  }

  /**
   * Takes away the old buttons first, from the scene and from the hit tester, so that no hit area
   * outlives its button. May be called again at any time.
   */
  setLinks(links: Links): void {
    for (const [label, button] of Object.entries(this.buttons)) {
      this.remove(button);
      button.dispose();
      this.hitTester.remove(button.hitArea);
      delete this.buttons[label];
    }
    for (const [label, target] of Object.entries(links)) {
      const button = new SlotButton({
        controller: this.controller,
        text: label.toUpperCase(),
        paddingX: 10,
        paddingY: 7,
        letterSpacing: 1,
        opacityBg: 0.85,
      });
      button.onSelect = () => {
        // A string is a section to go to; a function receives the controller.
        if (typeof target === 'string') this.controller.navigation.go(target, () => {});
        else target(this.controller);
      };
      this.buttons[label] = button;
      this.hitTester.add(button.hitArea);
      this.add(button);
    }
    this.layOut();
    this.animationUpdate();
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.lastSize = { width, height };
    this.layOut();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The tester is made after super has returned, so an earlier call has none to set.
    this.hitTester?.setState(this.animationValue.value > SHOWN);
  }

  /** Room for what a form has above its buttons. */
  protected get contentHeight(): number {
    return 0;
  }

  /** Rows of buttons under the title, in the middle or at the lower edge. */
  protected layOut(): void {
    const { width, height } = this.lastSize;
    if (!width) return;
    const rows: SlotButton[][] = [[]];
    let used = 0;
    for (const button of Object.values(this.buttons)) {
      const size = button.getWidth() + SPACING;
      // At width 320 there is room for 288. Buttons 100 wide take 106 each, so the third would
      // reach 318 and starts a new row. The check on used keeps a button that is too wide from
      // leaving an empty row before it.
      if (used + size > width - 2 * MARGIN && used) {
        rows.push([]);
        used = 0;
      }
      rows.at(-1)!.push(button);
      used += size;
    }
    // The first button's height stands for that of every row; without buttons just the spacing
    // remains.
    const rowHeight = (rows[0]![0]?.faceHeight ?? 0) + SPACING;
    const total = TITLE_HEIGHT + this.contentHeight + rows.length * rowHeight;
    // With height 600 and total 54, y is 273 in the middle or 536 at the lower edge. Content that
    // is too tall for the middle starts at the margin.
    let y = this.keepsCarInSight ? height - total - BOTTOM_MARGIN : Math.max(MARGIN, (height - total) / 2);
    this.title.position.set(width / 2, y + TITLE_HEIGHT / 2, 1);
    this.placeContent(width / 2, y + TITLE_HEIGHT);
    y += TITLE_HEIGHT + this.contentHeight;
    for (const row of rows) {
      // Starting the sum at -SPACING drops the gap after the last button: two of width 100 make
      // 206, so in 320 they start at 57 and are centred at 107 and 213.
      let x = (width - row.reduce((sum, button) => sum + button.getWidth() + SPACING, -SPACING)) / 2;
      for (const button of row) {
        button.position.set(x + button.getWidth() / 2, y + rowHeight / 2, 1);
        x += button.getWidth() + SPACING;
      }
      y += rowHeight;
    }
    this._changed = true;
  }

  /**
   * Does nothing here; a subclass puts its content at this centre x and upper y.
   */
  protected placeContent(_x: number, _y: number): void {}
}

/** A layer's empty view. */
export class Blank extends AnimatedObject3D {
  /**
   * Far shorter than the 0.4 of a screen, as there is nothing to see.
   */
  constructor({ controller }: { controller: ViewsAndUI }) {
    super({ controller, animationDuration: 0.01 });
  }
}
