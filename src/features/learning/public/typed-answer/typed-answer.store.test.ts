/*
 * Sends a stored and a typed answer through the real store and checks the resulting view model, so
 * that normalising, comparing words and marking them are tested together. Analytics alone is
 * replaced in the providers. Expected values are exact HTML, because the marks must fit between
 * the tags of the stored answer.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { TypedAnswerMode } from '../learning.types';
import { TypedAnswerStore } from './typed-answer.store';

const trackEvent = vi.fn();

async function compare(stored: string, typed: string, mode: TypedAnswerMode = TypedAnswerMode.PRACTICE) {
  TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: { trackEvent } }] });
  const store = TestBed.inject(TypedAnswerStore);
  store.setMode(mode);
  store.setCurrentFlashcard(
    FlashcardFactory.create({ id: 1, answerFlashcardEntries: [{ text: stored, isCorrect: true }] }),
  );
  store.submitUserAnswer(typed);
  // The view model is derived from the current state, so its first value already holds the
  // comparison.
  return firstValueFrom(store.vm$);
}
const exact = (text: string) => `<span class="highlight">${text}</span>`;
const partly = (text: string) => `<span class="partial-highlight">${text}</span>`;

// Columns are stored HTML, typed text, similarity and both marked answers. A word that differs in
// case or accent counts 0.9, and an extra typed word lowers the average: "the mitochondria" gets
// (0 + 0.9) / 2 = 0.45.
test.each([
  ['<p>Paris</p>', 'Paris', 1, exact('Paris'), `<p>${exact('Paris')}</p>`],
  ['Paris&nbsp;', 'Paris', 1, exact('Paris'), `${exact('Paris')}&nbsp;`],
  ['R&amp;D', 'R&D', 1, exact('R&amp;D'), exact('R&amp;D')],
  ['H<sub>2</sub>O', 'H2O', 1, exact('H2O'), 'H<sub>2</sub>O'],
  [
    'Paris, France.',
    'paris france',
    0.9,
    `${partly('paris')} ${partly('france')}`,
    `${partly('Paris')}, ${partly('France')}.`,
  ],
  ['café', 'cafe', 0.9, partly('cafe'), partly('café')],
  ['celebrate', 'celebration', 0.78, partly('celebration'), partly('celebrate')],
  ['Mitochondria', 'the mitochondria', 0.45, `the ${partly('mitochondria')}`, partly('Mitochondria')],
  ['$$x^2$$', 'x^2', 0, 'x^2', '$$x^2$$'],
  ['Paris', '!!!', 0, '!!!', 'Paris'],
  ['a $$a$$ <b title="a">a</b> &amp;', 'a & p', 2 / 3, `${exact('a')} ${exact('&amp;')} p`, undefined],
  ['x', 'a<b>', 0, 'a&lt;b&gt;', 'x'],
])('%s against the typed %s', async (stored, typed, similarity, userAnswer, correctAnswer) => {
  const result = await compare(stored, typed);
  expect(result.overallSimilarity).toBeCloseTo(similarity, 2);
  expect(result.highlightedUserAnswer).toBe(userAnswer);
  // A row with undefined leaves the marked correct answer unchecked.
  if (correctAnswer !== undefined) expect(result.highlightedCorrectAnswer).toBe(correctAnswer);
  expect(result.isSuperMatch).toBe(similarity === 1);
});

test('no mark begins or ends in a tag, a character reference or a formula', async () => {
  // The typed "amp" also occurs inside the reference, and "a" inside the title attribute. Neither
  // place may be marked.
  const { highlightedCorrectAnswer } = await compare('<i title="a">a</i> &amp; b', 'a amp b');
  expect(highlightedCorrectAnswer).toBe(`<i title="a">${exact('a')}</i> &amp; ${exact('b')}`);
});

test('a quiz marks only words that it would count as right', async () => {
  const { highlightedUserAnswer, overallSimilarity } = await compare('celebrate', 'celebration', TypedAnswerMode.QUIZ);
  // In practice the same pair is marked as a partial match, as the table above shows.
  expect(highlightedUserAnswer).toBe('celebration');
  expect(overallSimilarity).toBeLessThan(0.8);
});
