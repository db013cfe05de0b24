import { createElement, FILES, openSheet } from './sheet';

/** The networks that a phone offers, by the names that requests use. */
const TARGETS = {
  facebook: ['vennar', 'Vennar'],
  twitter: ['linelet', 'Linelet'],
  tumblr: ['scrivel', 'Scrivel'],
  pinterest: ['corkle', 'Corkle'],
  email: ['letters', 'Mail'],
} as const;
export type ShareTarget = keyof typeof TARGETS;

export interface SharedThing {
  message?: string;
  subject?: string;
  /** Address of a picture. */
  image?: string;
  url?: string;
  /** The one that the user probably wants. */
  socialMedia?: ShareTarget;
}

type Answer = (completed: boolean, error?: Error) => void;

/** Takes what is shared, and shows it. */
const OUTBOX = '/outbox/';

async function send(network: string, { message, subject, image, url }: SharedThing): Promise<void> {
  const response = await fetch(OUTBOX, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ network, text: message ?? subject, picture: image, url }),
  });
  if (!response.ok) throw new Error(`The share was refused: ${response.status}.`);
}

/** Lets the user choose where something goes. A sheet that is dismissed has shared nothing. */
export function share(thing: SharedThing, answer: Answer): void {
  const { message, subject, image, socialMedia } = thing;
  const targets = Object.entries(TARGETS).map(([value, [mark, name]]) =>
    createElement(
      'button',
      { value, autofocus: value === socialMedia },
      createElement('img', { src: `${FILES}marks/${mark}.svg`, alt: '' }),
      name,
    ),
  );
  const text = createElement(
    'div',
    {},
    ...(subject ? [createElement('h2', {}, subject)] : []),
    ...(message ? [createElement('p', {}, message)] : []),
  );
  const shared = createElement('div', { className: 'shared' }, text);
  if (image) shared.prepend(createElement('img', { src: image, alt: '' }));
  const form = createElement(
    'form',
    { method: 'dialog' },
    shared,
    createElement('div', { className: 'targets' }, ...targets),
    createElement('button', { className: 'button plain', value: '' }, 'Cancel'),
  );
  const dialog = createElement('dialog', { className: 'sheet' }, form);
  openSheet(dialog, (target) => {
    if (!target) answer(false);
    else
      send(target, thing).then(
        () => answer(true),
        (error: Error) => answer(false, error),
      );
  });
}
