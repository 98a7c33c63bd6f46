/*
 * Types for the content of a flashcard being saved, with an optional AI source when the card is
 * new.
 */
import { AiGeneratedSource } from './ai-generated-source';
import { FlashcardEntry } from './flashcard';
import { FlashcardImage } from './flashcard-image';
import { SharedState } from './shared-state';

/** What the editor writes. */
export interface FlashcardEditData {
  readonly questionHtml: string;
  readonly answerFlashcardEntries: readonly FlashcardEntry[];
  readonly sharedState: SharedState;
  readonly flashcardImages: readonly FlashcardImage[];
  readonly tagIds: readonly number[];
  /** HTML. */
  readonly solution: string;
  /** HTML. */
  readonly hints: readonly string[];
}

/**
 * The one added field is optional, so plain edit data can be passed as a creation too.
 */
export interface FlashcardCreation extends FlashcardEditData {
  readonly aiGeneratedSource?: AiGeneratedSource;
}
