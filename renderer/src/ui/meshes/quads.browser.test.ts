/*
 * Draws the interface's quads, sprites, outlines and colour strips on a test screen and compares
 * pixels and edge positions with worked-out numbers. One TestScreen serves the whole run: a test
 * builds its object, sets what it needs, draws it and reads the result back. Coordinates go
 * negative to the left and upwards. The tables hold functions instead of objects, because they are
 * read before the screen exists.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { Color, DataTexture, Mesh, MeshBasicMaterial, type Object3D, type Texture, Vector3 } from 'three';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { TestScreen } from '../../testing/screen';
import { ColorBarGeometry } from '../2d/ColorBarGeometry';
import { strokeRect } from '../2d/create-line';
import { quad, quadSprite } from '../2d/quad';
import { BasicDashMaterial, BasicMaskXMaterial, BasicUVShadedMaterial } from '../shaders/sprite-materials';
import { AnimatedQuad, AnimatedQuadFade } from './AnimatedQuad';
import { Quad } from './Quad';
import { Sprite } from './Sprite';

let screen: TestScreen;
beforeAll(() => {
  screen = new TestScreen();
});
afterAll(() => screen.dispose());

/** White, half transparent above and empty below, as pictures come from files. */
function picture(): Texture {
  const texture = new DataTexture(new Uint8Array([255, 255, 255, 0, 255, 255, 255, 128]), 1, 2);
  // Three sends a data texture to the graphics card only after this flag has raised its version;
  // without it the pixels would be missing.
  texture.needsUpdate = true;
  return texture;
}

const sized = <T extends Object3D>(object: T, width: number, height: number): T => {
  object.scale.set(width, height, 1);
  return object;
};

test.each<[string, (color: Color) => Object3D]>([
  [
    'a fading sprite',
    (color) => {
      const sprite = new Sprite({ map: picture(), width: 40, height: 40, color });
      sprite.setAnimationValue(1);
      return sprite;
    },
  ],
  [
    'a still sprite',
    (color) => quadSprite({ texture: picture(), width: 40, height: 40 }, { color, pivot: new Vector3() }),
  ],
  [
    'a still sprite of a shader of ours',
    (color) =>
      quadSprite(
        { texture: picture(), width: 40, height: 40 },
        { color, pivot: new Vector3(), materialClass: BasicUVShadedMaterial },
      ),
  ],
])('%s stands upright and follows its colour, also where it is soft', (_what, make) => {
  const color = new Color(1, 1, 1);
  const object = make(color);
  // The colour changes after the object is built, so a sprite that had copied it would stay white
  // and give 128 for green instead of 64.
  color.set(0xff8000);
  screen.draw(object);
  // The corner where a shaded picture has its first colour only.
  const [red, green, blue] = screen.pixel(-20, -20);
  // The alpha of 128 over black halves the colour: red 255 becomes 128, and green 128 becomes 128
  // * 128 / 255, about 64, with some room for rounding.
  expect([red, blue]).toEqual([128, 0]);
  expect(Math.abs(green! - 64)).toBeLessThan(3);
  expect(screen.pixel(0, 10)).toEqual([0, 0, 0]);
});

test('another picture takes the place of a sprite’s', () => {
  const sprite = new Sprite({ map: picture(), width: 40, height: 40 });
  const other = new DataTexture(new Uint8Array([0, 0, 255, 255, 255, 0, 0, 255]), 2, 1);
  other.needsUpdate = true;
  // With half the width repeated, the whole sprite shows the blue left pixel. Without it, x = 10
  // would fall on the red one.
  other.repeat.x = 0.5;
  Object.assign(sprite.material, { map: other });
  sprite.setAnimationValue(1);
  expect(screen.draw(sprite).pixel(10, 10)).toEqual([0, 0, 255]);
});

