import type { Piece } from '@talvino/panorama-tiles';
import { LinearFilter, Texture, TextureSource, Vector2, type WebGLRenderer } from 'three';

/** A large picture that only ever stands whole on the GPU, put together there from pieces. */
export class PanoramaTexture extends Texture {
  /** Never drawn itself: it hands the pieces over. */
  private readonly piece = new Texture();
  private readonly corner = new Vector2();
  private rows = 0;

  constructor(private readonly renderer: WebGLRenderer) {
    super();
    this.minFilter = LinearFilter;
    this.magFilter = LinearFilter;
    this.generateMipmaps = false;
    this.unpackAlignment = 1;
  }

  /** Makes room for a picture; the former one is gone. */
  allocate(width: number, height: number): void {
    this.dispose();
    this.rows = height;
    this.source = new TextureSource({ width, height });
    this.source.dataReady = false;
    this.needsUpdate = true;
    this.renderer.initTexture(this);
  }

  write({ image, position: [x, y] }: Piece): void {
    this.piece.image = image;
    // Rows count from the bottom on the GPU.
    this.corner.set(x, this.rows - y - image.height);
    this.renderer.copyTextureToTexture(this.piece, this, null, this.corner);
    this.piece.image = null;
  }
}
