/**
 * Builds a one-page PDF by hand, in points measured from the bottom left corner. The drawing
 * commands come first, then the numbered objects, then the table of their byte offsets, which can
 * only be written once everything before it has its final length. Text is counted and written as
 * Latin-1, so that one character is one byte.
 */
const PAGE = { width: 595, height: 842, margin: 50 };
const LINE_HEIGHT = 16;
/**
 * Baseline of the first line. Each further one is 16 lower, so the 24th stands at 62, the last
 * above the margin of 50.
 */
const FIRST_LINE = 430;

/** Width and height of a JPEG, from its frame header. */
function jpegSize(bytes: Uint8Array): { width: number; height: number } | undefined {
  // The bytes may be a slice of a larger buffer, so the view needs their offset.
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  // Starts behind the two opening bytes. A segment's length counts itself but not its marker: a
  // length of 16 moves on by 18.
  for (let at = 2; at + 9 < bytes.length; at += 2 + view.getUint16(at + 2)) {
    const marker = bytes[at + 1]!;
    // These three codes lie within the range but do not begin a frame.
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrame) return { height: view.getUint16(at + 5), width: view.getUint16(at + 7) };
  }
  return undefined;
}

/** The page's built-in font knows Latin letters only. */
const pdfText = (text: string) => text.replace(/[^\x20-\xff]/g, '?').replace(/[\\()]/g, '\\$&');

/** One page with a title, a picture and lines of text. */
export function writePdf(title: string, lines: string[], jpeg?: Uint8Array): Buffer {
  const size = jpeg && jpegSize(jpeg);
  const width = PAGE.width - 2 * PAGE.margin;
  // Fills the width of 495: a picture of 1200 by 600 becomes 247.5 high and ends at 494.5, above
  // the text.
  const height = size ? (width * size.height) / size.width : 0;
  const content = [
    `BT /F 24 Tf ${PAGE.margin} ${PAGE.height - 70} Td (${pdfText(title)}) Tj ET`,
    size ? `q ${width} 0 0 ${height} ${PAGE.margin} ${PAGE.height - 100 - height} cm /I Do Q` : '',
    `BT /F 11 Tf ${LINE_HEIGHT} TL ${PAGE.margin} ${FIRST_LINE} Td`,
    ...lines.map((line) => `(${pdfText(line)}) Tj T*`),
    'ET',
  ].join('\n');

  // The order is the numbering: the first entry is object 1, and references such as "4 0 R" count
  // on it. The picture comes last, as object 6, so leaving it out moves no other.
  const objects: (string | Uint8Array)[][] = [
    ['<< /Type /Catalog /Pages 2 0 R >>'],
    ['<< /Type /Pages /Kids [3 0 R] /Count 1 >>'],
    [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${PAGE.width} ${PAGE.height}] /Contents 4 0 R`,
      `/Resources << /Font << /F 5 0 R >> ${size ? '/XObject << /I 6 0 R >>' : ''} >> >>`,
    ],
    [`<< /Length ${Buffer.byteLength(content, 'latin1')} >>\nstream\n${content}\nendstream`],
    ['<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>'],
  ];
  if (size && jpeg) {
    objects.push([
      `<< /Type /XObject /Subtype /Image /Width ${size.width} /Height ${size.height} /ColorSpace /DeviceRGB
/BitsPerComponent 8 /Filter /DCTDecode /Length ${jpeg.length} >>\nstream\n`,
      jpeg,
      '\nendstream',
    ]);
  }

  const chunks: Buffer[] = [Buffer.from('%PDF-1.4\n')];
  const offsets: number[] = [];
  const position = () => chunks.reduce((sum, chunk) => sum + chunk.length, 0);
  objects.forEach((object, i) => {
    offsets.push(position());
    const pieces = [`${i + 1} 0 obj\n`, ...object, '\nendobj\n'];
    chunks.push(
      ...pieces.map((piece) =>
        typeof piece === 'string' ? Buffer.from(piece, 'latin1') : Buffer.from(piece),
      ),
    );
  });
  // Each entry must be exactly 20 bytes long, including the space before the line break.
  const table = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('');
  const start = position();
  const count = objects.length + 1;
  chunks.push(
    Buffer.from(
      `xref\n0 ${count}\n0000000000 65535 f \n${table}trailer << /Size ${count} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`,
    ),
  );
  return Buffer.concat(chunks);
}
