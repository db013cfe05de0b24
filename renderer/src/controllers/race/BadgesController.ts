/*
 * Awards a badge by its name if the badge exists, the user does not have it yet and the user's
 * rank suffices. `unlockBadge` looks it up, lets `findObstacle` name the first reason against it,
 * and either books the badge or leaves a warning in the console.
 */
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
    const { dataProvider, messageOverlay, race, userData } = this.controller;
    const badge = dataProvider.getBadgeByName(name);
    const reason = badge ? this.findObstacle(badge) : 'badge type does not exist';
    if (!badge || reason) {
      console.warn(reason, name);
      return;
    }
    // Credits and badge go into one booking, so that neither is entered without the other.
    race.book({ userCredits: badge.credits, game: { badges: [badge] } });
    // Without a login there is no account that keeps it yet.
    if (userData.data.userId === '') return;
    messageOverlay.notify({
      message: `Congrats! You’ve earned the ${dataProvider.formatBadge(name)} badge.`,
    });
  }

  private findObstacle({ name, rank }: Badge): string | undefined {
    const { dataProvider } = this.controller;
    if (dataProvider.badgeExistsInUser(name)) return 'badge already present in user';
    // A rank equal to the badge's is enough.
    if (dataProvider.getUserRank() < rank) return 'badge rank requirement not met';
    return undefined;
  }
}
