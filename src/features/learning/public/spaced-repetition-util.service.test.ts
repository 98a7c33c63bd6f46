/*
 * Runs a studyset's counts through getProgressSections and compares the two whole percents that
 * come out, resting learned cards first and due cards second.
 */
import { StudysetFactory } from '@/models/studyset.factory';
import { SpacedRepetitionUtilService } from './spaced-repetition-util.service';

// The second row has shares of 49.5 and 50.5, which would round to 50 and 51. Their remainders are
// equal, so the learned share goes up and the other down.
it.each([
  ['cards that are due do not count as resting', { flashcardCount: 50, flashcardTrashCount: 10 }, 12, 4, [20, 10]],
  ['halves are not rounded beyond the whole', { flashcardCount: 200 }, 200, 101, [50, 50]],
  ['the larger remainder is rounded up', { flashcardCount: 1000 }, 1000, 506, [49, 51]],
  ['there may be no cards at all', { flashcardCount: 0 }, 0, 0, [0, 0]],
  ['learned cards may just have been hidden', { flashcardCount: 10, flashcardTrashCount: 5 }, 10, 0, [100, 0]],
])(
  'the ring of learned cards is never more than full: %s',
  (_case, counts, learnedCount, repetitionCount, expected) => {
    const studyset = StudysetFactory.create({ ...counts, learnedCount, repetitionCount });
    const sections = SpacedRepetitionUtilService.getProgressSections(studyset);
    expect(sections.map(({ progress }) => progress)).toEqual(expected);
  },
);
