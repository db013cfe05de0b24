import badWords from '../../assets/data/bad-words.json';
import blatantBadWords from '../../assets/data/blatant-bad-words.json';

const DEFAULT_MASK = '#$!&@%#$!&@%#$!&@%';
/** Fills the mask up to the longest word, and is taken out again at the end. */
const PADDING = '\u22a0';
const LONGEST = 24;

const wholeTexts = new Set(badWords);
/** Of words that overlap, the later one is masked. */
const embeddedWords = blatantBadWords.toReversed();

/** Characters whose lower case is longer stay, so that every place keeps its letter. */
const lowerCase = (character: string) => {
  const lower = character.toLowerCase();
  return lower.length === character.length ? lower : character;
};

/** Masks offensive words, alone or inside others; the rest of the text stays as it was. */
export function replaceSwearWord(text: string, mask = DEFAULT_MASK): string {
  const paddedMask = mask.padEnd(LONGEST, PADDING);
  const lower = Array.from({ length: text.length }, (_, i) => lowerCase(text[i]!)).join('');
  if (wholeTexts.has(lower)) return paddedMask.slice(0, text.length);
  let masked = lower;
  for (const word of embeddedWords) {
    let at = masked.indexOf(word);
    while (at !== -1) {
      masked = masked.slice(0, at) + paddedMask.slice(0, word.length) + masked.slice(at + word.length);
      at = masked.indexOf(word, at + word.length);
    }
  }
  let result = '';
  for (let i = 0; i < masked.length; i++) {
    const character = masked[i]!;
    const original = text[i]!;
    if (character === PADDING) continue;
    if (character === lower[i]) result += original;
    else result += original === original.toUpperCase() ? character.toUpperCase() : character;
  }
  return result;
}
