/*
 * Stacks a blank spacer, a round picture and a name, and listens to the user data so that picture
 * and name follow the community car's details.
 */
import { CircularImage } from './common/CircularImage';
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { PageBreak } from './common/PageBreak';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

const DIAMETER = 106;
const MARGIN = 10;

/** Begins with the picture and the first name of the owner of a community's car. */
export class OwnerMenu extends MenuBase {
  readonly profileImage: CircularImage;

  constructor(params: MenuParams, spaceAbove: number) {
    super(params);
    const { controller, renderRegion } = params;
    const { userData } = controller;
    // 106 + 2 * 10 = 126, passed as both least and greatest height, which leaves the picture's row
    // a single possible height.
    const height = DIAMETER + 2 * MARGIN;
    this.profileImage = new CircularImage({
      renderRegion,
      width: DIAMETER,
      heightMin: height,
      heightMax: height,
      marginTop: MARGIN,
      marginBottom: MARGIN,
    });
    const firstName = new InstructionLabelSmall({ text: '', defaultText: '', marginBottom: 2 });
    this.add(new PageBreak({ thickness: 0, heightPriority: spaceAbove }));
    this.add(this.profileImage);
    this.add(firstName);
    // Listening starts once both items exist, so a listener that is called at once finds something
    // to change.
    userData.listenToCommunityCarDetailsUserImage((url) => this.profileImage.replaceImage(url));
    userData.listenToCommunityCarDetailsUserFirstName((name) => firstName.changeText(name));
  }
}
