/*
 * Shows a large car picture with labels and buttons under it, in one variant with the owner's
 * picture and names and in one without. The shared base class adds an empty row first, which holds
 * the room that the picture covers, and the subclasses add their rows after it. Pictures and names
 * come through listeners on the user data, so the page can change while it stands. On each resize
 * a subclass works out the picture's size and the height of the empty row, and then lets the base
 * class lay out the page.
 */
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import { eases } from '../controllers/eases';
import { ManagedImage } from '../meshes/ManagedImage';
import { RollingSpriteIconButton } from '../meshes/RollingSpriteIconButton';
import { ButtonBar } from '../SideBar/common/ButtonBar';
import { CarNameLabel } from '../SideBar/common/CarNameLabel';
import { InstructionLabelSmall } from '../SideBar/common/InstructionLabelSmall';
import { PageBreak } from '../SideBar/common/PageBreak';
import type { Title } from '../SideBar/common/Title';
import { OwnerPicture } from './OwnerPicture';
import { PageBase, type PageOptions } from './PageBase';

/**
 * The owner's picture lies across the lower edge of the car's, so the two need different depths.
 */
const CAR_DEPTH = -1;
const OWNER_DEPTH = 1;
/** Of the owner's picture, against the page's shorter side. */
const OWNER_SIZE = 0.15;
const OWNER_GAP = 12;
/** Below the picture of a car whose owner is known already. */
const BUTTONS_HEIGHT = 75;
const BUTTONS_OVERLAP = 20;

/**
 * The section is where a tap navigates to; it also decides whether the tap must first ask if the
 * car may be changed.
 */
interface ButtonData {
  label: string;
  sprite: string;
  delay: number;
  section: string;
}

const toCar: ButtonData = {
  label: 'car details',
  sprite: 'community-details.png',
  delay: 0.2,
  section: 'communityCarDetailsDeep',
};
const toGarage: ButtonData = {
  label: 'view all cars',
  sprite: 'community-garage.png',
  delay: 0.4,
  section: 'communityUser',
};

/** A large picture of a user's car, and what leads on from it. */
abstract class CommunityCarPage extends PageBase {
  private readonly room = new PageBreak({ thickness: 0 });
  private readonly carPicture: ManagedImage;

  constructor(options: PageOptions) {
    // These values come after the spread and so win over the caller's. Without a margin the
    // picture can reach the page's edges.
    super({ ...options, margin: { x: 0, y: 0 }, animationDuration: 0.5 });
    this.bgColor = colors.darkGray;
    this.bgOpacity = 1;
    const { controller, renderRegion } = options;
    this.carPicture = new ManagedImage({
      renderRegion,
      fitUvs: true,
      maskValue: this.animationValue,
      fallbackImage: controller.paths.defaultCarImage,
    });
    // Must be the first row: its height pushes down whatever the subclasses add later.
    this.add(this.room);
    this.addPicture(this.carPicture, CAR_DEPTH, controller.userData.listenToCommunityCarDetailsCarImage);
  }

  /** The picture fills the upper part of the page; the rest begins where there is room. */
  protected placePicture(width: number, height: number, roomHeight: number): void {
    // Half of each size is the picture's middle, so a picture of 400 by 300 is placed at (200,
    // 150) and starts at the page's corner.
    this.carPicture.position.set(width / 2, height / 2, CAR_DEPTH);
    this.carPicture.setSize(width, height);
    // The room is given apart from the picture's height, because the rows may start below the
    // picture's lower edge or a little above it.
    this.room.setNewHeightParams(undefined, undefined, roomHeight, roomHeight);
  }

  protected addPicture(
    picture: ManagedImage,
    depth: number,
    listen: (listener: (url: string) => void) => void,
  ): void {
    // Object.assign returns the same picture, now marked so that it does not slide with the rows.
    // Each url that arrives later replaces the image in it.
    picture.position.z = depth;
    this.add(Object.assign(picture, { doNotSlide: true }));
    listen((url) => picture.replaceImage(url));
  }

