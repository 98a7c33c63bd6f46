import { FeedbackState } from '@/models/feedback-state';
import { AD_FLASHCARD_ID } from '@/models/flashcard-type';
import { getRatingOutcome, goToNextFlashcard, rateCurrentFlashcard, startRun } from './repetition-run';

const {
  SPACED_REPETITION_NO: no,
  SPACED_REPETITION_HARD: hard,
  SPACED_REPETITION_GOOD: good,
  SPACED_REPETITION_EASY: easy,
} = FeedbackState;
const ad = AD_FLASHCARD_ID;
const never = () => false;

/** Rates whatever card comes, always the same way for each, until the run is over. */
function play(ratings: Readonly<Record<number, readonly FeedbackState[]>>, { isReview = false, isAdDue = never } = {}) {
  let run = startRun(Object.keys(ratings).map(Number), isAdDue);
  const left = new Map(Object.entries(ratings).map(([id, list]) => [Number(id), [...list]]));
  const shown: number[] = [];
  const pills: string[] = [];
  const learned: number[] = [];
  for (let id; (id = run.flashcardIds[run.currentFlashcardIndex]); run = goToNextFlashcard(run, isAdDue)) {
    shown.push(id);
    if (id === ad) continue;
    const { status } = run.progressChunkItems.find(({ flashcardId }) => flashcardId === id)!;
    const outcome = getRatingOutcome(left.get(id)!.shift()!, { isReview, status })!;
    run = rateCurrentFlashcard(run, outcome);
    pills.push(run.progressChunkItems.map(({ flashcardId, status: now }) => `${flashcardId} ${now}`).join());
    if (outcome.isFirstLearned) learned.push(id);
    expect(run.progressChunkItems.map(({ isCompleted }) => isCompleted)).toEqual(
      run.progressChunkItems.map(
        (_, index) => index < run.progressChunkItems.filter((pill) => pill.isCompleted).length,
      ),
    );
  }
  expect(run.progressChunkItems.every(({ isCompleted }) => isCompleted)).toBe(true);
  return { shown, learned, lastStatuses: pills.at(-1), pills };
}

describe('RepetitionRun', () => {
  it.each([
    ['easy', [easy], ['perfect']],
    ['good twice', [good, good], ['good-once', 'good']],
    ['good after a wrong answer three times', [no, good, good, good], ['wrong', 'unseen', 'good-once', 'good']],
    ['hard, then good twice', [hard, good, good], ['not-sure', 'good-once', 'good']],
    ['hard between two good answers', [good, hard, good, good], ['good-once', 'not-sure', 'good-once', 'good']],
  ])('learns a card that is %s', (_, ratings, statuses) => {
    const { learned, pills } = play({ 1: ratings });
    expect(pills).toEqual(statuses.map((status) => `1 ${status}`));
    expect(learned).toEqual([1]);
  });

  it('finishes a reviewed card with any answer but no', () => {
    const { shown, learned, lastStatuses } = play({ 1: [hard], 2: [good], 3: [easy] }, { isReview: true });
    expect([shown, learned, lastStatuses]).toEqual([[1, 2, 3], [], '1 not-sure,2 good,3 perfect']);
    expect(getRatingOutcome(no, { isReview: true, status: 'unseen' })).toEqual({ status: 'wrong', returnsIn: 4 });
  });

  it('brings a wrong card back after three others, or last, and every other one at the end', () => {
    const wrongFirst = play({ 1: [no, easy], 2: [easy], 3: [easy], 4: [easy], 5: [easy] });
    expect(wrongFirst.shown).toEqual([1, 2, 3, 4, 1, 5]);
    expect(wrongFirst.pills[0]).toBe('2 unseen,3 unseen,4 unseen,1 wrong,5 unseen');
    expect(play({ 1: [easy], 2: [no, easy], 3: [easy] }).shown).toEqual([1, 2, 3, 2]);
    expect(play({ 1: [good, good], 2: [hard, easy], 3: [easy] }).shown).toEqual([1, 2, 3, 1, 2]);
    expect(play({ 1: [no, easy] }).shown).toEqual([1, 1]);
  });

  it('shows advertisements between cards without counting them as places, also after the last card', () => {
    const dueAt = (...steps: readonly number[]) => {
      let step = 0;
      return () => steps.includes(++step);
    };
    const cards = { 1: [no, easy], 2: [easy], 3: [easy], 4: [easy], 5: [easy] };
    expect(play(cards, { isAdDue: dueAt(1, 2) }).shown).toEqual([1, ad, ad, 2, 3, 4, 1, 5]);
    expect(play({ 1: [easy], 2: [easy] }, { isAdDue: dueAt(2, 3) }).shown).toEqual([1, 2, ad, ad]);
  });
});
