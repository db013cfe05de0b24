/*
 * Checks icon buttons, the rolling icon inside them and the bars that line them up. Most tests set
 * an animation or roll value by hand and read positions, opacities and visibility; one draws the
 * icon to see its edges, and one lets time pass while a button is disabled. The fonts are set
 * again before each test, and the buttons share one picture, one region and a small controller.
 */
import { createPixelCamera } from '@talvino/engine';
import { DataTexture, Object3D, Texture } from 'three';
import { beforeEach, expect, test } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { TestScreen } from '../../testing/screen';
import { useTestTime } from '../../testing/time';
import { ButtonBar, ButtonBar2 } from './ButtonBar';
import { RollingQuadSprite } from './RollingQuadSprite';
import { RollingSpriteIconButton } from './RollingSpriteIconButton';
import { type ButtonIcon, RoundRollingIconButton2 } from './RoundRollingIconButton';
import { RoundRollingIconButtonBar } from './RoundRollingIconButtonBar';

const { pass } = useTestTime();
beforeEach(() => useTestFonts(makeTestFont('Test Regular'), makeTestFont('Test Bold')));

const spriteData = { width: 48, height: 16, texture: new Texture() };
const renderRegion = new InteractiveRenderRegion(200, 100);
/**
 * The controller has only these two members, and any icon name gets the same picture.
 */
const controller = { mobile: false, getSpriteData: () => spriteData } as unknown as ViewsAndUI;
/**
 * Rounded to two decimals, so that small errors of floating point do not fail the comparisons.
 */
const opacityOf = ({ uniforms }: RollingQuadSprite) => Math.round(uniforms.opacity!.value * 100) / 100;

type Row = RollingSpriteIconButton[];

test.each([
  (row: Row) => new ButtonBar(row, { separators: true }),
  (buttons: Row) => new ButtonBar2({ buttons, separators: true }),
])('a bar sets its buttons side by side around its middle, with lines between them', (makeBar) => {
  // Each run makes its own row, so that no button has already been placed by the other kind of
  // bar.
  const row = [1, 2, 3].map(() => new RollingSpriteIconButton({ spriteData }));
  const bar = makeBar(row);
  const places = (objects: Object3D[]) => objects.map(({ position }) => position.x);
  // Buttons stand 80 apart with the lines half-way between them. The width of 260 reaches 130 from
  // the middle, 50 beyond the centres of the outer buttons.
  expect([bar.width, places(row), places(bar.separatorsArray)]).toEqual([260, [-80, 0, 80], [-40, 40]]);
  bar.setAnimationValue(1);
  expect(row.map(({ icon }) => icon.visible)).toEqual([true, true, true]);
});

test('an icon that rolls is gone half-way, and the same at the end as before', () => {
  const button = new RollingSpriteIconButton({ spriteData, postScale: 1 });
  button.setAnimationValue(1);
  const seen = [0, 0.5, 1].map((roll) => {
    // Setting the roll directly shows its moments without letting time pass.
    button.rollOverValue.setValue(roll);
    return opacityOf(button.icon);
  });
  // The picture is 48 by 16, so the hit area is 40 wider and 50 higher; its height is negative as
  // a scale.
  expect([...seen, button.hitArea.scale.x, button.hitArea.scale.y]).toEqual([1, 0, 1, 88, -66]);
});

test('an icon that reaches the edge of its picture stands alone in its frame', () => {
  // One white pixel fills the picture to its edge. Since three clamps textures by default, reading
  // beyond that edge would give white across the whole frame of 60, instead of the 20 pixels from
  // -5 to 15.
  const texture = new DataTexture(new Uint8Array([255, 255, 255, 255]), 1, 1);
  // A DataTexture is not uploaded until this is set.
  texture.needsUpdate = true;
  const icon = new RollingQuadSprite({ spriteData: { width: 20, height: 20, texture }, outerWidth: 60 });
  icon.setAnimationValue(1);
  const screen = new TestScreen();
  expect(screen.draw(icon).edgesOfRow()).toEqual([-5, 15]);
  screen.dispose();
});

test('a round button that cannot be used any more gets faint when its disc has lost its colour', () => {
  const icon = new RollingQuadSprite({ spriteData });
  const button = new RoundRollingIconButton2({ icon, renderRegion, text: 'a' });
  button.setAnimationValue(1);
  button.disable();
  pass(250);
  // The button already counts as disabled while its icon is still at full opacity; the fading
  // comes in the second stretch of time.
  expect([opacityOf(icon), button.isEnabled()]).toEqual([1, false]);
  pass(300);
  expect([opacityOf(icon), button.dot!.color.getHex()]).toEqual([0.25, 0x404040]);
});

test('a round button also takes a picture without a value of its own', () => {
  const seen: number[] = [];
  // The icon is a plain object with a setter only, so the button must not count on reading an
  // animation value from it.
  const icon: ButtonIcon = Object.assign(new Object3D(), {
    setAnimationValue: (value: number) => seen.push(value),
  });
  const button = new RoundRollingIconButton2({ icon, renderRegion, text: 'a' });
  button.setAnimationValue(0.6);
  // The icon gets the button's value unchanged, while the label lags behind it at 0.5.
  expect([seen.at(-1), button.labelMesh!.opacity]).toEqual([0.6, 0.5]);
});

test('the buttons of a round bar come one after another, and can be pressed from half-way on', () => {
  const bar = new RoundRollingIconButtonBar({
    controller,
    renderRegion,
    camera: createPixelCamera(200, 100),
    buttonDatas: {
      save: { icon: 'a.png' },
      share: { icon: 'a.png' },
      race: { icon: 'a.png', omitLabel: true },
    },
  });
  const look = (value: number) => {
    bar.setAnimationValue(value);
    return [bar.interactiveHitTester.state, ...bar.buttons.map(({ visible }) => visible)];
  };
  // The last two values lie close to the limit: at exactly 0.5 all buttons are seen but cannot be
  // pressed yet, at 0.51 they can.
  expect([0, 0.1, 0.3, 0.5, 0.51].map(look)).toEqual([
    [false, false, false, false],
    [false, true, false, false],
    [false, true, true, false],
    [false, true, true, true],
    [true, true, true, true],
  ]);
  // Labels are the keys in capitals. A button with omitLabel has no label mesh at all.
  expect(bar.buttons.map(({ labelMesh }) => labelMesh?.getText())).toEqual(['SAVE', 'SHARE', undefined]);
  bar.onResize(0, 0, 200, 300);
  expect([bar.position.x, bar.position.y]).toEqual([100, 200]);
});
