/*
 * Builds a column with the user's picture, name and rank, and keeps it up to date from the user
 * data. The lines begin with placeholder words, which the listeners at the end replace. The parts
 * enter in an overlapping sequence, beginning with the picture.
 */
import { withDefaults } from '../../controllers/visibility';
import { PageBase, type PageOptions } from '../../rightPageOverlays/PageBase';
import { CircularImage } from './CircularImage';
import { PageBreak } from './PageBreak';
import { TitleSlideUp } from './TitleSlideUp';

const WHITE = 0xffffff;

/** Letters and their margins grow with the screen, up to 1.9 times. */
const scaleFor = (height: number) => Math.max(1, 0.019 * Math.min(height - 320, 100));

/** Who drove the race: picture, name and rank. */
export class ProfileWidget extends PageBase {
  readonly profileImage: CircularImage;

  constructor(options: PageOptions) {
    super(withDefaults(options, { initY: 0, slideAnimation: false }));
    const { controller, renderRegion } = options;
    const { userData } = controller;
    // Read once, at building, so a later change of height does not resize the letters. A height of
    // 400 gives 0.019 * 80 = 1.52; below about 373 the factor stays at 1, and from 420 on it no
    // longer grows.
    const scale = scaleFor(renderRegion.height);
    const line = (text: string, size: number, weight: string, below: number, delay: number) =>
      new TitleSlideUp({
        text,
        defaultText: ' ',
        fontSize: size * scale,
        weight,
        color: WHITE,
        marginTop: 0,
        marginBottom: below * scale,
        timeRemapDelay: delay,
        timeRemapDuration: 0.3,
      });
    // Without a height these spaces take up what the picture and the lines leave over.
    const space = () => new PageBreak({ thickness: 0, timeRemapDelay: 0.3, timeRemapDuration: 0.25 });

    this.profileImage = new CircularImage({
      renderRegion,
      fallbackImage: controller.paths.defaultUserImage,
      heightMin: 10,
      heightMax: 250,
      heightPriority: 2,
      timeRemapDelay: 0.2,
      timeRemapDuration: 0.3,
    });
    // The last two numbers are the margin below, which grows with the letters, and the start of
    // the entrance. As each line takes 0.3, the first name runs from 0.3 to 0.6 and the last name
    // from 0.4 to 0.7.
    const firstName = line('FIRSTNAME', 9, 'light', 6, 0.3);
    const lastName = line('FIRSTNAME', 13, 'semibold', 0, 0.4);
    const rank = line('EXPERT', 8, 'semibold', 5, 0.5);
    // The order of adding is the order down the column.
    for (const item of [
      this.profileImage,
      space(),
      firstName,
      lastName,
      space(),
      line('RANKING', 8, 'light', 2, 0.45),
      rank,
    ])
      this.add(item);

    userData.listenToUserProfileImageUrl((url) => this.profileImage.prepareAndShowImage(url));
    userData.listenToUserNameFirst((name) => firstName.changeText(name.toUpperCase()));
    userData.listenToUserNameLast((name) => lastName.changeText(name.toUpperCase()));
    userData.listenToUserRanking((name) => rank.changeText(name.toUpperCase()));
  }
}
