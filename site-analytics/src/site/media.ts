/*
 * Turns what a media module reports about a film into variables and hits. measureMedia installs
 * labelProgress as the module's monitor, so each record passes through it, and it decides which of
 * them are handed on to media.track. The label stands in prop57 and eVar57 of the shared analytics
 * object, so it has to be set before the hit is tracked.
 */
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { MediaModule, type MediaRecord, type MediaSettings } from '../measurement/MediaModule';

const settings: MediaSettings = {
  trackVars: 'prop39,prop55,eVar55,eVar56,prop56,prop57,eVar57,events',
  trackEvents: 'event56,event57,event58,event59,event60,event61,event62',
  playerName: 'My Media Player',
  progressEvents: { 0: 'event56', 25: 'event58', 50: 'event59', 75: 'event57', 100: 'event60' },
  nameVariables: ['eVar56', 'prop56'],
};

/** Lets films be measured at their start, at each quarter and at their end. */
export function measureMedia(s: AnalyticsObject): MediaModule {
  const media = new MediaModule(s, settings);
  media.monitor = (s, record) => labelProgress(s, record, () => media.track(record));
  return media;
}

function labelProgress(s: AnalyticsObject, record: MediaRecord, track: () => void): void {
  const { name, event, isFirstTime, milestone, percent } = record;
  const label = (text: string) => {
    s.prop57 = text;
    s.eVar57 = text;
  };
  if (event === 'MILESTONE' && isFirstTime && (milestone === 25 || milestone === 50 || milestone === 75)) {
    label(`${name} : ${milestone}%`);
    track();
  }
  if (event === 'OPEN') {
    label(`${name} : 0%`);
    s.prop55 = `${name} : ${s.prop39}`;
    track();
    label('');
    s.prop55 = '';
  }
  // At exactly 98 percent the label is set, but a CLOSE is not tracked, because the next condition
  // needs more than 98.
  if (percent >= 98) label(`${name} : 100%`);
  if (event === 'CLOSE' && percent > 98) {
    track();
    label('');
  }
}
