/*
 * Runs the service against a real store that holds a studyset and its subtopic with equal counts,
 * then checks which counts differ from the start. Since only differences are compared, a count
 * that moves without being expected fails a test just as a missing change does.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { FeedbackState } from '@/models/feedback-state';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { StudysetNumbersService } from './studyset-numbers.service';
import { StudysetsStoreFacade } from './studysets-store.facade';
import { studysetsFeature } from './studysets.slice';

const { BAD, MEDIUM, GOOD, HIDDEN, UNRATED } = FeedbackState;

/**
 * Two counts sit at their limits: the trash already equals the number of cards, and the medium
 * count is 0. Changes that would push them further must not show.
 */
const counts = {
  flashcardCount: 5,
  flashcardGoodCount: 1,
  flashcardMediumCount: 0,
  flashcardBadCount: 1,
  flashcardUnseenCount: 2,
  flashcardTrashCount: 5,
  flashcardRatingsCounter: 9,
  unlearnedCount: 3,
};
const parent = { id: 1 };
const subtopic = { id: 2, parentId: 1 };

describe('StudysetNumbersService', () => {
  let numbers: StudysetNumbersService;
  let store: StudysetsStoreFacade;

  beforeEach(() => {
    // The id 99 used below is not in the store, which makes the service log a warning.
    vi.spyOn(console, 'warn').mockReturnValue();
    TestBed.configureTestingModule({
      providers: [provideStore({ [studysetsFeature.name]: studysetsFeature.reducer })],
    });
    numbers = TestBed.inject(StudysetNumbersService);
    store = TestBed.inject(StudysetsStoreFacade);
    store.setStudysets([parent, subtopic].map((place) => StudysetFactory.create({ ...place, ...counts })));
  });

  /** What has changed in the counts. */
  async function changes(id: number): Promise<Partial<Studyset>> {
    const studyset = await firstValueFrom(store.studysetById(id));
    const names = Object.keys(counts) as (keyof typeof counts)[];
    return Object.fromEntries(
      names.filter((name) => studyset[name] !== counts[name]).map((name) => [name, studyset[name]]),
    );
  }

  // Hiding the BAD card shows no change in the trash, as 5 + 1 is capped at 5 cards. Leaving
  // MEDIUM shows none either, as 0 - 1 stops at 0.
  it.each<[string, FeedbackState, FeedbackState, Partial<Studyset>]>([
    ['seen and known', UNRATED, GOOD, { flashcardUnseenCount: 1, flashcardGoodCount: 2, flashcardRatingsCounter: 10 }],
    ['hidden, which is no rating', BAD, HIDDEN, { flashcardBadCount: 0 }],
    ['shown again', HIDDEN, UNRATED, { flashcardTrashCount: 4, flashcardRatingsCounter: 10 }],
    ['of a wrong count', MEDIUM, BAD, { flashcardBadCount: 2, flashcardRatingsCounter: 10 }],
  ])('counts a card that is %s once in each of its studysets', async (_, previous, next, expected) => {
    // The subtopic's own id comes twice but counts once, and the unknown 99 does not keep 1 from
    // its update.
    numbers.updateFlashcardNumbers(subtopic, [2, 99, 1], previous, next);
    expect(await changes(1)).toEqual(expected);
    expect(await changes(2)).toEqual(expected);
  });

  it('counts new cards in the studyset and, unless told otherwise, in its parent', async () => {
    numbers.incrementFlashcardsCount(subtopic, 3);
    // Reaches the subtopic only, which ends at 5 + 3 + 1 = 9 cards while the parent stays at 8.
    numbers.incrementFlashcardsCount(subtopic, 1, false);
    expect(await changes(1)).toEqual({ flashcardCount: 8, unlearnedCount: 6 });
    expect(await changes(2)).toEqual({ flashcardCount: 9, unlearnedCount: 7 });
  });

  it('takes removed cards out of the counts in one update for each studyset', async () => {
    const states: number[] = [];
    // Records each value, so that an update for each rating would show up as 5, 4, 2.
    store.studysetById(1).subscribe(({ flashcardCount }) => states.push(flashcardCount));
    const flashcards = [MEDIUM, BAD, BAD].map((feedbackState) => ({ studysetIds: [1, 2], feedbackState }));
    numbers.decrementFlashcardsCountBy(subtopic, flashcards);
    numbers.decrementFlashcardsCountBy(subtopic, flashcards, { onlyUpdateSelf: true });
    expect(states).toEqual([5, 2]);
    expect(await changes(1)).toEqual({ flashcardCount: 2, flashcardBadCount: 0 });
    // The first call leaves 5 - 3 = 2 cards, and the second takes three more, which stops at 0.
    expect(await changes(2)).toEqual({ flashcardCount: 0, flashcardBadCount: 0 });
  });
});
