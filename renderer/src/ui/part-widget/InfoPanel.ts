/*
 * Lays out a panel with a category label, a part name, a close button and a "view all" link, and
 * places it in the scene by three points. The constructor builds everything in the panel's own
 * units, with offsets that depend on whether the controller says mobile. Part names arrive through
 * a listener on the user data, the category through updateText. The animation value decides both
 * whether the panel is visible and whether its buttons react.
 */
import { type Camera, Vector3 } from 'three';
import { transformByThreePoints } from '../../contraptions/transformByThreePoints';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { GridIcon } from '../icons/GridIcon';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { AnimatedTextFadeSlideRight, type AnimatedTextOptions } from '../meshes/AnimatedTextFade';
import { createHitArea } from '../meshes/createHitArea';
import { CloseButton } from '../SideBar/meshes/CloseButton';
import { type PointArray, readPoints } from './placement';

interface InfoPanelOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
}

/** From pixels of the text to the panel's own units; upright where y counts upwards. */
const TEXT_SCALE = 0.0045;
/**
 * How far the "view all" text slides to the right at full roll, in panel units.
 */
const VIEW_ALL_SHIFT = 0.15;
/**
 * The buttons react above this animation value, so not while the panel is still coming in or
 * already leaving.
 */
const SHOWN = 0.9;

/** Names the part that is looked at, and leads to all of its kind. */
export class InfoPanel extends AnimatedObject3D {
  readonly closeButton: CloseButton;
  readonly gridIcon: GridIcon;
  readonly label: AnimatedTextFadeSlideRight;
  readonly labelPartName: AnimatedTextFadeSlideRight;
  readonly viewAllText: AnimatedTextFadeSlideRight;
  readonly viewAllButton: ButtonOwner & { hitArea: HitArea };
  readonly viewAllButtonRollValue: GsapValue;
  readonly divider: AnimatedQuad;
  readonly buttonHitTester: InteractiveRegionButtonHitTester2;
  /**
   * In the order anchor, aim, roll, as update takes them apart.
   */
  private readonly points = [new Vector3(), new Vector3(0, 1, 0), new Vector3(1, 0, 0)] as const;
  private readonly controller: ViewsAndUI;
  private readonly viewAllX: number;

