/*
 * Draws small scenes with a real WebGL renderer and compares the bytes that come back with numbers
 * worked out by hand. Most tests build flat meshes with `quad` and hand them to `pixel`, which
 * renders them through `renderTo` and reads one texel. The renderer, the target and the camera are
 * shared, so a test that binds another target has to unbind it. Camera and target have the same
 * size: one unit is one texel, counted from the upper left corner.
 */
import {
  type Camera,
  Color,
  type CubeTexture,
  DataTexture,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  type Object3D,
  PlaneGeometry,
  Scene,
  ShaderMaterial,
  Texture,
  Vector3,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { afterAll, beforeAll, expect, test } from 'vitest';
import {
  BOTH_SIDES,
  closedCurve,
  copyUniforms,
  createPixelCamera,
  InterfaceMesh,
  loadCubeTexture,
  makeMaterial,
  pick,
  renderTo,
  setRenderDepth,
  uploadInStrips,
  useMultiplyBlending,
  usePlainOutput,
} from './index';

const SIZE = 8;
let renderer: WebGLRenderer;
let target: WebGLRenderTarget;
const camera = createPixelCamera(SIZE, SIZE);

beforeAll(() => {
  renderer = new WebGLRenderer();
  usePlainOutput(renderer);
  target = new WebGLRenderTarget(SIZE, SIZE);
});
afterAll(() => renderer.dispose());

/** Draws objects and reads the pixel in column x and row y from the top. */
function pixel(objects: Object3D[], x: number, y: number, from: Camera = camera): number[] {
  // A mesh that was drawn before simply moves over from its earlier scene. The background also
  // does the emptying: `renderTo` clears nothing here, but three.js clears for a background that
  // is a colour.
  const scene = new Scene();
  scene.background = new Color(1, 1, 1);
  scene.add(...objects);
  renderTo(renderer, scene, from, target);
  const bytes = new Uint8Array(4);
  // WebGL counts rows from the bottom, so row 0 from the top is row 7 of the target.
  renderer.readRenderTargetPixels(target, x, SIZE - 1 - y, 1, 1, bytes);
  return [...bytes];
}

function quad(x: number, y: number, width: number, height: number, options: object): InterfaceMesh {
  const mesh = new InterfaceMesh(
    new PlaneGeometry(),
    makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, ...options }),
  );
  // The plane is one unit wide around its own middle: a quad at 0 with width 4 gets its centre at
  // 2 and covers 0 to 4.
  mesh.position.set(x + width / 2, y + height / 2, 0);
  mesh.scale.set(width, height, 1);
  return mesh;
}

test('a colour reaches the screen as the number that was given, in the upper left corner', () => {
  const gray = quad(0, 0, 4, 4, { color: 0x7f7f7f });
  expect(pixel([gray], 1, 1)).toEqual([127, 127, 127, 255]);
  expect(pixel([gray], 6, 6)).toEqual([255, 255, 255, 255]);
  expect(String(new Color(1, 0.5, 0))).toBe('[r:1.000, g:0.500, b:0.000]');
});

test('a widget may keep a pivot of its own', () => {
  const mesh = quad(0, 0, 4, 4, { color: 0 });
  // If it went into the matrix, the scale of 4 would shift the quad by 9 - 4 * 9 = -27 units, out
  // of the picture, and the pixel would be white.
  mesh.pivot = new Vector3(0.5, 9, 0);
  expect(pixel([mesh], 1, 1)).toEqual([0, 0, 0, 255]);
});

test('multiplying darkens, and the deeper of two things is drawn first', () => {
  const shadow = quad(0, 0, 8, 8, { color: 0x808080 });
  useMultiplyBlending(shadow.material);
  const paint = quad(0, 0, 8, 8, { color: 0xff0000, transparent: true });
  // Depth 10 becomes render order -10 and depth 0 becomes 1, so the paint comes first although it
  // is listed second. The other way round, it would cover the shadow with pure red.
  setRenderDepth(paint, 10);
  setRenderDepth(shadow, 0);
  expect(pixel([shadow, paint], 4, 4)).toEqual([128, 0, 0, 255]);
  // Half the shadow's gray plus half of what is there: 0.251 + 0.5 = 0.751 of 255, about 192. A
  // precision of -0.5 allows a difference of about 1.6.
  shadow.material.opacity = 0.5;
  expect(pixel([shadow, paint], 4, 4)[0]).toBeCloseTo(192, -0.5);
});

test('a material holds the very colour that it was given', () => {
  const color = new Color(0, 0, 0);
  const mesh = quad(0, 0, 8, 8, { color, unknownOption: 1 });
  // Changed only after the material was made: a copied colour would still be black.
  color.setRGB(0, 1, 0);
  expect(pixel([mesh], 4, 4)).toEqual([0, 255, 0, 255]);
});

