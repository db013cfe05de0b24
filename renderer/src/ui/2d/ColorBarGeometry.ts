import { BufferAttribute, BufferGeometry, type Color } from 'three';

/** An upright strip of colours, from the first at the bottom to the last at the top. */
export class ColorBarGeometry extends BufferGeometry {
  constructor(private readonly colors: Color[]) {
    super();
    const rows = colors.length;
    const position = new Float32Array(rows * 6);
    const index: number[] = [];
    for (let i = 0; i < rows; i++) {
      const y = i / (rows - 1) - 0.5;
      position.set([-0.5, y, 0, 0.5, y, 0], i * 6);
      if (i) index.push(2 * i - 2, 2 * i - 1, 2 * i, 2 * i, 2 * i - 1, 2 * i + 1);
    }
    this.setAttribute('position', new BufferAttribute(position, 3));
    this.setAttribute('color', new BufferAttribute(new Float32Array(rows * 6), 3));
    this.setIndex(index);
    this.updateColors();
  }

  /** Call after the colours that the strip was made of have been changed. */
  updateColors(): void {
    const attribute = this.getAttribute('color') as BufferAttribute;
    this.colors.forEach(({ r, g, b }, i) => {
      attribute.setXYZ(2 * i, r, g, b);
      attribute.setXYZ(2 * i + 1, r, g, b);
    });
    attribute.needsUpdate = true;
  }
}
