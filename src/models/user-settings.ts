import { Json, KeyMapping, fromJsonWithKeyMapping, toJsonWithKeyMapping } from '@/core/util/key-mapping';

/** Settings that follow the user from device to device. */
export interface UserSettings {
  /** Stored form of the order mode. */
  readonly flashcardOrder?: number;
  /** Stored form of the creator mode. */
  readonly flashcardCreatorMode?: string;
  /** How many cards are learned before the first advertisement. */
  readonly flashcardAdOffset?: number;
  /** How many cards are learned between two advertisements. */
  readonly flashcardAdInterval?: number;
  readonly onlySelfAppliedTags?: boolean;
  readonly flashcardAnimations?: boolean;
  /** Stored form of the rating filter. */
  readonly flashcardFilter?: readonly boolean[];
  readonly downloadViaMobileNetwork?: boolean;
  /** The rating filter of document pages, in the same form. */
  readonly slidesFilter?: readonly boolean[];
  readonly disableFeedback?: boolean;
  readonly allFlashcardsShowAnswers?: boolean;
  readonly documentAdInterval?: number;
  /** Questions in a quiz. */
  readonly quizQuantity: number;
  /** Whether the study plan sends reminders. */
  readonly learningPlanEnabled?: boolean;
  /** Cards in a cycle of spaced repetition. */
  readonly spacedRepetitionChunkSize?: number;
  /** Name that the backend has for the order mode. */
  readonly spacedRepetitionOrderMode?: string;
}

export const UserSettingsKeyMapping: KeyMapping<UserSettings> = {
  flashcardOrder: 'flashcard_order',
  flashcardCreatorMode: 'flashcard_creator_mode',
  flashcardAdOffset: 'flashcard_ad_offset',
  flashcardAdInterval: 'flashcard_ad_interval',
  onlySelfAppliedTags: 'only_self_applied_tags',
  flashcardAnimations: 'animate_flashcard',
  flashcardFilter: 'flashcard_filter',
  downloadViaMobileNetwork: 'download_via_mobile_network',
  slidesFilter: 'slides_filter',
  disableFeedback: 'disable_hotjar',
  allFlashcardsShowAnswers: 'all_flashcards_show_answers',
  documentAdInterval: 'document_ad_interval',
  quizQuantity: 'quiz_quantity',
  learningPlanEnabled: 'learning_plan_enabled',
  spacedRepetitionChunkSize: 'sr_flashcards_per_cycle_quantity',
  spacedRepetitionOrderMode: 'sr_flashcards_order',
};

export const UserSettings = {
  fromJson: (json: Json): UserSettings =>
    fromJsonWithKeyMapping<UserSettings>({
      json,
      keyMapping: UserSettingsKeyMapping,
      fallbacks: { quizQuantity: 30 },
    }),

  /** Of some settings only these. */
  toJson: (settings: Partial<UserSettings>): Json => toJsonWithKeyMapping(settings, UserSettingsKeyMapping),
};
