/*
 * Holds the search for used keys and the comparison of languages against small made-up texts. The
 * English ones go through textsOf once and serve both: each source line of the table becomes a
 * test of usedKeys, and the last test puts a faulty German beside them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { compare, textsOf, usedKeys } from './translation-check.ts';

const english = textsOf([
  { GLOBAL: { OK: 'OK', CARD: 'a card', CARD_plural: '{{count}} cards' } },
  { STATS: { DAY: { TITLE: 'Day', HINT: 'By day' }, WEEK: { TITLE: 'Week {{ number }}' }, STEP1: '1', STEP2: '2' } },
]);

/**
 * A whole name must match, so GLOBAL.O does not pass for GLOBAL.OK. A key with a gap that fits
 * nothing is reported as it is written, gap included.
 */
const cases: [source: string, used: string[], missing: string[]][] = [
  [`get('GLOBAL.OK') + "GLOBAL.O"`, ['GLOBAL.OK'], ['GLOBAL.O']],
  [`{{ 'GLOBAL.CARD' | translate }}`, ['GLOBAL.CARD', 'GLOBAL.CARD_plural'], []],
  ['`STATS.${range}.TITLE`', ['STATS.DAY.TITLE', 'STATS.WEEK.TITLE'], []],
  ["`STATS.STEP1${isLast ? '_LAST' : ''}`", ['STATS.STEP1'], []],
  ['`STATS.${range}.TITEL`', [], ['STATS.${range}.TITEL']],
  [`'STATS.STEP' + step`, ['STATS.STEP1', 'STATS.STEP2'], []],
  [`const group = 'STATS.DAY';`, ['STATS.DAY.TITLE', 'STATS.DAY.HINT'], []],
  [`'Version 2.1' + 'e.g. A.B' + 'text-align'`, [], []],
];
for (const [source, used, missing] of cases) {
  test(`in ${source} the keys are found`, () => assert.deepEqual(usedKeys(source, english), { used, missing }));
}

test('a language must hold every text with the parameters of the English one', () => {
  const german = textsOf([
    { GLOBAL: { OK: '', CARD: 'eine Karte', CARD_plural: '{{ count }} Karten', CARDS: 'Karten' } },
    {
      STATS: { DAY: { TITLE: 'Tag', HINT: 'Nach Tag' }, WEEK: { TITLE: 'Woche {{nummer}}' }, STEP1: '1', STEP2: '{{' },
    },
  ]);
  // An empty text counts as lacking, while spaces inside the braces make no difference. What is
  // lacking comes first, then the rest in the order of the German texts.
  assert.deepEqual(compare(english, german), [
    'lacks GLOBAL.OK',
    'has GLOBAL.CARDS, which English lacks',
    'has nummer in STATS.WEEK.TITLE, English number',
    'has a broken placeholder in STATS.STEP2',
  ]);
});
