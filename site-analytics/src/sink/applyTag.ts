import type { AnalyticsObject } from '../measurement/AnalyticsObject';

type Texts = Record<string, string>;

interface Named {
  pev2?: string;
  pageName?: string;
  /** Only the first one of a run counts. */
  once?: true;
}

interface Tag extends Named {
  eVars?: Texts;
  sProps?: Texts;
  /** Each name with a comma behind it. */
  events?: string;
}

/** Says whether a tag is to be sent: those that count once are, the first time that their name comes. */
export function createOnceFilter(): (tag: Named) => boolean {
  const names = new Set<string>();
  return ({ once, pev2, pageName = '' }) => {
    const name = pev2 || pageName;
    if (once && names.has(name)) return false;
    if (once) names.add(name);
    return true;
  };
}

/** Fills in the variables that every report sets. The others keep what earlier reports have left there. */
export function applyTag(s: AnalyticsObject, tag: Tag): void {
  const { pev2 = '', pageName = '', eVars = {}, sProps = {}, events = '' } = tag;
  const variables = [...Object.entries(eVars), ...Object.entries(sProps)];
  for (const [name, text] of variables) s.write(name, text);
  Object.assign(s, {
    pev2,
    pageName,
    events,
    channel: 'vehicle',
    hier1: 'vehicle:2015:car:vosk talvino',
    linkTrackVars: [...variables.map(([name]) => name), 'channel', 'hier1'].join(','),
    linkTrackEvents: '',
  });
}

export function sendTag(s: AnalyticsObject): void {
  if (s.pev2) s.tl(true, 'o', s.pev2);
  else s.t();
}
