// Winds the picture around mugs, and keeps orders in this browser.

/** Of the photo, in centimetres: see the drawing of the mug. */
const SCOPE = 17;
/**
 * The mug's axis lies x left of the photo's middle, at 17 / 2 - 1.15 = 7.35 cm from the left edge.
 * The height y is level with the middle of the photo before the sag is taken off.
 */
const MIDDLE = { x: 1.15, y: 4.35 };
const RADIUS = 4.1;
/**
 * Twelve degrees in radians, by which the lens looks down on the mug.
 */
const TILT = (12 * Math.PI) / 180;
const PRINT = { bottom: 1.2, height: 7.1 };

/** Draws a picture column by column onto the round side, as the photo's lens sees it. */
function wind(canvas, picture) {
  const { width } = canvas;
  const context = canvas.getContext('2d');
  const scale = width / SCOPE;
  // The angle that the picture covers, in radians: its printed width divided by the radius. A
  // square one takes 7.1 / 4.1, about 1.73 or 99 degrees.
  const span = (PRINT.height * picture.naturalWidth) / picture.naturalHeight / RADIUS;
  for (let column = 0; column < width; column++) {
    // The angle on the mug behind a canvas position, 0 at the axis. Positions beyond the mug's
    // edge are clamped, as `asin` would give NaN for them.
    const angleAt = (place) =>
      Math.asin(Math.max(-1, Math.min(1, (place / scale - SCOPE / 2 + MIDDLE.x) / RADIUS)));
    // As a fraction of the picture's width, with 0.5 at the axis.
    const from = angleAt(column) / span + 0.5;
    const to = angleAt(column + 1) / span + 0.5;
    // Clamping makes both ends equal beside the mug, and there is nothing to draw there or past
    // the picture's edges.
    if (to <= from || from < 0 || to > 1) continue;
    // Seen from above, the nearest part of a ring appears lowest: 4.1 × sin 12° is about 0.85 cm
    // at the axis, less towards the sides. This bends the print.
    const sag = RADIUS * Math.cos(angleAt(column + 0.5)) * Math.sin(TILT);
    const top = (PRINT.bottom + PRINT.height - MIDDLE.y) * Math.cos(TILT) - sag;
    context.drawImage(
      picture,
      from * picture.naturalWidth,
      0,
      (to - from) * picture.naturalWidth,
      picture.naturalHeight,
      column,
      width / 2 - top * scale,
      1,
      PRINT.height * Math.cos(TILT) * scale,
    );
  }
}

async function showOnMug(canvas) {
  const picture = new Image();
  picture.src = canvas.dataset.picture;
  // The picture's natural size is needed for winding and is known only after this.
  await picture.decode();
  wind(canvas, picture);
}

const readOrders = () => JSON.parse(localStorage.getItem('orders') ?? '[]');

function keepOrder(form) {
  const picture = form.querySelector('.print');
  // A mug's canvas has its address in `data-picture`, other products in the image's `src`.
  const order = {
    ...Object.fromEntries(new FormData(form)),
    picture: picture.dataset.picture ?? picture.getAttribute('src'),
    time: Date.now(),
  };
  // Puts the new order in front, so the list shows the newest first.
  localStorage.setItem('orders', JSON.stringify([order, ...readOrders()]));
}

function createElement(name, values = {}, ...children) {
  // Sets properties, not attributes: hence `className` and `textContent`. Data values have to be
  // set afterwards through `dataset`.
  const element = Object.assign(document.createElement(name), values);
  element.append(...children);
  return element;
}

function showOrder({ product, color, size, picture, time }) {
  const print =
    product === 'mug'
      ? createElement('canvas', { className: 'print', width: 300, height: 300 })
      : createElement('img', { className: 'print', src: picture, alt: '' });
  const photo = createElement(
    'div',
    { className: `photo ${product}` },
    createElement('img', { src: `/stand-ins/products/${product}.webp`, alt: '' }),
    createElement('span', { className: 'tint' }),
    print,
  );
  photo.dataset.tint = color;
  if (product === 'mug') {
    print.dataset.picture = picture;
    photo.append(
      createElement('img', { className: 'gloss', src: '/stand-ins/products/mug-gloss.webp', alt: '' }),
    );
  }
  const name = product[0].toUpperCase() + product.slice(1);
  const when = new Date(time).toLocaleString('en-US', { dateStyle: 'medium', timeStyle: 'short' });
  const text = createElement(
    'div',
    {},
    createElement('h2', { textContent: name }),
    createElement('p', { textContent: `${size}, ${color}` }),
    createElement('p', { className: 'soft', textContent: `Ordered ${when}` }),
  );
  return createElement('li', {}, photo, text);
}

// The submission itself is not stopped. The order is stored before the browser moves on.
for (const form of document.querySelectorAll('.product'))
  form.addEventListener('submit', () => keepOrder(form));

const list = document.querySelector('.orders');
if (list) {
  const orders = readOrders();
  document.querySelector('.empty').hidden = orders.length > 0;
  list.append(...orders.map(showOrder));
}

// Has to come after the list is filled, so that the canvases of ordered mugs are found, too.
for (const canvas of document.querySelectorAll('canvas.print')) showOnMug(canvas);
