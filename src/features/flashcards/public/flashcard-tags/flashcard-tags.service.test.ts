/*
 * Checks which tags a card shows and in what order, for a user who made tags 11 and 13.
 */
import { TestBed } from '@angular/core/testing';
import { AuthStore } from '@/core/auth/auth.store';
import { FlashcardTagsService } from './flashcard-tags.service';

const ME = 1;
const tags = [
  { id: 10, creator: 2 },
  { id: 11, creator: ME },
  { id: 12, creator: 2 },
  { id: 13, creator: ME },
  { id: 14, creator: 2 },
].map((tag) => ({ ...tag, name: `${tag.id}`, colorId: 0, flashcardCount: 0 }));

// Tag 14 is not on the card and 99 is not in the studyset, so neither shows. Own tags first gives
// 11, 13, 10, 12; self-applied first then gives 13, 12, 11, 10.
it.each([
  ['own ones on the card first, then what others have put there', {}, [13, 12, 11, 10]],
  ['only what the user has put there', { onlySelfApplied: true }, [13, 12]],
])('a card shows %s', (_, options, ids) => {
  TestBed.inject(AuthStore).setAuthData({ id: ME, token: '' });
  const flashcard = { tagIds: [12, 13, 99], communityAppliedTagIds: [10, 11, 12] };
  const shown = TestBed.inject(FlashcardTagsService).getFlashcardTags(flashcard, tags, options);
  expect(shown.map(({ id }) => id)).toEqual(ids);
});
