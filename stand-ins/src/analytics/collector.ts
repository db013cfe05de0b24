import type { ServerResponse } from 'node:http';
import { type Html, html } from '../pages/html';

type Texts = Record<string, string>;

/** What the app or a service has counted. */
export interface CollectedHit {
  kind: 'page' | 'link' | 'pixel' | 'signal';
  /** Who counts, where it is not the measuring library. */
  service?: string;
  name: string;
  events: string[];
  variables: Texts;
  /** What the measuring library still had in its other variables. */
  others: Texts;
  time: Date;
}

const KEPT = 300;
/** The newest first; they live as long as the server. */
export const hits: CollectedHit[] = [];
/** Pages that show hits as they come in. */
const watchers = new Set<ServerResponse>();

export function collect(hit: Pick<CollectedHit, 'kind' | 'name'> & Partial<CollectedHit>): void {
  const whole = { events: [], variables: {}, others: {}, ...hit, time: new Date() };
  hits.unshift(whole);
  hits.length = Math.min(hits.length, KEPT);
  const { text } = showHit(whole);
  for (const watcher of watchers) watcher.write(`data: ${text.replaceAll('\n', ' ')}\n\n`);
}

/** Keeps the response open and writes every new hit to it. */
export function watch(response: ServerResponse): Promise<never> {
  response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
  response.flushHeaders();
  watchers.add(response);
  response.on('close', () => watchers.delete(response));
  return new Promise(() => {});
}

const NAME = /^(zq: ?experience: ?customizer: ?)(.+?)(: ?vosk talvino)$/s;

function showName({ name, service, kind }: CollectedHit): Html {
  if (service) return html`<b>${service}</b> ${name}`;
  const [, start, own, end] = NAME.exec(name) ?? [];
  if (own) return html`${start}<b>${own}</b>${end}`;
  return html`<b>${name || `${kind === 'page' ? 'Page view' : 'Link'} without a name`}</b>`;
}

/** Most conversion variables say the same as the traffic variable of their number: one of the two is enough. */
const isRepeated = (name: string, texts: Texts) =>
  name.startsWith('eVar') && texts[name.replace('eVar', 'prop')] === texts[name];

function showTexts(title: string, texts: Texts): Html | undefined {
  const entries = Object.entries(texts).filter(([name]) => !isRepeated(name, texts));
  if (!entries.length) return undefined;
  const rows = entries.map(
    ([name, text]) => html`<dt>${name}</dt><dd>${text || html`<span class="soft">empty</span>`}</dd>`,
  );
  return html`<section><h2>${title}</h2><dl>${rows}</dl></section>`;
}

export function showHit(hit: CollectedHit): Html {
  const { kind, events, variables, others, time } = hit;
  return html`<details data-kind="${kind}">
    <summary><time>${time.toLocaleTimeString('en-GB')}</time><span class="kind">${kind}</span><span class="name">${showName(hit)}</span><span class="events small soft">${events.join(' ')}</span></summary>
    <div class="values">${showTexts('Sent with it', variables)}${showTexts('Still set from before', others)}</div>
  </details>`;
}
