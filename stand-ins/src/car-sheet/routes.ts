/*
 * Answers requests for a car's sheet, always by way of drawCarSheet. The GET route draws a kept
 * car from its record and the catalogue and sends the PDF itself. The two POST routes ask for a
 * token, take the car from the request's fields and go through saveSheet, which keeps the PDF
 * among the pictures and returns its path. readParts and describeParts bring both sources to the
 * same record of parts by slug, so the drawing need not tell them apart.
 */
import { readFile } from 'node:fs/promises';
import { type AppServer, newFileName } from '../app-server/AppServer';
import { sendLetter } from '../app-server/letters';
import { SIZE_NAMES } from '../app-server/pictures';
import type { Assets } from '../assets';
import { type Catalogue, readCatalogue } from '../catalogue';
import {
  type Fields,
  isEmailAddress,
  isRecord,
  parseFields,
  readFields,
  requiredText,
  textField,
} from '../http/body';
import { pathInside } from '../http/files';
import { HttpError } from '../http/HttpError';
import { Router } from '../http/Router';
import { drawCarSheet, type SheetPart } from './drawCarSheet';

/**
 * The whole match keeps the "/cloud/" prefix, as the letter's picture address needs it; the group
 * is the path by which readPicture looks. "/cloud/car/a.jpg" gives "car/a.jpg".
 */
const CLOUD_PATH = /\/cloud\/(.+)$/;

/** Parameters come as a record or as its text; a broken one only costs its colour. */
function readData(data: unknown): Fields {
  if (isRecord(data)) return data;
  try {
    // null and undefined are parsed as empty text, not as the words "null" and "undefined".
    return parseFields(String(data ?? ''));
  } catch {
    return {};
  }
}

function readParts({ parts }: Fields): Record<string, SheetPart> {
  const read: Record<string, SheetPart> = {};
  for (const [slug, part] of Object.entries(isRecord(parts) ? parts : {})) {
    // An entry of another shape is skipped, so it costs its own row or sample and not the sheet.
    if (!isRecord(part) || typeof part.category !== 'string' || typeof part.name !== 'string') continue;
    read[slug] = { category: part.category, name: part.name, data: readData(part.customData) };
  }
  return read;
}

/** The same parts as the app would send of a car that is kept. */
function describeParts(text: string, { categories, parts }: Catalogue): Record<string, SheetPart> {
  const saved: Record<string, { _id?: string; customData?: unknown }> = JSON.parse(text);
  // Goes by the catalogue's categories, so the list has their order, and saved slugs the catalogue
  // does not know drop out. A category without a choice gives an empty array, which flatMap
  // removes.
  return Object.fromEntries(
    categories.flatMap(({ slug, name: category }) => {
      const chosen = saved[slug];
      // A choice without an id, or with one that no part of the catalogue has, gets this name.
      const name = parts.find(({ _id }) => _id === chosen?._id)?.name ?? 'Custom Color';
      return chosen ? [[slug, { category, name, data: readData(chosen.customData) }]] : [];
    }),
  );
}

/** A car on one page, to print and to show to a dealer. */
export function carSheetRoutes({ cars, sessions, pictures }: AppServer, assets: Assets): Router {
  // Kept pictures come before asset files. undefined means there is none, and the sheet then shows
  // its dark ground instead.
  const readPicture = async (path: string): Promise<Uint8Array | undefined> => {
    const kept = pictures.find(path);
    if (kept) return kept.bytes;
    const file = pathInside('assets', pictures.findAsset(path) ?? '');
    if (!file) return undefined;
    await assets.whenReady(file);
    return readFile(`${assets.folder}/${file}`).catch(() => undefined);
  };

  /** Answers with the sheet's place among the pictures. */
  const saveSheet = async (fields: Fields): Promise<string> => {
    const bytes = await drawCarSheet({
      name: textField(fields, 'name') || 'My car',
      model: textField(fields, 'model'),
      parts: readParts(fields),
      picture: await readPicture(CLOUD_PATH.exec(textField(fields, 'image', 1000))?.[1] ?? ''),
    });
    // One path does three jobs: the key the PDF is kept under, the pdf_url of the answer and,
    // after "/cloud/", the address of the letter's button.
    const path = `pdf/${newFileName('pdf')}`;
    pictures.save(path, { type: 'application/pdf', bytes });
    return path;
  };

  return new Router({
    'GET /{id}': async ({ params }) => {
      const { id, name, model, parts } = cars.getPublic(params[0]!);
      const bytes = await drawCarSheet({
        name: name || 'My car',
        model: `Talvino ${model}`,
        parts: describeParts(parts, await readCatalogue(assets)),
        picture: await readPicture(`car/${id}_${SIZE_NAMES.large}.jpg`),
      });
      return { file: { type: 'application/pdf', bytes } };
    },
    'POST /': async ({ incoming }) => {
      // Stands before the reading, so a refused request costs neither parsing nor drawing.
      sessions.requireToken(incoming);
      return { status: 'success', pdf_url: await saveSheet(await readFields(incoming)) };
    },
    'POST /email/': async ({ incoming }) => {
      sessions.requireToken(incoming);
      const fields = await readFields(incoming);
      const address = requiredText(fields, 'user_email');
      if (!isEmailAddress(address)) throw new HttpError(400, `${address} is no email address.`);
      const name = textField(fields, 'name') || 'Your Talvino';
      const picture = CLOUD_PATH.exec(textField(fields, 'image', 1000))?.[0];
      // saveSheet is awaited while the arguments are built, so the PDF is kept before the letter
      // goes out; if drawing fails, no letter is sent.
      sendLetter({
        to: address,
        subject: 'Your Talvino',
        title: `${name}, on one page`,
        text: 'Colors, wheels and parts of your Talvino, ready to print and to show to your dealer.',
        picture: picture ? { address: picture, description: name } : undefined,
        button: { text: 'Open the PDF', address: `/cloud/${await saveSheet(fields)}` },
        note: 'You get this letter because you asked for it in the app.',
      });
      return { status: 'success' };
    },
  });
}
