/*
 * Tells what is behind a link to a shared car, once as a short preview for the networks' share
 * pages and once as a full page. Both read the car's id and an optional location from the link's
 * query, and both use findCar and findPlace, so they agree on what can be seen. A car that cannot
 * be had gives no preview, but a page that says so. The full page also reads the catalogue, to
 * turn the car's stored part ids into names.
 */
import type { AppServer } from '../app-server/AppServer';
import { SIZE_NAMES } from '../app-server/pictures';
import type { Assets } from '../assets';
import { type Catalogue, readCatalogue } from '../catalogue';
import { HttpError } from '../http/HttpError';
import { Router } from '../http/Router';
import { describe, findStandpoint, type Place } from '../maps/places';
import { type Html, html } from '../pages/html';
import type { LinkPreview } from '../pages/link';
import { bar, page } from '../pages/page';

/**
 * Keyed by the slug of a catalogue category; _id points to one of the catalogue's parts. The
 * colour is unknown because all this comes from parsed JSON that nothing has checked.
 */
type Parts = Record<string, { _id: string; customData?: { metalBaseColor?: unknown } }>;

/**
 * The colour ends up inside a style attribute, so nothing but a full six-digit value such as
 * #1a2B3c may pass. For "#fff" or a longer string, showPaint gives the name alone.
 */
const COLOR = /^#[\da-f]{6}$/i;
/** Parts that every car has, or that are left out, tell nothing about this one. */
const ORDINARY = /^(none|no-|standard$)/;
/** What one sees first. */
const FIRST = ['colors', 'wheels'];
/** One need not stand exactly there. */
const NEARBY = 50;

function showPaint({ customData }: Parts[string], name: string): Html {
  const color = customData?.metalBaseColor;
  return typeof color === 'string' && COLOR.test(color)
    ? html`<dd class="color" style="--paint: ${color}">${name}</dd>`
    : html`<dd>${name}</dd>`;
}

function listParts(parts: Parts, catalogue: Catalogue): Html[] {
  // Gives colors 0, wheels 1 and the rest 2. indexOf returns 0, 1 or -1, and with two entries in
  // FIRST that makes 3 % 3 = 0, 4 % 3 = 1 and 2 % 3 = 2. Without the shift, the -1 of the others
  // would sort them to the front.
  const rank = ({ slug }: { slug: string }) => (FIRST.indexOf(slug) + FIRST.length + 1) % (FIRST.length + 1);
  // Sorts a copy, as sort would reorder the catalogue itself. Categories of equal rank keep the
  // catalogue's order.
  return [...catalogue.categories]
    .sort((a, b) => rank(a) - rank(b))
    .flatMap(({ slug, name }) => {
      const chosen = parts[slug];
      const part = catalogue.parts.find(({ _id }) => _id === chosen?._id);
      // Leaves out categories the car has no part for, and ids the catalogue does not know. Slugs
      // that begin with "none" or "no-" are dropped as well, but "standard" only as the whole
      // slug: "standard-x" would be listed.
      if (!chosen || !part || ORDINARY.test(part.slug)) return [];
      const value = slug === 'colors' ? showPaint(chosen, part.name) : html`<dd>${part.name}</dd>`;
      return [html`<div><dt>${name}</dt>${value}</div>`];
    });
}

function findPlace(text: string): Place | undefined {
  // An empty text becomes one number, 0, and leaves the longitude at NaN, so a missing location is
  // no place rather than a point on the equator.
  const [latitude = Number.NaN, longitude = Number.NaN] = text.split(',').map(Number);
  // One test for both: the sum is finite only if neither number is NaN or infinite.
  if (!Number.isFinite(latitude + longitude)) return undefined;
  return findStandpoint([latitude, longitude], NEARBY);
}

function findCar({ cars }: AppServer, id: string) {
  try {
    return cars.getPublic(id);
  } catch (error) {
    // Only a refusal counts as "no such car". Other errors go on to the caller, so that a failure
    // inside is not shown as a missing car.
    if (error instanceof HttpError) return undefined;
    throw error;
  }
}

const nameCar = ({ name }: { name: string }) => name || 'A Talvino';
const pictureOf = ({ id }: { id: number }) => `/cloud/car/${id}_${SIZE_NAMES.large}.jpg`;

/** What a network shows of a link to a shared car. */
export function previewSharedCar(app: AppServer, address: string | null): LinkPreview | undefined {
  // The base lets an address without a host through, such as /share.html?id=5. The host is not
  // compared below; the path alone decides.
  if (!address || !URL.canParse(address, 'http://localhost')) return undefined;
  const { pathname, searchParams } = new URL(address, 'http://localhost');
  // Becomes false for another path and undefined for a car that is not found; the next line treats
  // both alike.
  const car = pathname === '/share.html' && findCar(app, searchParams.get('id') ?? '');
  if (!car) return undefined;
  const place = findPlace(searchParams.get('location') ?? '');
  return { title: place ? `${nameCar(car)} in ${place.name}` : nameCar(car), picture: pictureOf(car) };
}

/** The page that shared links lead to. The app takes the same query, and brings the whole scene back. */
export function sharedCarRoutes(app: AppServer, assets: Assets): Router {
  const showPage = (title: string, body: Html, head?: Html) =>
    page({
      title: `${title} – Talvino Customizer`,
      mark: 'talvino',
      look: 'talvino shared-car',
      head,
      body: html`${bar('Talvino', 'talvino')}<main>${body}</main>`,
      note: html`The page behind shared links.`,
    });

  return new Router({
    'GET /': async ({ query }) => {
      const car = findCar(app, query.get('id') ?? '');
      const place = findPlace(query.get('location') ?? '');
      if (!car) {
        return showPage(
          'No car',
          html`<div class="details"><div class="intro">
            <h1>No car here</h1>
            <p>It is gone, or its owner keeps it private.</p>
            <a class="button" href="/">Open the app</a>
          </div></div>`,
        );
      }
      const catalogue = await readCatalogue(assets);
      const owner = app.users.get(car.user_id);
      const name = nameCar(car);
      const edition = catalogue.vehicles.find(({ slug }) => slug === car.model)?.name;
      const picture = pictureOf(car);
      // The link into the app carries the whole query, not just the id, because the app reads the
      // location and the rest of the scene from it.
      return showPage(
        name,
        html`<img class="scene" src="${picture}" width="1200" height="600" alt="${name}">
          <div class="details">
            <div class="intro">
              <h1>${name}</h1>
              <p>Built by ${owner.first_name} ${owner.last_name}.${place && html`<br>Parked in ${describe(place)}.`}</p>
              <a class="button" href="/?${query.toString()}">Open in the app</a>
            </div>
            <dl class="parts">
              <div><dt>Edition</dt><dd>${edition}</dd></div>
              ${listParts(JSON.parse(car.parts), catalogue)}
            </dl>
          </div>`,
        html`<meta property="og:title" content="${name}">
          <meta property="og:image" content="${picture}">`,
      );
    },
  });
}
