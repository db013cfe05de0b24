/*
 * Offers three ways to another place: typing it, the compass button in the search field, and a set
 * of well-known places. The first two call the street view UI directly, while a preset place is
 * sent out through its signal. Phones get one button for the presets, other devices one for each
 * place. Two rows at the bottom lead to the choice of cars and to the customizer. On phones the
 * menu also follows the tutorials' view signal while it is fully shown.
 */
import {
  defaultStreetviewLocations,
  type PresetLocation,
} from '../../controllers/street-view/defaultStreetviewLocations';
import { smoothly } from '../../util/smoothly';
import { makePascalCase } from '../../util/text-case';
import { colors } from '../colors';
import type { GuiView } from '../controllers/GuiManager';
import { LocationButton } from './common/LocationButton';
import { LocationSearchField } from './common/LocationSearchField';
import { PageBreak } from './common/PageBreak';
import { SlotButton } from './common/SlotButton';
import { TopLocationsButton } from './common/TopLocationsButton';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';
import { rowOptions } from './util/sideBarSlotButtons';

/** Chooses the place around the car. */
export class StreetView extends MenuBaseTitled {
  readonly locationInputPanel: LocationSearchField;
  /** Phones open the well-known places over the car; others have them here. */
  readonly topLocationsButton?: TopLocationsButton;
  /**
   * Stays empty on phones, which have `topLocationsButton` instead.
   */
  readonly locationButtons: LocationButton[] = [];
  /**
   * Whether `followOverlay` is on the signal now; `animationUpdate` runs many times and must not
   * add it again.
   */
  private isFollowingOverlay = false;

  constructor(params: MenuParams) {
    super({ ...params, title: 'STREETVIEW', pageBreak: false });
    const { controller, renderRegion, camera, margin } = params;
    const { mobile, navigation } = controller;
    const tools = { controller, renderRegion, camera };
    const space = (heightPriority: number) => new PageBreak({ thickness: 0, heightPriority });
    // The row's arguments take their types from `rowOptions`, so a change to that function's
    // parameters shows up here when compiling.
    const addRow = (name: string, section: string, ...row: Parameters<typeof rowOptions>) =>
      this.addButton(name, new SlotButton({ controller, ...rowOptions(...row) }), () => {
        // A place that is on its way would move the car when the user has gone elsewhere.
        if (!controller.preloader.visible) navigation.go(section, smoothly);
      });

    this.locationInputPanel = this.createSearchField(params);
    this.add(space(1));
    this.add(this.locationInputPanel);
    this.add(space(1));
    if (mobile) {
      this.topLocationsButton = new TopLocationsButton({
        ...tools,
        text: 'TOP 4 LOCATIONS',
        fontSize: 10,
        color: colors.redDark,
      });
      this.add(this.topLocationsButton);
    } else {
      for (const location of defaultStreetviewLocations) this.addLocationButton(location);
    }
    this.add(space(mobile ? 1 : 10));
    addRow('ChangeCar', 'streetViewCarSelect', 'CHANGE CAR', 5, 8);
    addRow('Customizer', 'customizer', 'CUSTOMIZER', 8, margin.y);
  }

  /** Only one place is marked. */
  changeDefaultLocationsHighlights(chosen: LocationButton): void {
    // Goes through all the buttons, so the one marked before is cleared in the same pass.
    for (const button of this.locationButtons) button.setActive(button === chosen);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const isShown = this.animationValue.value === 1;
    // Acts only when the menu reaches or leaves 1: steps at 0.3 and 0.7 both give false and change
    // nothing, 1 adds the listener, and the first value below 1 takes it off. Without the phones'
    // button there is nothing to follow.
    if (isShown === this.isFollowingOverlay || !this.topLocationsButton) return;
    this.isFollowingOverlay = isShown;
    const { onShowGuiSignal } = this.controller.tutorials;
    // `followOverlay` is a field, so the same function is added here and removed below.
    if (isShown) onShowGuiSignal.add(this.followOverlay);
    else onShowGuiSignal.remove(this.followOverlay);
  }

  /** While the places lie over the car, the button closes them. */
  private readonly followOverlay = (view: GuiView): void => {
    const isOpen = view === this.controller.tutorials.getStreetViewLocationsOverlay();
    // The button must exist, because `animationUpdate` returns before adding this listener when
    // there is none.
    this.topLocationsButton!.follow(isOpen);
  };

  private createSearchField({ controller, renderRegion, camera }: MenuParams): LocationSearchField {
    const field = new LocationSearchField({
      controller,
      renderRegion,
      camera,
      color: colors.darkGray,
      height: 30,
      text: 'Enter a location',
      defaultText: 'Enter a location',
      debugColor: 0x5faf2f,
    });
    field.searchSignal.add((text) => controller.streetViewUI.onSearchStreetView(text));
    const compass = field.compassTargetButton!;
    compass.onSelect = () => controller.streetViewUI.changeToLocationServicesLocation();
    // The compass belongs to the field and is not an item of the menu, so its hit area has to be
    // offered by hand.
    this.interactiveHitTester.add(compass.hitArea);
    return field;
  }

  private addLocationButton({ name, icon, location }: PresetLocation): void {
    const { controller } = this;
    const button = new LocationButton({
      controller,
      text: name.toUpperCase(),
      iconSpriteName: icon,
      paddingX: 31,
      color: colors.darkGray,
      colorActive: colors.red,
    });
    // Kept apart from `buttons`, which also holds the rows at the bottom that cannot be marked.
    this.locationButtons.push(button);
    // The name in Pascal case is the key in `buttons`; two places whose names came out alike would
    // share one key, and the later button would take it.
    this.addButton(makePascalCase(name), button, () => {
      // The mark moves with the press and does not wait for the place to arrive.
      this.changeDefaultLocationsHighlights(button);
      controller.streetViewUI.onSelectDefaultLocationSignal.dispatch(location);
    });
  }
}
