/*
 * Draws a car as a single A4 page and returns the finished PDF as a Buffer. drawCarSheet opens the
 * document and passes it, with one Pen, through the helpers from the top of the page down:
 * picture, title, samples, list, foot. They share the document and the layout constants below,
 * which are absolute positions, so nothing moves up when a part or the picture is absent. Shapes
 * are drawn straight on the document, while text goes through the Pen.
 */
import { readFileSync } from 'node:fs';
import { buffer } from 'node:stream/consumers';
import type PDFDocument from 'pdfkit';
import type { Fields } from '../http/body';
import { findPageFile } from '../pages/files';
import { Pen } from './Pen';

export interface SheetPart {
  category: string;
  name: string;
  /** Parameters of a paint, of the wheels' finish or of the plate. */
  data: Fields;
}
export interface CarSheet {
  name: string;
  /** "Talvino" and the edition. */
  model: string;
  /** By the category's short name. */
  parts: Record<string, SheetPart>;
  /** A JPEG. */
  picture?: Uint8Array;
}

/**
 * In points, 72 to the inch, with y counted from the top. INNER comes to 595 - 84 = 511, THIRD to
 * (511 - 56) / 3, about 151.7, and HALF to (511 - 28) / 2 = 241.5.
 */
const A4 = { width: 595, height: 842 };
const MARGIN = 42;
const INNER = A4.width - 2 * MARGIN;
const GAP = 28;
const THIRD = (INNER - 2 * GAP) / 3;
const HALF = (INNER - GAP) / 2;

const PICTURE_HEIGHT = 298;
const SAMPLES_TOP = 414;
const SAMPLE_HEIGHT = 42;
const PLATE_WIDTH = 83;
const LIST_TOP = 530;
const ROW = 21;
const FOOT = 805;

const INK = '#1b1d1f';
const SOFT = '#5b6165';
const LINE = '#d9dcde';
const RED = '#d84315';
const NO_PICTURE = '#2a2c2e';
const NO_COLOR = '#c8cacc';

/**
 * Takes unknown because part data is unchecked. Six hex digits after "#" pass; a colour's name or
 * a short form such as #fff becomes NO_COLOR.
 */
const readColor = (color: unknown): string =>
  typeof color === 'string' && /^#[\da-f]{6}$/i.test(color) ? color : NO_COLOR;
/**
 * Padding brings back the leading zeros a number loses: 255 gives "ff", then "#0000ff". NaN,
 * fractions, negatives and numbers above 0xffffff give text that readColor refuses.
 */
const readColorNumber = (color: unknown): string =>
  readColor(`#${Number(color).toString(16).padStart(6, '0')}`);

/** A paint has two layers; one sees mostly the stronger one. */
const findPaintColor = ({ diffuse, metalBaseColor, cubemapDiffuseMetalBaseMix }: Fields) =>
  readColor(Number(cubemapDiffuseMetalBaseMix) > 0.5 ? metalBaseColor : diffuse);

/** Categories that no menu offers have no name for people, only a technical one. */
const isChosen = ({ category, name }: SheetPart) => /^\p{Lu}/u.test(category) && !/^(None|No )/.test(name);

function drawPicture(pdf: PDFDocument, picture?: Uint8Array): void {
  pdf.rect(0, 0, A4.width, PICTURE_HEIGHT).fill(NO_PICTURE);
  if (picture) {
    // The picture is scaled to cover the box, so one of other proportions would spill over without
    // the clip. The clip lasts until restore().
    pdf.save().rect(0, 0, A4.width, PICTURE_HEIGHT).clip();
    // Bytes that cannot be read as an image throw here. The dark ground is drawn already, and
    // restore() below still runs, so the rest of the page is not clipped.
    try {
      const cover: [number, number] = [A4.width, PICTURE_HEIGHT];
      pdf.image(pdf.openImage(Buffer.from(picture)), 0, 0, { cover, align: 'center', valign: 'center' });
    } catch (error) {
      console.warn('The sheet goes without its picture.', error);
    }
    pdf.restore();
  }
  // Has to come after restore(): the strip starts where the clip ends and would not show inside
  // it.
  pdf.rect(0, PICTURE_HEIGHT, A4.width, 4).fill(RED);
}

