/*
 * Tests an editable text field from outside: pointer events go through the region's signals, keys
 * through window, and time through a clock moved by hand. Each test builds its fields with make,
 * acts with click, tap or press, and then checks the stored text, the caret or the text on
 * display. Desktop fields are typed into directly, while mobile ones ask through a prompt, which
 * the tests replace to catch the question and supply the answer.
 */
import { createPixelCamera } from '@talvino/engine';
import { ManualTime, useTimeSource } from '@talvino/time';
import { Scene } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestFonts } from '../../testing/font';
import { type PromptOptions, prompt } from '../../util/prompt';
import { supressHitTesters } from '../controllers/hit-testers';
import { EditableText, type EditableTextOptions } from './EditableText';

const SIZE = 200;
const camera = createPixelCamera(SIZE, SIZE);
let clock: ManualTime;
let region: InteractiveRenderRegion;
let fields: EditableText[];

beforeEach(() => {
  useTestFonts();
  clock = new ManualTime();
  useTimeSource(clock);
  region = new InteractiveRenderRegion(SIZE, SIZE);
  fields = [];
});
afterEach(() => {
  // Keys are dispatched on window, which all the tests share, so a field left in editing could
  // take the keys of the next test.
  for (const field of fields) field.setEditability(false);
  useTimeSource();
});

/** Its letters stand from x = 50 on, and its last line on y = 100. */
function make(options: Partial<EditableTextOptions> = {}, mobile = false): EditableText {
  // The controller is a bare object with only the mobile flag, so any other property read from it
  // would be undefined.
  const field = new EditableText({
    controller: { mobile } as ViewsAndUI,
    camera,
    renderRegion: region,
    size: 10,
    align: 'left',
    pivot: { x: 0, y: 1 },
    editable: true,
    ...options,
  });
  field.position.set(50, 100, 1);
  const scene = new Scene().add(field);
  // No renderer runs here to bring the matrices up to date, and without them the field would be
  // sought at the origin instead of at 50, 100.
  scene.updateMatrixWorld();
  fields.push(field);
  return field;
}

/**
 * Converts a pixel x into clip space: 72 of 200 becomes -0.28. The height is fixed, so tests
 * choose a place along the line only.
 */
const point = (x: number): [x: number, y: number, id: number] => [(x / SIZE) * 2 - 1, -0.05, 10];
const tap = (x: number) => {
  region.onPointerClipSpaceDownSignal.dispatch(...point(x));
  region.onPointerClipSpaceSelectSignal.dispatch(...point(x));
  region.onPointerClipSpaceUpSignal.dispatch(...point(x));
};
const click = (x: number) => {
  region.onPointerClipSpaceMoveSignal.dispatch(...point(x));
  tap(x);
};

/**
 * One sign for each key, so that a whole editing sequence fits into a string. These go out as
 * keydown with a key code, all other characters as keypress with a char code.
 */
const KEYS: Record<string, KeyboardEventInit> = {
  '⌫': { keyCode: 8 },
  '⌦': { keyCode: 46 },
  '←': { keyCode: 37 },
  '→': { keyCode: 39 },
  '↑': { keyCode: 38 },
  '⇐': { keyCode: 37, shiftKey: true },
};
const press = (keys: string) => {
  for (const key of keys) {
    const event = KEYS[key]
      ? new KeyboardEvent('keydown', KEYS[key])
      : new KeyboardEvent('keypress', { charCode: key.charCodeAt(0) });
    window.dispatchEvent(event);
  }
};

// Starts with the caret behind the last letter. Letters are 10 wide, so a width of 35 breaks "aa
// bb" after the blank. In the masked case seven letters turn into six signs, so the caret has to
// move back with them for the next word to land in the right place.
test.each([
  ['letters and blanks', 'ab', ' c', 'ab c'],
  ['a nought before a number', '7', '←0', '07'],
  ['behind a word that the mask has shortened', 'x', ' asshole car', 'x #$!&@% car'],
  ['in place of what is selected', 'abc', '⇐⇐x', 'ax'],
  ['where a letter was deleted', 'abc', '←←⌫x', 'xbc'],
  ['where a letter behind the caret was deleted', 'abc', '←⌦x', 'abx'],
  ['where the first letter of a wrapped line was', 'aa bb', '←⌫x', 'aa xb'],
  ['where lines were joined', 'aa bb', '←←⌫x', 'aaxbb'],
  ['at the end of the upper line', 'aa bb', '↑x', 'aax bb'],
  ['into an emptied field', 'a', '⌫b', 'b'],
  ['in place of characters without a letter', '🏁', '⌫b', 'b'],
])('types %s', (_where, text, keys, result) => {
  const field = make({ text, width: text.includes('aa') ? 35 : undefined });
  field.enableKeyboard();
  field.setCaretToIndex(text.length);
  field.clearSelection();
  press(keys);
  expect(field.text).toBe(result);
});

test('a click puts the caret there, and the first press selects up to where it is dragged', () => {
  const field = make({ text: 'abcd' });
  click(72);
  // 72 is 22 into the text, and the nearest gap between letters is at 20, behind the "b".
  expect([field.caret.position.x, field.isSelection()]).toEqual([20, false]);
  press('x');
  expect(field.text).toBe('abxcd');

  const other = make({ text: 'abcd' });
  // Both fields stand in the same place and hear the same region, so the first has to leave its
  // scene.
  field.removeFromParent();
  region.onPointerClipSpaceMoveSignal.dispatch(...point(72));
  region.onPointerClipSpaceDownSignal.dispatch(...point(72));
  region.onPointerClipSpaceDragSignal.dispatch(...point(82));
  // A quad in the middle at 15 and 30 wide covers 0 to 30: from the start of the text to the gap
  // nearest to the drag's end at 82, not from the pressed point.
  expect([other.selectionQuads[0]!.position.x, other.selectionQuads[0]!.scale.x]).toEqual([15, 30]);
});

