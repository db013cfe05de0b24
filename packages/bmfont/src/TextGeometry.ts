/*
 * Builds a mesh from a text layout, one textured rectangle for each placed letter. The constructor
 * and each update first bring the layout up to date, then write positions and texture coordinates
 * into buffers that are kept between texts. The buffers are replaced only when a text has more
 * letters than any before, and the draw range hides what a shorter text leaves unused.
 */
import { BufferAttribute, BufferGeometry } from 'three';
import { TextLayout, type TextLayoutOptions } from './TextLayout';

export interface TextGeometryOptions extends TextLayoutOptions {
  /** The page's picture stands with its first row at the top of the texture. */
  flipY?: boolean;
}

/** Two triangles for each letter, in pixels of the font. */
export class TextGeometry extends BufferGeometry {
  readonly layout: TextLayout;
  /**
   * Letters that the buffers have room for; it never shrinks.
   */
  private capacity = 0;

  constructor(public opt: TextGeometryOptions) {
    super();
    this.layout = new TextLayout(opt);
    this.fill();
  }

  update(opt: TextGeometryOptions): void {
    this.opt = opt;
    this.layout.update(opt);
    this.fill();
  }

  private fill(): void {
    const { glyphs, baseline } = this.layout;
    const { scaleW, scaleH } = this.opt.font.common;
    const flipY = this.opt.flipY ?? true;
    // An empty first text does not exceed a capacity of 0, but the attributes must exist all the
    // same, hence the check of the index.
    if (glyphs.length > this.capacity || !this.index) this.grow(glyphs.length);
    const position = this.getAttribute('position') as BufferAttribute;
    const uv = this.getAttribute('uv') as BufferAttribute;
    glyphs.forEach(({ position: [penX, penY], data }, i) => {
      const left = penX + data.xoffset;
      // Pens stand on the baseline, while yoffset counts from the top of the line. With a baseline
      // of 15 and a yoffset of 5, a letter of the last line starts at -10.
      const top = penY - baseline + data.yoffset;
      const right = left + data.width;
      const bottom = top + data.height;
      const u = data.x / scaleW;
      const uEnd = (data.x + data.width) / scaleW;
      // On a page 256 high, a glyph at y 64 gets 0.75 when flipped and 0.25 otherwise.
      const v = flipY ? 1 - data.y / scaleH : data.y / scaleH;
      const vEnd = flipY ? 1 - (data.y + data.height) / scaleH : (data.y + data.height) / scaleH;
      const first = i * 4;
      position.setXYZ(first, left, top, 0);
      position.setXYZ(first + 1, left, bottom, 0);
      position.setXYZ(first + 2, right, bottom, 0);
      position.setXYZ(first + 3, right, top, 0);
      uv.setXY(first, u, v);
      uv.setXY(first + 1, u, vEnd);
      uv.setXY(first + 2, uEnd, vEnd);
      uv.setXY(first + 3, uEnd, v);
    });
    // Room that a longer text left behind must not stretch the bounds.
    const [x, y] = glyphs.length ? [position.getX(0), position.getY(0)] : [0, 0];
    // The spare corners gather on the first letter's corner, or at the origin when there is no
    // letter.
    for (let i = glyphs.length * 4; i < position.count; i++) position.setXYZ(i, x, y, 0);
    position.needsUpdate = true;
    uv.needsUpdate = true;
    this.setDrawRange(0, glyphs.length * 6);
  }

  /**
   * Each letter takes four corners, with 3 numbers for the position and 2 for the texture. The
   * index never changes between texts, so it is written only here.
   */
  private grow(count: number): void {
    // The engine frees only buffers that it still finds here.
    this.dispose();
    this.capacity = count;
    this.setAttribute('position', new BufferAttribute(new Float32Array(count * 12), 3));
    this.setAttribute('uv', new BufferAttribute(new Float32Array(count * 8), 2));
    const index: number[] = [];
    // The second letter, with i at 4, gives the triangles 4, 5, 6 and 4, 6, 7.
    for (let i = 0; i < count * 4; i += 4) index.push(i, i + 1, i + 2, i, i + 2, i + 3);
    this.setIndex(index);
  }
}