test('a still quad hangs from its upper left corner', () => {
  const object = quad({ width: 30, height: 20, color: 0xffffff });
  screen.draw(object);
  expect([screen.edgesOfRow(5), screen.edgesOfColumn(5)]).toEqual([
    [0, 30],
    [0, 20],
  ]);
  expect(object.height).toBe(20);
});

const unit = { width: 40, height: 20, opacity: 1, color: 0xffffff };

test.each<[string, () => AnimatedQuad, row: number[], column: number[]]>([
  ['in its width', () => new AnimatedQuad(unit), [-10, 10], [-10, 10]],
  ['from its left end', () => new AnimatedQuad({ ...unit, alignX: 0 }), [0, 20], []],
  ['in its height', () => new AnimatedQuad({ ...unit, animationMode: 'scaleY' }), [-20, 20], [-5, 5]],
])('a quad grows %s', (_how, make, row, column) => {
  const object = make();
  expect(object.visible).toBe(false);
  object.setAnimationValue(0.5);
  screen.draw(object);
  // At 0.5 the width of 40 becomes 20: from -10 to 10 about the middle, or from 0 to 20 with
  // alignX 0. Column -1 then lies left of the quad and has no edges.
  expect([screen.edgesOfRow(), screen.edgesOfColumn(-1)]).toEqual([row, column]);
});

test.each([
  ['the engine', () => makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, transparent: true })],
  ['ours', () => new BasicMaskXMaterial({ map: solid(), dashBalance: -1 })],
])('a quad of a material of %s fades', (_whose, make) => {
  const object = new AnimatedQuadFade({ ...unit, material: make() });
  object.setAnimationValue(0.5);
  expect(screen.draw(object).pixel(0, 0)).toEqual([128, 128, 128]);
});

/** Two periods on the quad, of which the first half is a gap. */
test.each([
  ['dashes', () => new BasicDashMaterial({ dashSize: 0.5 })],
  ['stripes over a picture', () => new BasicMaskXMaterial({ dashBalance: 0.5, maskSize: 0.5, map: solid() })],
])('%s begin with their gap', (_what, make) => {
  // The quad reaches from -20 to 20 and a period is 20 long, so the gaps are -20 to -10 and 0 to
  // 10.
  screen.draw(sized(new Quad(Object.assign(make(), { transparent: true })), 40, 10));
  expect(screen.edgesOfRow()).toEqual([-10, 0, 10, 20]);
});

function solid(): Texture {
  const texture = new DataTexture(new Uint8Array([0, 0, 0, 255]), 1, 1);
  texture.needsUpdate = true;
  return texture;
}

test('an outline lies inside its size, is drawn in from its first corner, and can be resized', () => {
  const outline = strokeRect({ thickness: 4, color: 0xffffff });
  const look = () => {
    screen.draw(outline);
    return [screen.edgesOfRow(), screen.edgesOfColumn()];
  };
  outline.updateSize(40, 20);
  const whole = [
    [-20, -16, 16, 20],
    [-10, -6, 6, 10],
  ];
  expect(look()).toEqual(whole);
  // Half of the way round covers the top and the right side: the middle row meets the right bar
  // alone, and the middle column the top one.
  outline.material.uniforms.mask!.value = 0.5;
  expect(look()).toEqual([
    [16, 20],
    [-10, -6],
  ]);
  outline.updateSize(60, outline.lastHeight);
  expect(look()[0]).toEqual([26, 30]);
});

test('a strip of colours is coloured anew in place', () => {
  const colors = [new Color(0), new Color(0), new Color(0)];
  const geometry = new ColorBarGeometry(colors);
  const strip = sized(
    new Mesh(geometry, makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, vertexColors: true })),
    10,
    40,
  );
  // The first draw uploads the black colours, so the second can be right only if updateColors
  // makes them go up again.
  screen.draw(strip);
  colors[2]!.set(0xffffff);
  geometry.updateColors();
  // Half way between the last two colours, and beyond.
  expect(screen.draw(strip).edgesOfColumn()).toEqual([12, 20]);
});