/** What one sees first of a car: its colour, its wheels and its plate. */
function drawSamples(
  pdf: PDFDocument,
  pen: Pen,
  { colors, wheels, 'license-plates': plate }: CarSheet['parts'],
) {
  const label = (x: number, { category, name }: SheetPart) => {
    pen.write(category, x, SAMPLES_TOP + 61, { face: 'text', size: 9, color: SOFT, width: THIRD });
    pen.write(name, x, SAMPLES_TOP + 74.5, { face: 'strong', size: 10.5, color: INK, width: THIRD });
  };
  // The columns start at 42, about 221.7 and about 401.3. Each sample keeps its own column, so a
  // missing one leaves a gap.
  const [first, second, third] = [0, 1, 2].map((i) => MARGIN + i * (THIRD + GAP)) as [number, number, number];
  if (colors) {
    pdf.roundedRect(first, SAMPLES_TOP, THIRD, SAMPLE_HEIGHT, 2).fill(findPaintColor(colors.data));
    label(first, colors);
  }
  if (wheels) {
    const color = readColor(wheels.data.topCoatFilterColor);
    pdf.roundedRect(second, SAMPLES_TOP, THIRD, SAMPLE_HEIGHT, 2).fill(color);
    label(second, wheels);
  }
  if (plate) {
    // The defaults, black letters on white, apply to undefined only; a null colour becomes 0 in
    // readColorNumber, which is black.
    const { text = '', plateColor = 0xffffff, textColor = 0 } = plate.data;
    // An outline lies half on each side of its path. Half a point inwards and one point smaller
    // keeps it within 83 by 42.
    pdf
      .roundedRect(third + 0.5, SAMPLES_TOP + 0.5, PLATE_WIDTH - 1, SAMPLE_HEIGHT - 1, 4)
      .lineWidth(1)
      .fillAndStroke(readColorNumber(plateColor), SOFT);
    pen.write(String(text), third + 5, SAMPLES_TOP + 30, {
      face: 'title',
      size: 21,
      color: readColorNumber(textColor),
      width: PLATE_WIDTH - 10,
      align: 'center',
    });
    label(third, plate);
  }
}

function drawList(pdf: PDFDocument, pen: Pen, parts: SheetPart[]): void {
  // Rounded up, so the left column takes the odd part: seven parts make four and three.
  const perColumn = Math.ceil(parts.length / 2);
  parts.forEach(({ category, name }, i) => {
    // Fills the left column before the right. With four to a column, i = 5 lands in column 1, row
    // 1: x = 42 + 269.5 = 311.5 and y = 530 + 21 = 551.
    const x = MARGIN + Math.floor(i / perColumn) * (HALF + GAP);
    const y = LIST_TOP + (i % perColumn) * ROW;
    pen.write(category, x, y + 9.5, { face: 'text', size: 9.5, color: SOFT, width: HALF * 0.4 });
    pen.write(name, x + HALF * 0.45, y + 9.5, {
      face: 'strong',
      size: 9.5,
      color: INK,
      width: HALF * 0.55,
      align: 'right',
    });
    pdf
      .moveTo(x, y + 15.5)
      .lineTo(x + HALF, y + 15.5)
      .lineWidth(0.5)
      .stroke(LINE);
  });
}

function drawFoot(pdf: PDFDocument, pen: Pen): void {
  // The space before "d" keeps attributes that merely end in d, such as id, from matching. The
  // first path found is the one drawn.
  const [, emblem = ''] = / d="([^"]+)"/.exec(readFileSync(findPageFile('marks/talvino.svg')!, 'utf8')) ?? [];
  // Moving and scaling would apply to everything drawn later, so both are undone before the foot's
  // text, which is placed in page coordinates.
  pdf
    .save()
    .translate(MARGIN - 2, FOOT - 15)
    .scale(0.9)
    .path(emblem)
    .fill(RED)
    .restore();
  const style = { size: 10, width: INNER / 2 };
  pen.write('Talvino Customizer', MARGIN + 28, FOOT, { ...style, face: 'strong', color: INK });
  const today = new Date().toLocaleDateString('en-US', { dateStyle: 'long' });
  pen.write(today, MARGIN + INNER / 2, FOOT, { ...style, face: 'text', color: SOFT, align: 'right' });
}

/** One printed page: the car's picture, colours, plate and parts. */
export async function drawCarSheet({ name, model, parts, picture }: CarSheet): Promise<Buffer> {
  // Only now: it would hold up the server's start.
  const { default: PDFDocument } = await import('pdfkit');
  const pdf = new PDFDocument({
    size: [A4.width, A4.height],
    margin: 0,
    lang: 'en-US',
    displayTitle: true,
    info: { Title: name, Author: 'Talvino Customizer' },
  });
  const pen = new Pen(pdf);
  drawPicture(pdf, picture);
  pen.write(name.toUpperCase(), MARGIN, 364, { face: 'title', size: 44, color: INK, width: INNER });
  // Raises the first letter of each word: "deluxe edition" becomes "Deluxe Edition".
  const edition = model.replace(/\b\p{Ll}/gu, (letter) => letter.toUpperCase());
  pen.write(`Vosk ${edition}`, MARGIN, 387, { face: 'text', size: 13, color: SOFT, width: INNER });
  drawSamples(pdf, pen, parts);
  // These three are shown as samples already, so the list gets the others, in the order of the
  // record.
  const { colors, wheels, 'license-plates': plate, ...others } = parts;
  drawList(pdf, pen, Object.values(others).filter(isChosen));
  drawFoot(pdf, pen);
  // The document is a stream. Without end() it would not finish, and buffer() would wait for ever.
  pdf.end();
  return buffer(pdf);
}
