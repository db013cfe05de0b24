import { createPixelCamera, usePlainOutput } from '@talvino/engine';
import { Color, type Object3D, Scene, WebGLRenderer } from 'three';
import { InteractiveRenderRegion } from '../region/InteractiveRenderRegion';

/** Half-lit pixels, such as those of soft edges, count as dark. */
const LIT = 150;

/** A small black screen on which a test looks at widgets; places are counted from its middle, y downwards. */
export class TestScreen {
  readonly region: InteractiveRenderRegion;
  private readonly renderer = new WebGLRenderer({ preserveDrawingBuffer: true });

  constructor(
    readonly width = 120,
    readonly height = 80,
  ) {
    usePlainOutput(this.renderer);
    this.renderer.setPixelRatio(1);
    this.region = new InteractiveRenderRegion(width, height);
  }

  /** Puts the object into the middle, if it has no other place. */
  draw(object: Object3D): this {
    const { width, height, renderer } = this;
    if (!object.position.x) object.position.set(width / 2, height / 2, object.position.z);
    const scene = new Scene();
    scene.background = new Color(0);
    renderer.setSize(width, height);
    renderer.render(scene.add(object), createPixelCamera(width, height));
    return this;
  }

  pixel(x: number, y: number): number[] {
    const gl = this.renderer.getContext();
    const bytes = new Uint8Array(4);
    const column = Math.floor(this.width / 2 + x);
    const row = Math.floor(this.height / 2 + y);
    gl.readPixels(column, this.height - 1 - row, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
    return [...bytes.slice(0, 3)];
  }

  isLit(x: number, y: number): boolean {
    return Math.max(...this.pixel(x, y)) > LIT;
  }

  /** Where light begins and ends, in turn, along a row. */
  edgesOfRow(y = 0): number[] {
    return this.edges(this.width, (x) => this.isLit(x, y));
  }

  edgesOfColumn(x = 0): number[] {
    return this.edges(this.height, (y) => this.isLit(x, y));
  }

  dispose(): void {
    this.renderer.dispose();
  }

  private edges(length: number, isLit: (at: number) => boolean): number[] {
    const found: number[] = [];
    for (let at = -length / 2; at <= length / 2; at++) {
      const isLitHere = at < length / 2 && isLit(at);
      if (isLitHere !== (found.length % 2 === 1)) found.push(at);
    }
    return found;
  }
}
