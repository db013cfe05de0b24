/**
 * Keeps the facts that analytics reports are about and offers the calls for making them. Nothing
 * is sent from here: report only checks its argument, and has answers false for every alias.
 */
declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    analytics: AnalyticsController;
  }
}

/** What the reports of this moment are about; written before a report. */
export interface AnalyticsData {
  userLogin: { loginType: string; logInPlatform: string };
  customizer: { saveType: string; changeType: string };
  community: { section: string; customizable?: boolean };
  download: { type: string };
  share: { type: string };
  game: { challenge: { type: string }; upgrades: { category: string; part: string } };
}

export class AnalyticsController {
  /**
   * The object itself stays the same while its fields are overwritten. Every required field starts
   * filled; customizable is absent until set.
   */
  readonly data: AnalyticsData = {
    userLogin: { loginType: 'logged out', logInPlatform: 'logged out' },
    customizer: { saveType: 'from scratch', changeType: 'add part' },
    community: { section: '' },
    download: { type: '' },
    share: { type: '' },
    game: { challenge: { type: '' }, upgrades: { category: '', part: '' } },
  };

  getAnalyticsPlatform = (): string => 'pc';
  /**
   * Both arguments are ignored, so the callback is not called.
   */
  analyticsCall = (_tag: object, _done?: () => void): void => {};

  /** Whether something is reported under this alias. */
  has(_alias: string): boolean {
    return false;
  }

  report(alias: string): void {
    if (typeof alias !== 'string') throw new Error('Analytics - Alias is not a string');
  }
}