test('the caret keeps its place in the text when lines break elsewhere', () => {
  const field = make({ text: 'aa bb' });
  field.setCaretToIndex(3);
  field.setWidth(35);
  expect([field.caret.position.x, field.caret.glyphLeft!.line]).toEqual([10, 1]);
});

test('an owner that begins the editing finds the whole text selected', () => {
  const field = make({ text: 'write here' });
  field.duringOverOnSelect(0, 0);
  press('ab⌫c');
  expect(field.text).toBe('ac');
  const onConfirm = vi.fn();
  field.setConfirmCallback(onConfirm);
  // The carriage return confirms and ends the editing, so the "z" after it must not arrive.
  press('\rz');
  expect([onConfirm.mock.calls, field.text, field.caret.visible]).toEqual([[['ac']], 'ac', false]);
});

test('one caret blinks at a time', () => {
  const [first, second] = [make({ text: 'a' }), make({ text: 'b' })];
  first.setCaretMode(first.caretModes.BLINKING);
  second.setCaretMode(second.caretModes.BLINKING);
  // Looks at 0, 400 and 800: the second caret goes on, off and on, while starting it has silenced
  // the first for good.
  const seen = [0, 400, 400].map((wait) => {
    clock.advance(wait);
    return [first.caret.visible, second.caret.visible];
  });
  expect(seen).toEqual([
    [false, true],
    [false, false],
    [false, true],
  ]);
});

test('a password is never shown, and all of it can be edited', () => {
  const field = make({ inputType: 'password', text: '', defaultText: 'Password' });
  field.duringOverOnSelect(0, 0);
  press(`${'1234567890'.repeat(5)}⌫x`);
  // Fifty digits, less the last one, plus the "x" make 50 characters, yet only 45 stars are
  // displayed; the stored text must not be cut to what is shown.
  expect(field.text).toBe(`${'1234567890'.repeat(4)}123456789x`);
  expect(field.params.text).toBe('*'.repeat(45));
});

test('on a phone one tap asks once, and the answer is taken as its field needs it', () => {
  const asked: PromptOptions[] = [];
  prompt.override((options) => void asked.push(options));
  const ask = (options: Partial<EditableTextOptions>, entry: string) => {
    const field = make(options, true);
    const onSearch = vi.fn();
    field.searchSignal.add(onSearch);
    tap(52);
    clock.advance(400);
    tap(52);
    // The second tap comes while the first question is still unanswered, and must not ask again.
    expect(asked).toHaveLength(1);
    const { onFinish, defaultText } = asked.pop()!;
    onFinish(entry);
    // The next field lies in the same place on the same region, so this one has to stop reacting
    // first.
    field.setEditability(false);
    return { field, defaultText, searched: onSearch.mock.calls.flat() };
  };

  const empty = ask({ text: 'Search', defaultText: 'Search' }, '');
  // The default text does not count as content: the prompt starts empty, and an empty answer
  // brings the default back at half opacity and still triggers a search.
  expect([empty.defaultText, empty.field.text, empty.field.opacity, empty.searched]).toEqual([
    '',
    'Search',
    0.5,
    [''],
  ]);
  const kept = ask({ text: 'old', defaultText: 'Search', enforceDefaultText: true }, ' ');
  expect([kept.defaultText, kept.field.text, kept.field.opacity, kept.searched]).toEqual([
    'old',
    'Search',
    1,
    [],
  ]);
  const secret = ask({ text: 'old secret', inputType: 'password' }, ' bitch 1 ');
  // The old password is not handed to the prompt. Outer blanks are cut off, the stored text
  // escapes the word mask, and its seven characters appear as stars.
  expect([secret.defaultText, secret.field.text, secret.field.params.text]).toEqual([
    '',
    'bitch 1',
    '*******',
  ]);
  const address = ask({ text: 'E-mail', inputType: 'email' }, 'bitchin@example.com ');
  // The mask touches only what is displayed; the stored address keeps its letters, or it could not
  // be used.
  expect([address.field.text, address.field.params.text]).toEqual([
    'bitchin@example.com',
    '#$!&@in@example.com',
  ]);
});

test('a finger that rests on a field asks once, and what lies below hears nothing of it', () => {
  const onAsk = vi.fn();
  const onTouch = vi.fn();
  prompt.override(onAsk);
  make({ text: 'old' }, true);
  // Added after the field's own listeners, so a count of 0 shows that the field stopped both
  // signals from going further.
  region.onPointerClipSpaceDownSignal.add(onTouch);
  region.onPointerClipSpaceSelectSignal.add(onTouch);
  region.onPointerClipSpaceDownSignal.dispatch(...point(52));
  clock.advance(700);
  // The resting finger has already asked by now, so lifting it must not ask a second time.
  region.onPointerClipSpaceSelectSignal.dispatch(...point(52));
  expect([onAsk.mock.calls.length, onTouch.mock.calls.length]).toEqual([1, 0]);
});

test('what has been sent cannot be edited until the answer is there', () => {
  const onAsk = vi.fn();
  prompt.override(onAsk);
  make({ text: 'old' }, true);
  supressHitTesters(true);
  tap(52);
  expect(onAsk).not.toHaveBeenCalled();
  // The second tap shows that the first was refused because of the suppression, and not because it
  // missed the field.
  supressHitTesters(false);
  tap(52);
  expect(onAsk).toHaveBeenCalledOnce();
});
