/*
 * Checks the masking of whole texts and of words inside others, then the two word lists
 * themselves, since the filter relies on their form.
 */
import { expect, test } from 'vitest';
import badWords from '../../assets/data/bad-words.json';
import blatantBadWords from '../../assets/data/blatant-bad-words.json';
import { replaceSwearWord } from './replaceSwearWord';

/**
 * Six characters, so a seven-letter word needs one of padding: kept when the whole text is masked,
 * dropped when the word is embedded.
 */
const MASK = '#$!&@%';

test.each([
  ['a plain text keeps its case', 'My Red CAR', 'My Red CAR'],
  ['nothing stays nothing', '', ''],
  ['a whole text in any case becomes the mask, padding included', 'AssHole', '#$!&@%\u22a0'],
  ['a word inside others is masked', 'My Fucking Car', 'My #$!&@% Car'],
  ['each occurrence is masked', 'bitch and BITCH!', '#$!&@ and #$!&@!'],
  ['a short word inside an innocent one stays', 'Matsushita from Scunthorpe', 'Matsushita from Scunthorpe'],
  ['letters that grow with their case move nothing', 'İstanbul STRAẞE', 'İstanbul STRAẞE'],
])('%s', (_, text, filtered) => {
  expect(replaceSwearWord(text, MASK)).toBe(filtered);
});

test('a mask that is itself a bad word does not go on for ever', () => {
  // The word at place 4 is replaced by itself and the search resumes at 9; from 0 it would find
  // the same word again.
  expect(replaceSwearWord('you bitch you', 'bitch')).toBe('you bitch you');
});

test.each([
  ['whole texts', badWords],
  ['embedded words', blatantBadWords],
])('the list of %s is sorted, and each entry can match', (_, list) => {
  expect(list).toEqual([...new Set(list)].sort());
  // Texts are compared in lower case, so an entry with a capital could not match.
  expect(
    list.filter((entry) => entry !== entry.toLowerCase() || entry.length < 3 || entry.length > 23),
  ).toEqual([]);
});
