/*
 * Drives input fields the way a finger would: a tap on the region opens a prompt, a recorder
 * stands in for that prompt, and the test answers through onFinish. Fades are stepped by a shared
 * test clock, so a changed text is read only after enough frames have run. The helpers build a
 * field in the middle of a region of 200 by 200 and then tap it or enter a text.
 */
import { createPixelCamera } from '@talvino/engine';
import { Scene } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../../testing/font';
import { useTestTime } from '../../../testing/time';
import { type PromptOptions, prompt } from '../../../util/prompt';
import { InputField, type InputFieldOptions } from './InputField';
import { InputFieldWithUnderText } from './InputFieldWithUnderText';

const SIZE = 200;
const camera = createPixelCamera(SIZE, SIZE);
const clock = useTestTime();
let region: InteractiveRenderRegion;
let asked: PromptOptions[];

// A new region for each test keeps the fields of earlier ones from answering its taps, and a new
// list keeps their prompts out.
beforeEach(() => {
  useTestFonts(makeTestFont('Test extralightitalic light'));
  region = new InteractiveRenderRegion(SIZE, SIZE);
  asked = [];
  prompt.override((options) => void asked.push(options));
});

/**
 * Only mobile is set; the cast hides that everything else on the controller is undefined.
 */
const tools = () => ({ controller: { mobile: true } as ViewsAndUI, camera, renderRegion: region });

/** Shown in the middle of the screen, unless it is asked not to be. */
function place<Field extends InputField>(field: Field, isShown = true): Field {
  field.container.position.set(SIZE / 2, SIZE / 2, 0);
  field.setWidth(100);
  if (isShown) field.setAnimationValue(1);
  // Nothing is rendered here, so the world matrices that hit testing relies on have to be brought
  // up to date by hand.
  new Scene().add(field).updateMatrixWorld();
  return field;
}
const make = (options: Partial<InputFieldOptions> = {}, isShown?: boolean) =>
  place(new InputField({ ...tools(), text: '', defaultText: 'Name', ...options }), isShown);

const tap = () => {
  clock.advance(1000);
  // Clip space 0.4 is pixel (0.4 + 1) / 2 * 200 = 140, inside a field that is 100 wide around 100
  // and so reaches from 50 to 150.
  region.onPointerClipSpaceDownSignal.dispatch(0.4, 0, 10);
  region.onPointerClipSpaceSelectSignal.dispatch(0.4, 0, 10);
};
const enter = (text: string) => {
  tap();
  // Throws if the tap has opened no prompt, so entering a text also proves that the field could be
  // tapped.
  asked.pop()!.onFinish(text);
};

test('a text that is not there yet is a pale hint, which forms do not read', () => {
  const field = make();
  expect([field.getText(), field.getTextIfUnique(), field.title.opacity]).toEqual(['Name', undefined, 0.5]);
  field.changeText(42);
  clock.frame(60);
  expect([field.getTextIfUnique(), field.title.opacity]).toEqual(['42', 1]);
});

test('of quick changes the last one is shown, after one fade out and in', () => {
  const field = make({ text: 'first' });
  const onChange = vi.fn();
  field.title.onTextChangeSignal.add(onChange);
  field.changeText('second');
  clock.frame(6);
  field.changeText('third');
  clock.frame(6);
  // The swap has not come yet, so the later change replaces the earlier one before that is ever
  // shown.
  expect(field.getText()).toBe('first');
  clock.frame(60);
  expect(onChange.mock.calls).toEqual([['third']]);
  expect(field.title.opacity).toBe(1);
});

test('a text that is too long gets smaller letters to stay on its line, and a short one the full size back', () => {
  const { title } = make();
  enter('A');
  const letter = title.width;
  // Enough letters to fill at least 110 at full size, more than the field's 100: a letter 8 wide
  // gives 14 of them, or 112.
  enter('A'.repeat(Math.ceil(110 / letter)));
  expect(title.layout.linesTotal).toBe(1);
  expect(title.width).toBeLessThan(100);
  enter('A');
  expect(title.width).toBe(letter);
});

test('only a field that is seen and switched on can be tapped', () => {
  const field = make({ text: 'first' }, false);
  const opens = () => {
    tap();
    // Empties the list as it counts, so that the prompt of one tap is not counted again for the
    // next.
    return asked.splice(0).length === 1;
  };
  expect(opens()).toBe(false);
  field.setEditability(true);
  // Being switched on is not enough while the field is still hidden.
  expect(opens()).toBe(false);
  field.setAnimationValue(1);
  expect(opens()).toBe(true);
  field.setEditability(false);
  // The text goes and comes back, which must not wake the field.
  field.changeText('second');
  clock.frame(60);
  expect(opens()).toBe(false);
});

test.each([
  ['text', 'old', 'new'],
  ['password', 'secret', 'hidden'],
] as const)('a wrong %s stays red until another one is entered', (inputType, before, after) => {
  const field = make({ inputType });
  enter(before);
  field.errorValue.setValue(1);
  // Neither a new width nor the same text once more may take the red away.
  field.setWidth(60);
  enter(before);
  clock.frame(60);
  expect(field.color.getHex()).toBe(0xd84315);
  enter(after);
  clock.frame(60);
  // The title has to follow the field's colour, and a password is read back just as it was
  // entered.
  expect([field.color.getHex(), field.title.color.getHex(), field.getText()]).toEqual([
    0x404040,
    0x404040,
    after,
  ]);
});

test('a password that its owner takes away is gone', () => {
  const field = make({ inputType: 'password' });
  enter('secret');
  field.changeText('');
  clock.frame(60);
  expect([field.getTextIfUnique(), field.title.actualText]).not.toContain('secret');
});

test('capitals are shown, read and submitted', () => {
  const field = make({ forceUppercase: true });
  const onSearch = vi.fn();
  field.searchSignal.add(onSearch);
  enter('night owl');
  // The prompt gave back small letters; exactly one search, in capitals, is expected.
  expect([field.getText(), onSearch.mock.calls]).toEqual(['NIGHT OWL', [['NIGHT OWL']]]);
});

test('a caption says what the field is for while the hint is away', () => {
  const field = place(
    new InputFieldWithUnderText({
      ...tools(),
      text: '',
      defaultText: 'Your address',
      underText: { text: 'Address', size: 7 },
    }),
  );
  // Both entries go into the same field in turn: the empty one brings the hint back, so the
  // caption has to go.
  const captions = ['a@b.c', ''].map((text) => {
    enter(text);
    return field.underText.getText();
  });
  expect(captions).toEqual(['Address', '']);
});
