import type { Picture } from '../http/Router';
import { type Html, html } from './html';

interface PageContent {
  title: string;
  /** Of the marks beside the style sheet. */
  mark: string;
  /** Classes that choose the page's look. */
  look: string;
  body: Html;
  /** Says what really happens here, and leads back to the start page. */
  note?: Html;
  head?: Html;
}

/** A page outside the app, in the look that all of them share. */
export function page({ title, mark, look, body, note, head }: PageContent): { file: Picture } {
  const { text } = html`<!doctype html>
<html lang="en">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${title}</title>
  <link rel="icon" href="/stand-ins/marks/${mark}.svg">
  <link rel="stylesheet" href="/stand-ins/style.css">
  ${head}
</head>
<body class="${look}">
  ${body}
  ${note && html`<footer class="note">${note} <a href="/stand-ins/">All stand-ins</a></footer>`}
</body>
</html>
`;
  return { file: { type: 'text/html; charset=utf-8', bytes: Buffer.from(text) } };
}

/** The bar with the service's name. */
export const bar = (name: string, mark: string, home?: string): Html => {
  const brand = html`<img src="/stand-ins/marks/${mark}.svg" alt="">${name}`;
  return html`<header class="bar">${home ? html`<a class="brand" href="${home}">${brand}</a>` : html`<span class="brand">${brand}</span>`}</header>`;
};
