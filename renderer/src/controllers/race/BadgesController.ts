import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    badgesController: BadgesController;
  }
}

/** Awards badges: each once, with its credits. */
export class BadgesController {
  constructor(private readonly controller: ViewsAndUI) {}

  unlockBadge(name: string): void {
    const { dataProvider, userData, gamedoniaCtl, messageOverlay } = this.controller;
    const badge = dataProvider.getBadgeByName(name);
    const reason = !badge
      ? 'badge type does not exist'
      : dataProvider.badgeExistsInUser(name)
        ? 'badge already present in user'
        : dataProvider.getUserRank() < badge.rank
          ? 'badge rank requirement not met'
          : undefined;
    if (!badge || reason) {
      console.warn(reason, name);
      return;
    }
    const { badges } = dataProvider.getUserGameData().game;
    badges.push(badge);
    userData.changeUserBadges(badges.length);
    userData.changeUserCredits(userData.data.userCredits + badge.credits);
    gamedoniaCtl?.updateUserProfile(userData.data, ({ status }) => {
      if (status === 'success') {
        messageOverlay.notify({
          message: `Congrats! You’ve earned the ${dataProvider.formatBadge(name)} badge.`,
        });
      } else {
        console.warn('The badge could not be stored yet:', status);
      }
    });
  }
}
