const ESCAPES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Text that is HTML already. */
export class Html {
  constructor(readonly text: string) {}
}

type Value = Html | string | number | undefined | null | false | readonly Value[];

function insert(value: Value): string {
  if (value instanceof Html) return value.text;
  if (Array.isArray(value)) return value.map(insert).join('');
  if (value === undefined || value === null || value === false) return '';
  return String(value).replace(/[&<>"']/g, (character) => ESCAPES[character]!);
}

/** Whatever is put in comes from requests, and is escaped; lists are joined, and what is missing is left out. */
export function html(texts: TemplateStringsArray, ...values: Value[]): Html {
  return new Html(texts.map((text, i) => text + (i < values.length ? insert(values[i]) : '')).join(''));
}

/** An address that may stand in a link or a picture; anything but the web leads nowhere. */
export const webAddress = (address: string | null | undefined): string =>
  address && /^(https?:\/\/|\/(?!\/))/i.test(address) ? address : '#';
