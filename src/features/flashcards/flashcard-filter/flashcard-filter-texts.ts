import { FlashcardLocation } from '@/models/flashcard-filter-settings';

/** Keys of the texts that differ between the places where the dialog opens. */
export interface FlashcardFilterTexts {
  readonly heading: string;
  readonly confirm: string;
  readonly reset: string;
}

/** The learning modes are being renamed for some users. */
export function getFlashcardFilterTexts(location: FlashcardLocation, hasNewNames: boolean): FlashcardFilterTexts {
  switch (location) {
    case FlashcardLocation.LIST:
    case FlashcardLocation.CONSUMER_STUDYSET:
      return {
        heading: 'FILTER.FLASHCARD_FILTER_TEXT',
        confirm: 'FLASHCARDS.SHOW',
        reset: 'SEARCH_FILTER.CLEAR_FILTERS',
      };
    case FlashcardLocation.QUIZ:
      return {
        heading: hasNewNames ? 'FLASHCARD_QUIZ.AB_SETTINGS' : 'FLASHCARD_QUIZ.SETTINGS',
        confirm: hasNewNames ? 'SMART_EXAM.AB_SETTINGS_CONFIRM_BUTTON' : 'SMART_EXAM.SETTINGS_CONFIRM_BUTTON',
        // Has no reset button
        reset: '',
      };
    default:
      return {
        heading: hasNewNames ? 'FILTER.AB_LEARNING_SETTINGS' : 'FILTER.LEARNING_SETTINGS',
        confirm: 'FLASHCARDS.SETTINGS_SAVE',
        reset: 'FLASHCARDS.SETTINGS_RESET',
      };
  }
}
