import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { Tag, TagContentType } from '@/models/tag';
import { TagNumbersService } from './tag-numbers.service';
import { TagsStoreFacade } from './tags-store.facade';
import { tagsFeature } from './tags.slice';

const { FLASHCARDS, EXERCISES } = TagContentType;

const tag = (id: number, flashcardCount = 1): Tag => ({ id, name: `Tag ${id}`, colorId: 0, flashcardCount });

describe('TagNumbersService', () => {
  let numbers: TagNumbersService;
  let store: TagsStoreFacade;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideStore({ [tagsFeature.name]: tagsFeature.reducer })] });
    numbers = TestBed.inject(TagNumbersService);
    store = TestBed.inject(TagsStoreFacade);
  });

  async function counts(studysetId = 4): Promise<string> {
    const { studysetTags, untaggedItemsCount } = await firstValueFrom(store.tags(studysetId, FLASHCARDS));
    return [...studysetTags.map(({ id, flashcardCount }) => `${id}:${flashcardCount}`), untaggedItemsCount].join(' ');
  }

  // Tag 10 is one of the parent's, which no card of the studyset has yet
  it.each<[string, () => void, string]>([
    ['a new card without tags', () => numbers.onFlashcardCreated(4, []), '2:1 3:0 7:1 2'],
    ['a new card with a tag', () => numbers.onFlashcardCreated(4, [2]), '2:2 3:0 7:1 1'],
    ['the first card with a tag of the parent', () => numbers.onFlashcardCreated(4, [10]), '2:1 3:0 7:1 10:1 1'],
    ['a card that goes', () => numbers.onFlashcardRemoved(4, [2], [2, 7]), '2:0 3:0 7:0 1'],
    [
      'more cards than were counted',
      () => numbers.onFlashcardsRemoved(4, Array(3).fill({ tagIds: [], communityAppliedTagIds: [] })),
      '2:1 3:0 7:1 0',
    ],
    ['other tags', () => numbers.onFlashcardUpdated(4, { previousTagIds: [2, 3], newTagIds: [3, 7] }), '2:0 3:0 7:2 1'],
    ['the last tag gone', () => numbers.onFlashcardUpdated(4, { previousTagIds: [2], newTagIds: [] }), '2:0 3:0 7:1 2'],
    ['a first tag', () => numbers.onFlashcardUpdated(4, { previousTagIds: [], newTagIds: [7] }), '2:1 3:0 7:2 0'],
    ['a tag that nobody knows', () => numbers.onFlashcardCreated(4, [99]), '2:1 3:0 7:1 1'],
  ])('counts %s', async (_, change, expected) => {
    const studysetTags = [tag(7), tag(2), tag(3, 0)];
    store.setTags(4, { allParentTags: [tag(10, 5)], studysetTags, untaggedItemsCount: 1 }, FLASHCARDS);
    store.setTags(4, { allParentTags: [], studysetTags: [tag(2, 8)], untaggedItemsCount: 3 }, EXERCISES);
    change();
    expect(await counts()).toBe(expected);
    expect(await firstValueFrom(store.tags(4, EXERCISES))).toMatchObject({ untaggedItemsCount: 3 });
  });

  it('does not take counts and new tags for tags that were fetched', async () => {
    expect(await counts()).toBe('0');
    numbers.onFlashcardCreated(4, []);
    store.setTag(4, tag(-1), FLASHCARDS);
    expect(await counts()).toBe('-1:1 1');
    expect(await firstValueFrom(store.tagsLoaded(4, FLASHCARDS))).toBe(false);
    store.setTags(4, { allParentTags: [], studysetTags: [] }, FLASHCARDS);
    expect(await firstValueFrom(store.tagsLoaded(4, FLASHCARDS))).toBe(true);
    expect(await firstValueFrom(store.tagsLoaded(4, EXERCISES))).toBe(false);
  });
});
