/*
 * Shows the terms over a dimmed background and moves on to the 'splash' section when the user taps
 * the agree button. The constructor adds the cover and the border first and then the column of
 * header, terms, button and link, with spaces between them. Cover and border are sized by hand on
 * each resize, since they span the page and are not rows of that column. The delays are staggered,
 * so that the header starts before the terms and the terms before the link.
 */
import { host } from '@talvino/host/host';
import { smoothly } from '../../util/smoothly';
import { RectangularBorder } from '../meshes/RectangularBorder';
import { FancyHeader } from '../SideBar/common/FancyHeader';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { MicroTextButton } from '../SideBar/common/MicroTextButton';
import { PageBreak, type PageBreakOptions } from '../SideBar/common/PageBreak';
import { SlotButton } from '../SideBar/common/SlotButton';
import { DarkCover } from './DarkCover';
import { PageBase, type PageOptions } from './PageBase';

/**
 * The line breaks in this literal are part of the text: the empty line separates the two
 * paragraphs, and indenting the second one would put the spaces on the screen.
 */
const TERMS = `The Talvino Customizer lets you customize, capture and share a personalized Talvino. By choosing content you ask for it and consent to receive it. Data rates may apply. The app has social networking features.

Please do not submit personal data that you do not want to be seen, collected or used by others. By tapping 'I Agree' you accept the Terms and Conditions, including the app's privacy statement.`;

const BORDER_INSET = 8;

/** What a new user agrees to before anything else. */
export class Disclaimer extends PageBase {
  /** The phone opens the terms in its own way. */
  readonly readTerms: MicroTextButton;
  /**
   * Created in a field because onResize needs it again to fit it to the page.
   */
  private readonly cover = new DarkCover();
  private readonly border = new RectangularBorder({
    thickness: 1,
    opacity: 0.4,
    color: 0xffffff,
    timeRemapDelay: 0.2,
    timeRemapDuration: 0.4,
  });

  constructor(options: PageOptions) {
    // Placed after the spread, so these values win over the same ones in the caller's options.
    super({ ...options, slideAnimation: false, initY: 0, idealAspect: 1, maxMarginX: 100 });
    const { controller } = options;
    // The row's own options are spread last and can replace the defaults before them, the
    // thickness and the timing included.
    const space = (delay: number, room: PageBreakOptions) =>
      new PageBreak({ thickness: 0, timeRemapDelay: delay, timeRemapDuration: 0.25, ...room });
    this.readTerms = new MicroTextButton({
      text: 'Read Terms and Conditions here',
      fontSize: 8,
      marginTop: 2,
      marginBottom: 2,
      slideXScale: 0,
      timeRemapDelay: 0.6,
      timeRemapDuration: 0.3,
      // The address is read at the tap, and the page is opened through the host, so this page
      // stays where it is in the navigation.
      onSelect: () => host.openOutside(controller.paths.termsPage),
    });
    const agree = new SlotButton({
      controller,
      text: 'I AGREE',
      paddingX: 30,
      height: 50,
      maxWidth: 150,
      marginTop: 5,
      marginBottom: 5,
    });
    agree.onSelect = () => controller.navigation.go('splash', smoothly);

    // Added ahead of the column, as both belong behind the text.
    this.add(this.cover);
    this.add(this.border);
    this.add(space(0, { heightMin: 25, heightMax: 30, heightPriority: 0.2 }));
    this.add(
      new FancyHeader({
        controller,
        timeRemapDelay: 0.25,
        timeRemapDuration: 0.3,
        imageScale: 1.3,
        title1Size: 9,
        title2Size: 13,
        titlePivot1: { x: 0.2, y: -0.85 },
        titlePivot2: { x: 0.2, y: -0.835 },
      }),
    );
    this.add(space(0.3, { heightMin: 20, heightMax: 30, heightPriority: 1 }));
    this.add(
      new InstructionLabel({
        text: TERMS,
        align: 'left',
        color: 0xffffff,
        fontSize: 8,
        lineHeight: 14,
        pivot: { x: 0, y: 1 },
        timeRemapDelay: 0.4,
        timeRemapDuration: 0.3,
      }),
    );
    this.add(space(0.75, { heightPriority: 0.2 }));
    this.add(agree);
    this.add(space(0.75, { heightMin: 5, heightMax: 10 }));
    this.add(this.readTerms);
    this.add(space(0, { heightMin: 25, heightPriority: 0.1 }));
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // The base class lays out the column first; cover and border then get their places from the
    // page's full size, whatever that layout did with them.
    super.onResize(x, y, width, height);
    this.cover.fill(width, height);
    this.border.position.set(width / 2, height / 2, 0);
    // The inset counts on both sides: a page 400 wide gets a border 384 wide, which leaves 8 free
    // at the left and at the right.
    this.border.setWidth(width - 2 * BORDER_INSET);
    this.border.setHeight(height - 2 * BORDER_INSET);
  }
}
