/*
 * Builds the customiser's first tutorial page: three call-outs and a START button whose hit area
 * is stretched over the whole view. The constructor picks texts, sizes and the table of places for
 * mobile or desktop, and `onResize` then works out the positions, so nothing stands where it
 * belongs before the first resize. The parts come in one after another within the page's one
 * animation, the button last.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { OVERLAY_PRIORITY } from '../../controllers/hit-testing';
import { AnimatedHitTestingObject3D } from '../../meshes/AnimatedHitTestingObject3D';
import { SlotButton } from '../../meshes/SlotButton';
import { TutorialDescription, type TutorialDescriptionOptions } from '../../meshes/TutorialDescription';

/**
 * Depth of the call-outs; the button stays at 0.
 */
const IN_FRONT = 10;

/** Where each call-out stands, and what it points at. */
const PLACES = {
  mobile: {
    // Offsets count from the edges by which a button stands, so they hold at any size of view. At
    // 667 by 375 on mobile, `save` lands at (523, 305).
    hamburger: () => [40, 80],
    allParts: (_width: number, height: number) => [100, height - 70],
    save: (width: number, height: number) => [width - 144, height - 70],
    start: 0.5,
  },
  desktop: {
    hamburger: () => [40, 100],
    allParts: (_width: number, height: number) => [42, height - 95],
    save: (width: number, height: number) => [width - 144, height - 120],
    start: 0.52,
  },
};

/** Points at the customiser's buttons; a tap anywhere presses START. */
export class ButtonDescriptions extends AnimatedHitTestingObject3D {
  readonly startButton: SlotButton;
  readonly helpers: Record<'hamburger' | 'allParts' | 'save', TutorialDescription>;
  private readonly places: (typeof PLACES)['mobile'];

  constructor({ controller }: { controller: ViewsAndUI }) {
    super(
      {
        controller,
        renderRegion: controller.renderRegionRight,
        camera: controller.tutorials.camera,
        priority: OVERLAY_PRIORITY,
      },
      { animationDurationIn: 2, animationDurationOut: 1 },
    );
    const { mobile } = controller;
    // Chosen once: a later change of `controller.mobile` does not move the call-outs.
    this.places = PLACES[mobile ? 'mobile' : 'desktop'];
    this.startButton = new SlotButton({
      controller,
      text: 'START',
      letterSpacing: 4,
      weight: 'semibold',
      size: 12,
      offsetLabelY: -1.5,
      offsetIconY: -3,
      iconSpriteSpacing: mobile ? 5 : 25,
      paddingX: mobile ? 20 : 70,
      paddingY: mobile ? 10 : 18,
      colorText: 0xffffff,
      colorIcon: 0xffffff,
      colorBg: 0x000000,
      opacityBg: 0,
      colorOutline: 0xffffff,
      opacityOutline: 0.3,
      thicknessOutline: 1,
      colorText2: 0x000000,
      colorIcon2: 0x7f7f7f,
      colorBg2: 0xffffff,
      timeRemapDelay: 0.8,
      timeRemapDuration: 0.2,
    });
    // `more` is spread last, so a call-out can replace any of these defaults. The delays 0, 0.2
    // and 0.4, each with a duration of 0.2, make the call-outs follow one another; the last is
    // done at 0.6, before START begins at 0.8.
    const describe = (text: string, timeRemapDelay: number, more: TutorialDescriptionOptions) => {
      const description = new TutorialDescription({
        text,
        align: 'left',
        weight: mobile ? 'ExtraLightItalic' : 'semibold',
        // Wide enough for the lines as they are written.
        wrapWidth: 200,
        timeRemapDelay,
        timeRemapDuration: 0.2,
        ...more,
      });
      description.position.z = IN_FRONT;
      return description;
    };
    this.helpers = {
      hamburger: describe('Create a profile, go to your\n garage, check out the\n gallery.', 0, {
        side: 'top',
        sideWeight: 0,
      }),
      allParts: describe('Explore the car to customize\n or go here to see all of the\n parts.', 0.2, {
        sideWeight: 0,
      }),
      save: describe('Once logged in, save, share\n and get your car details here.', 0.4, {}),
    };
    this.add(this.startButton, ...Object.values(this.helpers));
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    const { places, helpers, startButton } = this;
    for (const name of ['hamburger', 'allParts', 'save'] as const) {
      const [x = 0, y = 0] = places[name](width, height);
      // `set` writes all three coordinates, so the depth has to be given again.
      helpers[name].position.set(x, y, IN_FRONT);
    }
    startButton.position.set(width / 2, height * places.start, 0);
    // It reaches every corner from wherever the button stands.
    startButton.hitArea.scale.set(2 * width, 2 * height, 1);
    this._changed = true;
  }
}