  protected addButtons(...buttons: ButtonData[]): void {
    const { controller } = this;
    const bar = new ButtonBar({
      heightMin: 50,
      heightMax: 100,
      offsetY: -15,
      buttons: buttons.map(({ label, sprite, delay, section }) => {
        const button = new RollingSpriteIconButton({
          spriteData: controller.getSpriteData(sprite),
          labelString: label,
          outerHeight: 40,
          postScale: controller.mobile ? 1 : 1.7,
          textOffsetY: 10,
          timeRemapDelay: delay,
          timeRemapDuration: 0.5,
          timeRemapEase: eases.EXPO_OUT,
        });
        button.onSelect = () => {
          // The check runs for the car button alone: 'communityUser' navigates at once, while
          // 'communityCarDetailsDeep' goes on only if mayChangeCar returns true.
          if (section !== toCar.section || controller.mayChangeCar('Car details'))
            controller.navigation.go(section, smoothly);
        };
        return button;
      }),
    });
    // The buttons are inside the bar, so their hit areas are handed to the page separately.
    this.hitAreas.push(...bar.hitAreas);
    this.add(bar);
  }
}

/** A car that was chosen among those of all users. */
export class CommunityCarDetails extends CommunityCarPage {
  private readonly ownerPicture: OwnerPicture;

  constructor(options: PageOptions) {
    super(options);
    const { controller, renderRegion } = options;
    const { userData, paths } = controller;
    this.ownerPicture = new OwnerPicture({
      renderRegion,
      maskValue: this.animationValue,
      fallbackImage: paths.defaultUserImage,
    });
    this.addPicture(this.ownerPicture, OWNER_DEPTH, userData.listenToCommunityCarDetailsUserImage);

    // The labels start with this text and keep it until a listener brings a name.
    const look = { text: 'unknown', color: colors.white };
    const firstName = new InstructionLabelSmall({ ...look, marginBottom: 2 });
    const lastName = new InstructionLabelSmall({ ...look, marginTop: 0, marginBottom: 0 });
    const carName = new CarNameLabel({ ...look, marginTop: 4, marginBottom: 0, mostLines: 1 });
    this.add(firstName);
    this.add(lastName);
    this.add(carName);
    this.addButtons(toCar, toGarage);
    // An empty text hides the label but leaves the old text in it; a later name fills it and shows
    // it again. The animation update follows both changes, so that it works with the new state.
    const showText = (label: Title, text: string) => {
      if (text) label.text = text;
      label.hidden = !text;
      this.animationUpdate();
    };
    userData.listenToCommunityCarDetailsUserFirstName((name) => showText(firstName, name.toUpperCase()));
    // The test for an empty name comes first, as otherwise a bare 'S would be shown. "Smith"
    // becomes "SMITH'S".
    userData.listenToCommunityCarDetailsUserLastName((name) =>
      showText(lastName, name && `${name.toUpperCase()}'S`),
    );
    userData.listenToCommunityCarDetailsCarName((name) => showText(carName, name));
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // Taken from the shorter side, so a page of 400 by 600 gives a picture of 60 by 60.
    const size = OWNER_SIZE * Math.min(width, height);
    this.ownerPicture.position.set(width / 2, height / 2, OWNER_DEPTH);
    this.ownerPicture.setSize(size, size);
    // On large screens the owner's picture would lie on the name.
    const namesBelowSeam = Math.max(this.initY, size / 2 + OWNER_GAP);
    // The room is measured without initY, so that initY and room together reach the names' place.
    // On a page of 1000 by 1200 the owner's picture is 150 high and the names need 87 below the
    // seam; with an initY of 50 the room is 600 + 87 - 50 = 637. It is set before super.onResize,
    // which then finds the new height.
    this.placePicture(width, height / 2, height / 2 + namesBelowSeam - this.initY);
    super.onResize(x, y, width, height);
  }
}

/** A car that was chosen among its owner's. */
export class CommunityCarDetailsNoUser extends CommunityCarPage {
  constructor(options: PageOptions) {
    super(options);
    this.addButtons(toCar);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // With a height of 600 the picture is 525 high and the room 505, so the room ends 20 before
    // the picture does.
    const pictureHeight = height - BUTTONS_HEIGHT;
    this.placePicture(width, pictureHeight, pictureHeight - BUTTONS_OVERLAP);
    super.onResize(x, y, width, height);
  }
}
