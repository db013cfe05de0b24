/** What is used of the package, which brings no types of its own. */
declare module 'pdfkit' {
  import type { Readable } from 'node:stream';

  interface Image {
    width: number;
    height: number;
  }
  // A Readable, since the finished PDF is read from the document itself. The drawing methods
  // return the document, so calls can be chained.
  export default class PDFDocument extends Readable {
    constructor(options: {
      size: [width: number, height: number];
      margin: number;
      lang: string;
      displayTitle: boolean;
      info: { Title: string; Author: string };
    });
    registerFont(name: string, file: string): this;
    font(name: string): this;
    fontSize(size: number): this;
    widthOfString(text: string): number;
    /**
     * With the alphabetic baseline, y is the line the letters stand on, not their top. The literal
     * types admit no other way of placing text.
     */
    text(text: string, x: number, y: number, options: { lineBreak: false; baseline: 'alphabetic' }): this;

    openImage(bytes: Buffer): Image;
    image(
      image: Image,
      x: number,
      y: number,
      options: { cover: [width: number, height: number]; align: 'center'; valign: 'center' },
    ): this;

    /**
     * Pairs with restore(), which ends any clip, shift or scale set in between.
     */
    save(): this;
    restore(): this;
    translate(x: number, y: number): this;
    scale(factor: number): this;
    rect(x: number, y: number, width: number, height: number): this;
    roundedRect(x: number, y: number, width: number, height: number, radius: number): this;
    path(path: string): this;
    moveTo(x: number, y: number): this;
    lineTo(x: number, y: number): this;
    lineWidth(width: number): this;
    /**
     * Uses up the path built just before, as fill() and stroke() do.
     */
    clip(): this;
    fillColor(color: string): this;
    fill(color: string): this;
    stroke(color: string): this;
    fillAndStroke(fill: string, stroke: string): this;
    /**
     * Comes after the last drawing call; readers of the stream wait for it.
     */
    end(): void;
  }
}
