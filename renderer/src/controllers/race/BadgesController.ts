import type { Badge } from '../data-provider/game-tables';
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
    const reason = badge ? this.findObstacle(badge) : 'badge type does not exist';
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

  private findObstacle({ name, rank }: Badge): string | undefined {
    const { dataProvider } = this.controller;
    if (dataProvider.badgeExistsInUser(name)) return 'badge already present in user';
    if (dataProvider.getUserRank() < rank) return 'badge rank requirement not met';
    return undefined;
  }
}
