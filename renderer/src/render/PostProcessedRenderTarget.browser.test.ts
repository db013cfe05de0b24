import { usePlainOutput } from '@talvino/engine';
import {
  DataTexture,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  WebGLRenderer,
} from 'three';
import { test } from 'vitest';
import { PostProcessedRenderTarget } from './PostProcessedRenderTarget';

const SIZE = 64;
const renderer = new WebGLRenderer();
usePlainOutput(renderer);
renderer.setPixelRatio(1);
renderer.setSize(SIZE, SIZE);
const camera = new OrthographicCamera(-0.5, 0.5, 0.5, -0.5, -1, 1);

function picture(paint: (x: number, y: number) => number[]): Scene {
  const bytes = new Uint8Array(SIZE * SIZE * 4);
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) bytes.set([...paint(x, y), 255], (y * SIZE + x) * 4);
  const map = new DataTexture(bytes, SIZE, SIZE);
  map.minFilter = map.magFilter = NearestFilter;
  map.needsUpdate = true;
  return new Scene().add(new Mesh(new PlaneGeometry(), new MeshBasicMaterial({ map })));
}
function read(): Uint8Array {
  const gl = renderer.getContext();
  const bytes = new Uint8Array(SIZE * SIZE * 4);
  gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
  return bytes;
}

test('x', () => {
  for (const slope of [0.25, -0.25, 1, -1, 0.1, 4, -4, 0.6]) {
    const inside = (x: number, y: number) => y - 32 < (x - 32) * slope;
    const scene = picture((x, y) => new Array(3).fill(inside(x + 0.5, y + 0.5) ? 255 : 0));
    const errs: number[] = [];
    for (const antialias of [false, true]) {
      const t = new PostProcessedRenderTarget({ scene, camera, renderer, width: SIZE, height: SIZE, antialias });
      t.setToneMaps(new DataTexture(), new DataTexture());
      t.render();
      const b = read();
      let err = 0;
      for (let y = 8; y < 56; y++)
        for (let x = 8; x < 56; x++) {
          let c = 0;
          for (let i = 0; i < 64; i++) if (inside(x + ((i % 8) + 0.5) / 8, y + ((i >> 3) + 0.5) / 8)) c++;
          err += Math.abs(b[(y * SIZE + x) * 4]! / 255 - c / 64);
        }
      errs.push(err);
    }
    console.log(slope, errs.map((e) => e.toFixed(1)).join(' '));
  }
});