  constructor({ controller, renderRegion, camera }: InfoPanelOptions) {
    // Taken from the argument, because this cannot be used before super has run.
    const { mobile } = controller;
    super(
      mobile
        ? { animationDurationIn: 3, animationDurationOut: 0.5, timeRemapDelay: 0.2, timeRemapDuration: 0.8 }
        : { animationDurationIn: 4, animationDurationOut: 2 },
    );
    this.controller = controller;
    const x = mobile ? -0.08 : 0;
    const y = mobile ? -0.05 : 0;
    // On mobile the texts and the icon move 0.03 further left than the rest: x is -0.08 and indent
    // -0.11.
    const indent = mobile ? x - 0.03 : x;
    // Makes a label at a given left and top and adds it to the panel. The options are spread last,
    // so they win over the defaults.
    const text = (options: AnimatedTextOptions, delay: number, left: number, top: number) => {
      const made = new AnimatedTextFadeSlideRight({
        align: 'left',
        sdf: true,
        color: 0xffffff,
        pivot: { x: 0, y: 0 },
        timeRemapDelay: delay,
        timeRemapDuration: 0.2,
        ...options,
      });
      // A text size of 36 comes to 36 * 0.0045 = 0.162 panel units.
      made.scale.set(TEXT_SCALE, -TEXT_SCALE, 1);
      made.position.set(left, top, 0);
      this.add(made);
      return made;
    };

    this.closeButton = new CloseButton({
      size: 0.06,
      lineThickness: 0.006,
      hitAreaPaddingX: 0.2,
      hitAreaPaddingY: 0.2,
      color: 0xffffff,
      timeRemapDelay: 0.4,
      timeRemapDuration: 0.2,
    });
    // Not drawn, yet still handed to the hit tester below.
    this.closeButton.hitArea.visible = false;
    // In front of the "view all" area, which lies at -0.001.
    this.closeButton.hitArea.position.z = 0.01;
    this.closeButton.position.set(x + 0.05, y - (mobile ? 0.029 : 0.05), 0);
    this.gridIcon = new GridIcon({ timeRemapDelay: 0.5, timeRemapDuration: 0.2 });
    this.gridIcon.scale.setScalar(0.05);
    this.gridIcon.position.set(indent + 0.285, y - 0.225, 0);
    this.add(this.closeButton, this.gridIcon);

    const small = { size: mobile ? 15 : 14, letterSpacing: 2 };
    this.labelPartName = text({ ...small, text: '', defaultText: '' }, 0.7, indent + 0.25, y + 0.1);
    this.label = text({ size: mobile ? 28 : 36, letterSpacing: 5, text: '' }, 0.45, indent + 0.25, y + 0.013);
    // The resting place of the text, kept because the roll works out its position from here.
    this.viewAllX = indent + 0.33;
    this.viewAllText = text({ ...small, text: 'VIEW ALL' }, 0.5, this.viewAllX, y - (mobile ? 0.1965 : 0.2));

    this.viewAllButtonRollValue = new GsapValue({
      durationIn: 0.25,
      durationOut: 0.5,
      onUpdate: (value) => {
        // Counted from the resting place and not from the current one, so repeated rolls cannot
        // drift: on desktop, a roll of 0.5 gives 0.33 + 0.075 = 0.405.
        this.viewAllText.position.x = this.viewAllX + VIEW_ALL_SHIFT * value;
      },
    });
    const rollOut = () => this.viewAllButtonRollValue.animateOut();
    // A plain object serves as the button's owner; it has to exist before its hit area can be
    // made.
    const viewAll: ButtonOwner = {
      onOver: () => this.viewAllButtonRollValue.animateIn(),
      onOut: rollOut,
      onPress: rollOut,
    };
    const hitArea = createHitArea(viewAll, 0.6, 0.2);
    hitArea.position.set(0.5, -0.225, -0.001);
    // Object.assign returns the same object, so a handler set on viewAllButton later is set on the
    // owner that createHitArea was given.
    this.viewAllButton = Object.assign(viewAll, { hitArea });

    this.divider = new AnimatedQuad({ color: 0xff0000, opacity: 1, width: 0.005, height: 0.27 });
    // The 0.135 is half of the divider's height.
    this.divider.position.set(x + 0.15, y - 0.135 + (mobile ? 0.0105 : 0), 0);
    this.add(hitArea, this.divider);

    this.buttonHitTester = new InteractiveRegionButtonHitTester2(renderRegion, camera, [
      this.closeButton.hitArea,
      hitArea,
    ]);
    // Without a name the label is emptied.
    controller.userData.listenToCurrentPartFocus((name) => this.labelPartName.changeText(name || ''));
    this.animationUpdate();
  }

  updatePointsFromArrays(points: readonly PointArray[]): void {
    readPoints(this.points, points);
    this.update();
  }

  update(): void {
    const [anchor, aim, roll] = this.points;
    transformByThreePoints(this, anchor, aim, roll, false, 1);
    this._changed = true;
  }

  /**
   * The alternate mirrors share the name of the ordinary ones, so they are looked up as 'mirrors'.
   */
  updateText(focus: string): void {
    const category = focus === 'mirrors-alternate' ? 'mirrors' : focus;
    this.label.changeText(this.controller.dataProvider.getLocalizedCategoryName(category));
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    this.visible = value > 0;
    // At 0.5 the panel can be seen but not pressed. The tester is unset until late in the
    // constructor, hence the optional call.
    this.buttonHitTester?.setState(value > SHOWN);
  }

  override changed(): boolean {
    // Asked first and kept: after the || it would be skipped whenever the panel itself has
    // changed.
    const rolls = this.viewAllButtonRollValue.changed();
    return super.changed() || rolls;
  }
}
