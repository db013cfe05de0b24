import { Router } from '../http/Router';

const ESCAPES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};
const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (character) => ESCAPES[character]!);

/** Only pictures of the web, or of this server, go onto a product. */
const isPictureAddress = (address: string) => /^(https?:\/\/|\/)/.test(address);

/** The shop's page for a new product, with the user's picture on it. */
export const merchandiseRoutes = new Router({
  'GET /api/create/{product}': ({ query }) => {
    const address = query.get('t_image0_iid') ?? '';
    const picture = isPictureAddress(address)
      ? `<img src="${escapeHtml(address)}" alt="Your car">`
      : '<p>There is no picture yet.</p>';
    const page = `<!doctype html><html lang="en"><meta charset="utf-8"><title>Your product</title>
      <style>body { font: 18px system-ui; text-align: center } img { max-width: 80vw; max-height: 70vh }</style>
      <h1>Your car, printed</h1>${picture}</html>`;
    return { file: { type: 'text/html; charset=utf-8', bytes: Buffer.from(page) } };
  },
});
