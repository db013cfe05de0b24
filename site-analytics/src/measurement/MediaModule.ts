import type { AnalyticsObject } from './AnalyticsObject';

/** What a player has just done. */
export interface MediaRecord {
  name: string;
  event: 'OPEN' | 'PLAY' | 'STOP' | 'MONITOR' | 'CLOSE' | 'MILESTONE' | 'OFFSET_MILESTONE';
  isFirstTime: boolean;
  /** Per cent. */
  milestone?: number;
  percent: number;
}

export interface MediaSettings {
  trackVars: string;
  trackEvents: string;
  playerName: string;
  /** By the per cent that have been seen. */
  progressEvents: Record<number, string>;
  /** Variables that hold the item's name. */
  nameVariables: string[];
}

/** Measures how far films are watched. Players tell it what they do. */
export class MediaModule {
  /** Hears of everything that players do. */
  monitor?: (s: AnalyticsObject, media: MediaRecord) => void;

  constructor(
    private readonly s: AnalyticsObject,
    readonly settings: MediaSettings,
  ) {}

  report(media: MediaRecord): void {
    this.monitor?.(this.s, media);
  }

  /** Sends a hit about the item, with variables of its own. */
  track({ name, event, milestone }: MediaRecord): void {
    const { s, settings } = this;
    const { linkTrackVars, linkTrackEvents, events, contextData } = s;
    s.linkTrackVars = settings.trackVars;
    s.linkTrackEvents = settings.trackEvents;
    const progress = event === 'OPEN' ? 0 : event === 'CLOSE' ? 100 : milestone;
    s.events = settings.progressEvents[progress ?? 0] ?? '';
    for (const variable of settings.nameVariables) s.write(variable, name);
    s.contextData = { ...contextData, 'a.media.name': name, 'a.media.playerName': settings.playerName };
    s.tl(true, 'm', name);
    Object.assign(s, { linkTrackVars, linkTrackEvents, events, contextData });
  }
}
