// Writes the two lists of the profanity filter: few stems, and many ways to write them.
//
//     node scripts/make-word-lists.mjs
//
// `bad-words` are texts that are masked when they stand alone; `blatant-bad-words` are masked inside other words,
// too, so nothing short enough to turn up in ordinary words and names belongs there.
import { writeFileSync } from 'node:fs';

/**
 * Each ending is added to its stem, and an empty one gives the stem itself. Stems without an empty
 * ending stand in SHORT. Order matters: the slices below go by position, so a new word moves
 * others in or out of the lists.
 */
const FORMS = {
  fuck: ['', 's', 'ed', 'er', 'ers', 'in', 'ing', 'y', 'up', 'off', 'all'],
  motherfuck: ['', 'er', 'ers', 'in', 'ing'],
  bullshit: ['', 's', 'ted', 'ter', 'ting', 'ty'],
  horseshit: ['', 'ty'],
  dipshit: ['', 's'],
  shit: ['ty', 'ter', 'tier', 'tiest', 'less', 'loads', 'show', 'storm'],
  bitch: ['', 'y', 'es', 'ed', 'ing'],
  asshole: ['', 's'],
  arsehole: ['', 's'],
  bastard: ['s', 'y', 'ly'],
  bollock: ['', 's', 'ed', 'ing'],
  bugger: ['ed', 'ing', 'off'],
  dickhead: ['', 's'],
  goddamn: ['', 'ed', 'it'],
  pissed: ['', 'off'],
  pissing: ['', 'about'],
  wanker: ['ish'],
};
const INSULTS = ['fuck', 'shit', 'piss', 'crap', 'arse', 'wank', 'turd', 'bugger', 'bitch', 'bollock'];
const THINGS = [
  'face',
  'head',
  'bag',
  'brain',
  'hole',
  'wit',
  'bucket',
  'stick',
  'weasel',
  'nugget',
  'goblin',
  'breath',
  'trumpet',
  'house',
  'monkey',
  'rocket',
  'wagon',
];
/**
 * Words that also turn up inside harmless ones, as in "class" or "shell". They and their variants
 * join `bad-words` alone, unless `letters` has them already.
 */
const SHORT = [
  'arse',
  'ass',
  'bastard',
  'bugger',
  'crap',
  'damn',
  'feck',
  'hell',
  'piss',
  'shit',
  'turd',
  'wank',
  'wanker',
];
const PHRASES = [
  'bloody bastard',
  'bloody hell',
  'crock of shit',
  'dumb ass',
  'eat shit',
  'for fuck sake',
  'fuck off',
  'fuck this',
  'fuck you',
  'full of crap',
  'full of shit',
  'go to hell',
  'holy crap',
  'holy shit',
  'kiss my arse',
  'kiss my ass',
  'pain in the arse',
  'pain in the ass',
  'piece of crap',
  'piece of shit',
  'piss off',
  'shut the fuck up',
  'son of a bitch',
  'what the fuck',
];
const DIGITS = { a: '4', e: '3', i: '1', o: '0', s: '5', t: '7' };
const SIGNS = { a: '@', c: '(', i: '!', s: '$', u: '*' };

const unique = (words) => [...new Set(words)];
const words = Object.entries(FORMS).flatMap(([stem, endings]) => endings.map((ending) => stem + ending));
/**
 * Ten insults with seventeen things, singular and plural, make 340 words.
 */
const compounds = INSULTS.flatMap((insult) =>
  THINGS.flatMap((thing) => [insult + thing, `${insult + thing}s`]),
);
/**
 * Changes the first match only: "goddamn" gives "gooddamn" and "goooddamn". Where a pattern does
 * not occur the word comes back as it was, and `unique` drops the repeat.
 */
const drawnOut = words.flatMap((word) => [
  word.replace(/[aeiou]/, '$&$&'),
  word.replace(/[aeiou]/, '$&$&$&'),
  word.replace('ck', 'kk'),
  word.replace(/^f/, 'ph'),
]);
/** Each word with one letter after the other written as something that looks like it. */
const disguise = (signs) =>
  unique(
    words.flatMap((word) =>
      [...word].map((letter, i) => word.slice(0, i) + (signs[letter] ?? letter) + word.slice(i + 1)),
    ),
  ).filter((word) => !words.includes(word));
/**
 * "damn" gives "damns", "daamn", "daaamn" and "damnn".
 */
const short = unique(
  SHORT.flatMap((word) => [
    word,
    `${word}s`,
    word.replace(/[aeiou]/, '$&$&'),
    word.replace(/[aeiou]/, '$&$&$&'),
    `${word}${word.at(-1)}`,
  ]),
);

/**
 * A Set keeps the order of first appearance, so plain words and compounds come before drawn-out
 * ones and fit whole into the first 544.
 */
const letters = unique([...words, ...compounds, ...drawnOut]);
/**
 * One letter changes at a time: "goddamn" gives "g0ddamn" and "godd4mn", but not both in one. A
 * letter without a lookalike gives the word itself, which is filtered out.
 */
const digits = disguise(DIGITS);
const signs = disguise(SIGNS);

/**
 * Goes into both lists. Later slices take up where these end: digits 69 to 73 and signs 30 to 67
 * are for `bad-words`, letters 544 to 559 for `blatant-bad-words`.
 */
const common = [...letters.slice(0, 544), ...PHRASES, ...digits.slice(0, 69), ...signs.slice(0, 30), '@$$'];
const lists = {
  'bad-words': [
    ...common,
    ...short.filter((word) => !letters.includes(word)).slice(0, 59),
    ...digits.slice(69, 74),
    ...signs.slice(30, 68),
  ],
  'blatant-bad-words': [...common, ...letters.slice(544, 560)],
};
// Sorting waits until here because the slices depend on the order in which the words were made.
// The path starts from the script's own place, so it can run from any folder.
for (const [name, list] of Object.entries(lists)) {
  const file = new URL(`../renderer/assets/data/${name}.json`, import.meta.url);
  writeFileSync(file, `${JSON.stringify(list.sort(), undefined, 1)}\n`);
}
