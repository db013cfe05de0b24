/*
 * Shows a print shop with two pages: one offers each product with the user's picture on it, the
 * other lists orders. The picture's address comes in with the query, is checked once and is then
 * handed to every product's form. The forms lead to the store page, which the server sends with an
 * empty list and a hidden hint, as it keeps no orders itself.
 */
import { Router } from '../http/Router';
import { type Html, html, webAddress } from '../pages/html';
import { page } from '../pages/page';
import { products } from './products';

/**
 * The full address, as it goes into links and forms, while the routes below are named without
 * `/merchandise`.
 */
const STORE = '/merchandise/store';
const FILES = '/stand-ins/products/';
const HINT = 'Take a picture of your car in the app, and press MERCH.';
const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

function shopPage(title: string, body: Html) {
  return page({
    title: `${title} – Rezezi`,
    mark: 'rezezi',
    look: 'shop',
    head: html`<script type="module" src="/stand-ins/merchandise.js"></script>`,
    body: html`<header class="bar">
        <a class="brand" href="${STORE}"><img src="/stand-ins/marks/rezezi.svg" alt="">Rezezi</a>
        <nav><a href="${STORE}">Your orders</a></nav>
      </header>
      <main>${body}</main>`,
    note: html`A stand-in for the print shop: orders stay in this browser, and nothing is printed or paid.`,
  });
}

/** Round things get the picture wound on by the page's script. */
function showPrint(id: string, picture?: string): Html | undefined {
  // `html` leaves undefined out, so the product is shown blank.
  if (!picture) return undefined;
  return id === 'mug'
    ? html`<canvas class="print" width="900" height="900" data-picture="${picture}"></canvas>`
    : html`<img class="print" src="${picture}" alt="">`;
}

function showProduct({ id, price, colors, sizes, size }: (typeof products)[number], picture?: string): Html {
  // The first color starts out chosen. For the others the expression is false, which `html` leaves
  // out of the tag.
  const color = (name: string, i: number) =>
    html`<label><input type="radio" name="color" value="${name}" ${i === 0 && 'checked'}><span class="swatch" data-tint="${name}"></span><span class="hidden">${capitalize(name)}</span></label>`;
  // The chosen size is the product's own `size`, which need not be the first: M for the shirt, the
  // second of four.
  const sizeChoice = (name: string) =>
    html`<label><input type="radio" name="size" value="${name}" ${name === size && 'checked'}><span>${name}</span></label>`;
  // A form without a method sends a GET, so the choices stand in the address:
  // `/merchandise/store?product=mug&color=red&size=11+oz` for an untouched mug. The button stays
  // disabled until there is a picture.
  return html`<form class="product" action="${STORE}">
    <input type="hidden" name="product" value="${id}">
    <div class="photo ${id}">
      <img src="${FILES}${id}.webp" alt="A ${id} with your picture on it">
      <span class="tint"></span>
      ${showPrint(id, picture)}
      ${id === 'mug' && html`<img class="gloss" src="${FILES}mug-gloss.webp" alt="">`}
    </div>
    <h2>${capitalize(id)} <span>$${price}</span></h2>
    <fieldset class="choice"><legend>${colors.legend}</legend>${colors.names.map(color)}</fieldset>
    <fieldset class="choice"><legend>Size</legend>${sizes.map(sizeChoice)}</fieldset>
    <button class="button" ${!picture && 'disabled'}>Order ${id}</button>
  </form>`;
}

/** The shop that prints the user's picture on things. */
export const merchandiseRoutes = new Router({
  'GET /api/create/{product}': ({ query }) => {
    // `webAddress` gives `#` for a missing address and for anything but http, https or a path with
    // a single slash. That is turned into undefined, so the page shows the hint instead of a
    // broken picture.
    const address = webAddress(query.get('t_image0_iid'));
    const picture = address === '#' ? undefined : address;
    return shopPage(
      'Your picture, printed',
      html`<h1>Your car.<br>On everything.</h1>
        ${!picture && html`<p class="empty">${HINT}</p>`}
        <div class="products">${products.map((product) => showProduct(product, picture))}</div>`,
    );
  },
  'GET /store': () =>
    shopPage(
      'Your orders',
      html`<h1>Your orders</h1>
        <p class="empty" hidden>Nothing yet. ${HINT}</p>
        <ol class="orders"></ol>`,
    ),
});
