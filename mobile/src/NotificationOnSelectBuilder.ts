/*
 * Decides what choosing a notification does. The constructor fills a table from type to action,
 * and build stores a closure over the matching action on the notification, so nothing runs until
 * it is chosen. The actions then hand the notification's data to the controller's parts before
 * they navigate, so the data is in place when the page opens.
 */
import { formatDealershipObject } from '@talvino/customizer/dealers/formatDealershipObject';
import type { RawNotification } from '@talvino/customizer/model/Notification';
import type { ServerNotification } from '@talvino/customizer/model/NotificationData';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { ChallengeRecord } from '@talvino/renderer/game/types';
import { smoothly } from '@talvino/renderer/util/smoothly';

export type ChallengeNotification = RawNotification & { challengeData: ChallengeRecord };
type Action = (notification: RawNotification) => void;

const nothing = () => {};

/** Gives every notification what happens when the user chooses it. */
export class NotificationOnSelectBuilder {
  private readonly actions: ReadonlyMap<string, Action>;

  constructor(private readonly controller: ViewsAndUI) {
    // The casts check nothing at run time: the type string alone decides which fields an action
    // expects.
    const showDealers: Action = (notification) => this.showDealers(notification as ServerNotification);
    const showResult: Action = (notification) => this.showResult(notification as ChallengeNotification);
    this.actions = new Map([
      ['car-dealership-nearby', showDealers],
      ['dealershipMatchOne', showDealers],
      ['dealershipMatchMany', showDealers],
      ['challengeReceived', (notification) => this.showChallenge(notification as ChallengeNotification)],
      ['sentChallengeDefeat', showResult],
      ['sentChallengeVictory', showResult],
    ]);
  }

  /**
   * The type is looked up now, but the other fields are read on selection. An unknown type gets an
   * action that does nothing, so onSelect can be called regardless.
   */
  build(notification: RawNotification): void {
    const action = this.actions.get(notification.type) ?? nothing;
    notification.onSelect = () => action(notification);
  }

  private showDealers({ id, image = '', dealershipCars = [] }: ServerNotification): void {
    const { dataProvider, navigation, notificationsController } = this.controller;
    // A missing list counts as empty and leads to the alert; the notification is marked as read
    // either way.
    if (dealershipCars.length) {
      dataProvider.setDataDealerships(formatDealershipObject(dealershipCars));
      dataProvider.setNotificationCarImage(image);
      navigation.go('dealerships', smoothly);
    } else {
      this.controller.alert('There are no dealers nearby.');
    }
    notificationsController.markAssociatedNotificationAsRead(id);
  }

  private showChallenge({ id, challengeData }: ChallengeNotification): void {
    const { notificationsController, race, navigation } = this.controller;
    // A notification that the controller no longer knows starts no race.
    if (!notificationsController.getNotificationById(id)) return;
    race.updateEnemyData(challengeData);
    navigation.go('vsChallenge', smoothly);
  }

  private showResult({ challengeData }: ChallengeNotification): void {
    this.controller.userData.setupChallengeData(challengeData);
    this.controller.navigation.go('gameWinsLossesItem', smoothly);
  }
}
