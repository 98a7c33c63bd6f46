/*
 * Checks what is saved after the tag modal closes and what the store shows if saving fails. A fake
 * modal controller plays the user: it calls the delegate while the modal is being created, so the
 * change is known before the modal is answered. The flashcards store is real, while the data
 * service and the toast are mocks shared by all cases.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { EMPTY, Observable, firstValueFrom, of, throwError } from 'rxjs';
import { sleep } from '@/core/util/functions';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { flashcardsFeature } from '@/data/store/flashcards/flashcards.slice';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { createFakeModal } from '@/ui/overlays/fake-modal.testing';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { UtilsService } from '@/ui/overlays/utils.service';
import { TagInputModalProps, TagInputModalService } from './tag-input-modal.service';

const studyset = StudysetFactory.create({ id: 1 });
/**
 * Tag 99 is not among the tags passed to `showModal()`, so the modal cannot know it. Tag 11 was
 * put there by others.
 */
const flashcard = FlashcardFactory.create({ id: 7, tagIds: [10, 99], communityAppliedTagIds: [11] });
const tag = (id: number) => ({ id, name: `${id}`, colorId: 0, flashcardCount: 1 });

describe('changed tags of a card', () => {
  const updateFlashcardTags =
    vi.fn<(studyset: Studyset, flashcard: Flashcard, ids: readonly number[]) => Observable<void>>();
  const showToastMessage = vi.fn();

  /** As the modal does it when the user adds a tag, or closes it as it was. */
  async function change({ adds }: { readonly adds?: number }): Promise<void> {
    // Clears the calls of the case before. The return value that a test sets before calling
    // `change()` survives this.
    vi.clearAllMocks();
    const create = async ({ componentProps }: { componentProps: TagInputModalProps }) => {
      const { delegate, tags } = componentProps;
      // Passes the whole new list, as the delegate expects. For 12 that is 12, 10, 11.
      if (adds) delegate.setTagsFromModal([{ ...tag(adds), isSelfApplied: true }, ...tags]);
      return createFakeModal();
    };
    const dataService = { updateFlashcardTags };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [flashcardsFeature.name]: flashcardsFeature.reducer }),
        { provide: FlashcardDataServiceDirectory, useValue: { getDataServiceForStudysetId: () => dataService } },
        { provide: ModalController, useValue: { create } },
        { provide: UtilsService, useValue: { showToastMessage } },
      ],
    });
    // The screen shows the new ones at once
    TestBed.inject(FlashcardsStoreFacade).setFlashcard(studyset.id, { ...flashcard, tagIds: [12, 10, 99] });
    // Gets the card with its old tags 10 and 99, while the store already has 12 as well. The old
    // ones are what a failure has to bring back.
    await TestBed.inject(TagInputModalService).showModal(studyset, flashcard, [tag(10), tag(11), tag(12)], 'edit');
    // `showModal()` does not wait for the saving, so this gives it time to finish before the
    // checks.
    await sleep(0);
  }
  const shownIds = async () =>
    (await firstValueFrom(TestBed.inject(FlashcardsStoreFacade).flashcardById(studyset.id, flashcard.id))).tagIds;

  it('keep those that the modal does not know', async () => {
    updateFlashcardTags.mockReturnValue(of(undefined));
    await change({ adds: 12 });
    // From 12, 10, 11 the last is left out as not self-applied, and the unknown 99 is appended.
    expect(updateFlashcardTags).toHaveBeenCalledExactlyOnceWith(studyset, flashcard, [12, 10, 99]);
    expect(await shownIds()).toEqual([12, 10, 99]);
  });

  // An observable that ends without a value counts as a failure too, not just one that throws.
  it.each([
    ['fails', throwError(() => new Error('500'))],
    ['gets no answer', EMPTY],
  ])('are taken back when saving %s', async (_, answer$) => {
    updateFlashcardTags.mockReturnValue(answer$);
    await change({ adds: 12 });
    expect(await shownIds()).toEqual([10, 99]);
    expect(showToastMessage).toHaveBeenCalledOnce();
  });

  // The delegate is not called here, so there is no changed list and nothing to save.
  it('are only saved when there are any', async () => {
    await change({});
    expect(updateFlashcardTags).not.toHaveBeenCalled();
  });
});
