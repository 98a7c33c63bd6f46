import { Json } from '@/core/util/key-mapping';
import { Flashcard } from './flashcard';

/** One page of flashcards as the backend hands them out. */
export interface FlashcardChunk {
  readonly flashcards: readonly Flashcard[];
  /** How many cards match in all. */
  readonly totalCount: number;
  readonly pageNumber?: number;
  /** Where the next page starts; empty after the last one. */
  readonly nextPageCursor?: string;
}

export const FlashcardChunk = {
  fromJson(json: Json): FlashcardChunk {
    const next = json['next'] as string | null | undefined;
    return {
      flashcards: Flashcard.listFromJson(json),
      totalCount: json['count'] as number,
      pageNumber: (json['page'] as number | null) ?? undefined,
      nextPageCursor: next ? (new URL(next).searchParams.get('cursor') ?? undefined) : '',
    };
  },
};
