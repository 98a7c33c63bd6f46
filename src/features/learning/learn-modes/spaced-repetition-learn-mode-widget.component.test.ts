/*
 * Checks what the spaced repetition card shows and which output a click on it triggers, for
 * different states of a studyset. show() builds the component, records its events by name and
 * returns the host element with a helper for reading text. The tests then compare sign, name and
 * description, click, and look at the recorded names.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { SpacedRepetitionLearnModeWidgetComponent } from './spaced-repetition-learn-mode-widget.component';

/**
 * Kept as literal names so that they can index the component instance. An empty record means that
 * none of these four has fired.
 */
const outputs = [
  'startSpacedRepetition',
  'spacedRepetitionLearnModeButtonClick',
  'spacedRepetitionReviewModeButtonClick',
  'spacedRepetitionOptionsClick',
] as const;

/**
 * One minute short of full days: inDays(0) lies a minute in the past and is therefore due, while
 * inDays(14) is 13 days, 23 hours and 59 minutes ahead and is expected to read as 14 days.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000 - 60_000).toISOString();

/**
 * Spaced repetition counts as started unless the studyset given says otherwise. Further inputs are
 * merged last, so they could even replace the studyset.
 */
function show(studyset: Partial<Studyset>, inputs: Readonly<Record<string, unknown>> = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTexts({
        // Drops the first three parts of a key and appends the count. A key of three parts or
        // fewer would become empty and is kept whole, as in GLOBAL.DAYS_INTERVAL 14.
        get: (key, { count } = {}) => `${key.split('.').slice(3).join('.') || key} ${count ?? ''}`.trim(),
      }),
      { provide: SHOULD_RENAME_LEARN_MODES, useValue: signal(false) },
    ],
  });
  const fixture = TestBed.createComponent(SpacedRepetitionLearnModeWidgetComponent);
  const values = {
    studyset: StudysetFactory.create({ id: 1, isSpacedRepetitionStarted: true, ...studyset }),
    ...inputs,
  };
  for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
  const emitted: string[] = [];
  // Subscribed before the first rendering and the click, so nothing emitted by them is missed.
  for (const name of outputs) fixture.componentInstance[name].subscribe(() => emitted.push(name));
  fixture.detectChanges();
  const card = fixture.nativeElement as HTMLElement;
  // Collapses the line breaks of the template into single spaces. A missing element gives
  // undefined, an empty one an empty string, so the rows that expect '' also require the element
  // to exist.
  const text = (selector: string) => card.querySelector(selector)?.textContent?.replace(/\s+/g, ' ').trim();
  return { card, emitted, text };
}

// Each row holds the studyset, then the expected sign, name and description, then the outputs
// expected after one click. In the third row 3 of 10 cards are hidden, which leaves 7 against 9
// learned, and the sign must still read +0 and not go below zero.
test.each([
  [
    'cards that are due come before new ones',
    { flashcardCount: 8, repetitionCount: 3, unlearnedCount: 5, learnedCount: 3, nextRepetition: inDays(0) },
    ['3', 'REVIEW.TITLE', 'REVIEW.READY'],
    ['spacedRepetitionReviewModeButtonClick'],
  ],
  [
    'the next review is days away',
    { flashcardCount: 100, flashcardTrashCount: 2, unlearnedCount: 3, learnedCount: 95, nextRepetition: inDays(14) },
    ['+3', 'REVIEW.LEARN_FLASHCARDS', 'REVIEW.NEXT_REVIEW_IN GLOBAL.DAYS_INTERVAL 14'],
    ['spacedRepetitionLearnModeButtonClick'],
  ],
  [
    'learned cards that have just been hidden count on both sides',
    { flashcardCount: 10, flashcardTrashCount: 3, unlearnedCount: 1, learnedCount: 9 },
    ['+0', 'REVIEW.LEARN_FLASHCARDS', 'DESCRIPTION'],
    ['spacedRepetitionLearnModeButtonClick'],
  ],
  [
    'there is nothing to do, and the next review has a date',
    { flashcardCount: 8, learnedCount: 8, nextRepetition: '2999-05-07T10:00:00Z' },
    ['', 'ALL_LEARNED', 'REVIEW.NEXT_REVIEW 05/07/2999'],
    [],
  ],
  [
    'it has not been started',
    { flashcardCount: 8, unlearnedCount: 8, isSpacedRepetitionStarted: false },
    ['', 'TITLE', 'DESCRIPTION'],
    ['startSpacedRepetition'],
  ],
])('%s', (_, studyset, texts, expected) => {
  const { card, emitted, text } = show(studyset);
  expect([text('.sign'), text('.name'), text('p')]).toEqual(texts);
  card.click();
  expect(emitted).toEqual(expected);
});

test('the ring shows what is learned, and in another colour what the next session adds', () => {
  // 20 of 100 cards are learned and the next session adds 10 of the 80 unlearned ones, so the two
  // sections reach 20 + 10 = 30.
  const { card } = show({ flashcardCount: 100, learnedCount: 20, unlearnedCount: 80 }, { chunkSize: 10 });
  const ring = card.querySelector('ui-circle-multiple-progressbar')!;
  expect(ring.querySelectorAll('.section')).toHaveLength(2);
  expect(ring.getAttribute('aria-valuenow')).toBe('30');
});

test('without a connection neither the card nor its options do anything', () => {
  const { card, emitted, text } = show({ flashcardCount: 8, unlearnedCount: 8 }, { isOffline: true });
  // The options are clicked before the card, and a single check afterwards covers both clicks.
  card.querySelector<HTMLElement>('.options')!.click();
  card.click();
  expect(emitted).toEqual([]);
  expect(text('p')).toBe('OFFLINE.BUTTON');
});
