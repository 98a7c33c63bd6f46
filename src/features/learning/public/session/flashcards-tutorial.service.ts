/*
 * Builds the two tutorial cards from translated texts and animated images, and links them to the
 * contextual tutorial STUDY_FLASHCARDS. Start, completion and tracking all go through
 * ContextualTutorialService, so no progress is kept here.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ContextualTutorialId } from '@/features/guidance/public/contextual-tutorial-id';
import { ContextualTutorialService } from '@/features/guidance/public/contextual-tutorial.service';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FIRST_TUTORIAL_FLASHCARD_ID, SECOND_TUTORIAL_FLASHCARD_ID } from '@/models/flashcard-type';
import { FlashcardFactory } from '@/models/flashcard.factory';

const CATEGORY = 'flip_swipe_flashcard';

/** The two cards on which a new user learns to turn and to swipe. */
@Injectable({ providedIn: 'root' })
export class FlashcardsTutorialService {
  private readonly contextualTutorialService = inject(ContextualTutorialService);
  private readonly translationService = inject(TranslationService);

  /**
   * Uses contextualTutorialService while the fields are being set up, so it has to stay below that
   * one.
   */
  readonly tutorialStart$ = this.contextualTutorialService.on(ContextualTutorialId.STUDY_FLASHCARDS);

  isCompleted(): boolean {
    return this.contextualTutorialService.isCompleted(ContextualTutorialId.STUDY_FLASHCARDS);
  }
  markCompleted(): void {
    this.contextualTutorialService.markCompleted(ContextualTutorialId.STUDY_FLASHCARDS);
  }

  /** Nothing for the ids of other cards. */
  getTutorialFlashcard(id: number | undefined): Flashcard | undefined {
    // Makes a new card on each call and looks its texts up again, so callers should compare ids
    // and not objects.
    switch (id) {
      // The question side asks for a tap, and the answer side that this reveals asks for a swipe
      // to the right.
      case FIRST_TUTORIAL_FLASHCARD_ID:
        return FlashcardFactory.create({
          id,
          questionFlashcardEntry: this.createSide('SWIPE_TUTORIAL.FLIP', 'tap'),
          answerFlashcardEntries: [this.createSide('SWIPE_TUTORIAL.SWIPE_RIGHT', 'swipe-right')],
        });
      // Only the question side is set here, because this card teaches the swipe to the left
      // without a turn first.
      case SECOND_TUTORIAL_FLASHCARD_ID:
        return FlashcardFactory.create({
          id,
          questionFlashcardEntry: this.createSide('SWIPE_TUTORIAL.SWIPE_LEFT', 'swipe-left'),
        });
      default:
        return undefined;
    }
  }

  trackView(): void {
    this.contextualTutorialService.trackView({ category: CATEGORY });
  }
  trackInteraction(action: 'flip' | 'swipe'): void {
    this.contextualTutorialService.trackInteraction({ action, category: CATEGORY });
  }

  /**
   * The gesture is the name of a file in assets/gifs without its ending. The image has an empty
   * alt text because the heading already says what to do.
   */
  private createSide(textKey: string, gesture: string): FlashcardEntry {
    const text = this.translationService.get(textKey);
    return {
      text: `<div class="tutorial-flashcard"><h4>${text}</h4><img src="assets/gifs/${gesture}.gif" alt=""></div>`,
      isCorrect: true,
    };
  }
}