test('picking finds invisible things at any depth, nearest first, and none of their children', () => {
  const near = quad(0, 0, 4, 4, {});
  const far = quad(0, 0, 8, 8, {});
  near.position.z = 150;
  near.visible = false;
  // Scaled by its parent, this plane covers both points. If children were looked at, it would add
  // one more 'far' to each list.
  near.add(new Mesh(new PlaneGeometry(100, 100)));
  // `pick` brings only the camera up to date, and these meshes have never been drawn.
  for (const mesh of [near, far]) mesh.updateMatrixWorld(true);
  const hits = (x: number, y: number) =>
    pick(x, y, camera, [far, near]).map(({ object }) => (object === near ? 'near' : 'far'));
  // Clip point (-0.6, 0.5) is pixel (1.6, 2), inside both quads; (0.6, -0.5) is (6.4, 6), outside
  // the near one.
  expect(hits(-0.6, 0.5)).toEqual(['near', 'far']);
  expect(hits(0.6, -0.5)).toEqual(['far']);
});

test("drawing into a target leaves the renderer's own as it was", () => {
  const other = new WebGLRenderTarget(2, 2);
  renderer.setRenderTarget(other);
  pixel([quad(0, 0, 1, 1, {})], 0, 0);
  expect(renderer.getRenderTarget()).toBe(other);
  renderer.setRenderTarget(null);
});

test('a picture that comes in strips looks as one that comes at once', async () => {
  const canvas = new OffscreenCanvas(4, 600);
  const context = canvas.getContext('2d')!;
  // Strips end at rows 256 and 512, inside the bands that start at 225 and 450, so a misplaced
  // strip shows. Each of the 8 pixel rows samples the middle of one band.
  for (let band = 0; band < SIZE; band++) {
    context.fillStyle = `rgb(${30 * band} 0 0)`;
    context.fillRect(0, 75 * band, 4, 75);
  }
  const picture = await createImageBitmap(canvas);
  const make = () => Object.assign(new Texture(picture), { flipY: false, minFilter: NearestFilter });
  const whole = Object.assign(make(), { needsUpdate: true });
  const stripped = Object.assign(make(), { needsUpdate: true });
  await new Promise<void>((done) => uploadInStrips(renderer, stripped, done));
  const bands = (map: Texture) =>
    Array.from({ length: SIZE }, (_, y) => pixel([quad(0, 0, SIZE, SIZE, { map })], 4, y)[0]);
  // Eight different values prove that there is a picture at all, since two blank ones would also
  // be equal.
  expect(new Set(bands(whole)).size).toBe(SIZE);
  expect(bands(stripped)).toEqual(bands(whole));
});

test('copied uniforms have their own values and the same textures', () => {
  const uniforms = { color: { value: new Color(1, 0, 0) }, map: { value: new DataTexture() } };
  const copy = copyUniforms(uniforms);
  expect(copy.map.value).toBe(uniforms.map.value);
  expect(copy.color.value).not.toBe(uniforms.color.value);
});

test('a closed curve passes a long and a short piece alike', () => {
  const points = [new Vector3(0, 0), new Vector3(10, 0), new Vector3(10, 1), new Vector3(0, 1)];
  // Four points make four pieces, each a quarter of the parameter, so 1/8 is the middle of the
  // first long one, at x = 5.
  expect(closedCurve(points).getPoint(1 / 8).x).toBeCloseTo(5, 6);
});

test('a cube face keeps its colour where its alpha is low, and a missing one is reported once', async () => {
  // Multiplied by an alpha of 1/255 and rounded, this colour would shrink to (1, 0, 0) and could
  // not be recovered.
  const face = await encodeTexel([200, 100, 50, 1]);
  const load = (url: string) =>
    new Promise<{ error?: Error; texture?: CubeTexture }>((resolve) =>
      loadCubeTexture(new Array(6).fill(url), (error, texture) => resolve({ error, texture })),
    );
  expect((await load('/none.png')).error).toBeInstanceOf(Error);
  const { texture } = await load(face);
  const material = new ShaderMaterial({
    uniforms: { cube: { value: texture } },
    vertexShader: 'void main() { gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0); }',
    fragmentShader:
      'uniform samplerCube cube; void main() { gl_FragColor = vec4(textureCube(cube, vec3(0, 0, 1)).rgb, 1.0); }',
    side: DoubleSide,
  });
  // Only its place and size are used; the cube material replaces its own.
  const mesh = quad(0, 0, 8, 8, {});
  expect(pixel([Object.assign(mesh, { material })], 4, 4)).toEqual([200, 100, 50, 255]);
});

/** A PNG of one texel, written without a drawing canvas, which would lose colour at low alpha. */
async function encodeTexel(rgba: number[]): Promise<string> {
  const { encode } = await import('fast-png');
  const png = encode({ width: 1, height: 1, data: new Uint8Array(rgba), channels: 4 });
  return URL.createObjectURL(new Blob([new Uint8Array(png)], { type: 'image/png' }));
}
