/*
 * Checks that kept drafts stay findable when local ids give way to server ids, and that they
 * belong to one user. The steps build on each other, as all of them work on the same stored
 * drafts.
 */
import { TestBed } from '@angular/core/testing';
import { AuthStore } from '@/core/auth/auth.store';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { CreateFlashcardFormService } from '../flashcard-form/create-flashcard-form.service';
import { FlashcardDraftsService } from './flashcard-drafts.service';

const logIn = (id: number) => TestBed.inject(AuthStore).setAuthData({ id, token: '' });

test('a draft follows its studyset, card and tags to the ids of the server, and shows to nobody else', () => {
  logIn(1);
  const service = TestBed.inject(FlashcardDraftsService);
  // Of the two tags only -3 gets a new id, so the list must become [30, 4] with its order kept.
  const value = { ...TestBed.inject(CreateFlashcardFormService).initForm().getRawValue(), tagIds: [-3, 4] };
  service.keep({ studysetId: -7, flashcardId: -2, basis: '', value });
  service.keep({ studysetId: -7, basis: '', value });
  const ids = { studysets: new Map([[-7, 70]]), flashcards: new Map([[-2, 20]]), tags: new Map([[-3, 30]]) };
  TestBed.inject(ServerIdsService).announce(ids);
  // An editor that has not heard of it
  service.keep({ studysetId: -7, basis: 'later', value });
  expect(service.find({ studysetId: 70 })?.basis).toBe('later');
  expect(service.find({ studysetId: 70, flashcardId: 20 })?.value.tagIds).toEqual([30, 4]);
  // The drafts stay in storage but are not returned to user 2, so user 1 finds them again
  // afterwards.
  logIn(2);
  expect(service.find({ studysetId: 70 })).toBeUndefined();
  logIn(1);
  service.forget({ studysetId: 70 });
  expect(service.find({ studysetId: 70 })).toBeUndefined();
  // Owners are compared by studyset and card, so forgetting the new card leaves the draft of card
  // 20 alone.
  expect(service.find({ studysetId: 70, flashcardId: 20 })).toBeDefined();
});
