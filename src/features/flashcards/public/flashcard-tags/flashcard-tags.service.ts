import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { sortPredicateFirst } from '@/core/util/lists';
import { Flashcard } from '@/models/flashcard';
import { Tag } from '@/models/tag';

/** A tag on one card. */
export interface FlashcardTag extends Tag {
  /** False when only others have put it there. */
  readonly isSelfApplied: boolean;
}

/** Knows which tags a card shows, and in which order. */
@Injectable({ providedIn: 'root' })
export class FlashcardTagsService {
  private readonly authStore = inject(AuthStore);

  /** Those that the user has put on the card come first, and among them those that the user has made. */
  getFlashcardTags(
    flashcard: Pick<Flashcard, 'tagIds' | 'communityAppliedTagIds'> | undefined,
    studysetTags: readonly Tag[] | undefined,
    { onlySelfApplied = false }: { readonly onlySelfApplied?: boolean } = {},
  ): FlashcardTag[] {
    if (!flashcard || !studysetTags) return [];
    const { tagIds, communityAppliedTagIds } = flashcard;
    const tags = studysetTags
      .filter(({ id }) => tagIds.includes(id) || (!onlySelfApplied && communityAppliedTagIds.includes(id)))
      .map((tag) => ({ ...tag, isSelfApplied: tagIds.includes(tag.id) }));
    return sortPredicateFirst(this.sortOwnFirst(tags), ({ isSelfApplied }) => isSelfApplied);
  }

  /** Sorts the list itself. */
  sortOwnFirst<SomeTag extends Tag>(tags: SomeTag[]): SomeTag[] {
    const { userId } = this.authStore;
    return sortPredicateFirst(tags, ({ creator }) => creator === userId);
  }
}
