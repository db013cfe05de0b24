import { createRequire } from 'node:module';
import type PDFDocument from 'pdfkit';

const { resolve } = createRequire(import.meta.url);
const FACES = {
  text: ['barlow', 400],
  strong: ['barlow', 600],
  title: ['barlow-condensed', 600],
} as const;

/** Each face comes in two files, and these are the letters of each. */
const SUBSETS = {
  latin: /[ -~\xa0-\xff\u0131\u0152\u0153\u2013\u2014\u2018-\u201a\u201c-\u201e\u2022\u2026\u20ac\u2122]/,
  'latin-ext':
    /[\u0100-\u0113\u0116-\u012b\u012d-\u0130\u0133-\u0137\u0139-\u0148\u014a-\u017e\u0218-\u021b]/,
};
type Subset = keyof typeof SUBSETS;

export interface Style {
  face: keyof typeof FACES;
  size: number;
  color: string;
  /** Longer texts are written smaller. */
  width: number;
  align?: 'center' | 'right';
}

const findSubset = (letter: string) =>
  (Object.keys(SUBSETS) as Subset[]).find((subset) => SUBSETS[subset].test(letter));

/** Splits a text where its letters come from another file. What no file has loses its accents, or is a "?". */
function splitBySubset(text: string): { subset: Subset; text: string }[] {
  const runs: { subset: Subset; text: string }[] = [];
  for (const letter of text.normalize('NFC')) {
    const plain = findSubset(letter) ? letter : letter.normalize('NFD').charAt(0);
    const subset = findSubset(plain);
    const last = runs.at(-1);
    if (last && last.subset === (subset ?? 'latin')) last.text += subset ? plain : '?';
    else runs.push({ subset: subset ?? 'latin', text: subset ? plain : '?' });
  }
  return runs;
}

/** Writes single lines. */
export class Pen {
  constructor(private readonly pdf: PDFDocument) {
    for (const [face, [family, weight]] of Object.entries(FACES)) {
      for (const subset of Object.keys(SUBSETS)) {
        const file = `@fontsource/${family}/files/${family}-${subset}-${weight}-normal.woff`;
        pdf.registerFont(`${face} ${subset}`, resolve(file));
      }
    }
  }

  /** @param y - of the line that the letters stand on. */
  write(text: string, x: number, y: number, { face, size, color, width, align }: Style): void {
    const { pdf } = this;
    const measure = (run: { subset: Subset; text: string }) =>
      pdf.font(`${face} ${run.subset}`).widthOfString(run.text);
    const runs = splitBySubset(text);
    pdf.fillColor(color).fontSize(size);
    const wanted = runs.reduce((sum, run) => sum + measure(run), 0);
    const scale = Math.min(1, width / wanted);
    pdf.fontSize(size * scale);
    const room = width - wanted * scale;
    let at = x + (align === 'right' ? room : align === 'center' ? room / 2 : 0);
    for (const run of runs) {
      const advance = measure(run);
      pdf.text(run.text, at, y, { lineBreak: false, baseline: 'alphabetic' });
      at += advance;
    }
  }
}
