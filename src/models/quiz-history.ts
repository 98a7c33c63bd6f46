/*
 * Converts finished quizzes between the backend's JSON and the model used here, and turns a quiz's
 * filter settings into the settings kept with its result. An entry nests its settings under
 * `settings_data`, so `QuizHistory` hands that object to the settings mapper in both directions.
 * The studyset id is not read from the entry: the caller passes it in.
 */
import { Json, fromJsonWithKeyMapping, mapperOf, readList } from '@/core/util/key-mapping';
import { FeedbackState } from './feedback-state';
import { FeedbackStateFilterConverter } from './feedback-state-filter';
import { FlashcardCreatorMode } from './flashcard-creator-mode';
import { FlashcardFilterSettings } from './flashcard-filter-settings';
import { FlashcardQuestionType } from './flashcard-question-type';

/** What the quiz asked, as the backend names it. */
export interface QuizHistorySettings {
  readonly quantity: number;
  readonly ratings: readonly string[];
  readonly questionTypes: readonly string[];
  readonly filterTagIds: readonly number[];
  readonly createdBy: 'self' | 'all';
}

/** The result of a quiz that was taken to its end. */
export interface QuizHistory {
  readonly id: number;
  /** In percent. */
  readonly score: number;
  readonly progressState?: unknown;
  readonly createdAt: string;
  readonly settings: QuizHistorySettings;
  readonly studysetId: number;
}

const SettingsMapper = mapperOf<QuizHistorySettings>({
  quantity: 'number_of_flashcards',
  ratings: 'rating',
  questionTypes: 'question_types',
  filterTagIds: 'tags',
  createdBy: 'created_by',
});

export const QuizHistorySettings = {
  ...SettingsMapper,
  // Turns numeric states and types into lower-case names, so each has to be a value of its
  // constant object. A missing quantity becomes 0, missing lists become empty, and a creator mode
  // other than OWN, or none, becomes 'all'.
  fromFilterSettings: (settings: FlashcardFilterSettings): QuizHistorySettings => ({
    quantity: settings.quantity ?? 0,
    ratings: FeedbackStateFilterConverter.getActiveFilterStates(settings.feedbackStateFilter).map((state) =>
      getName(FeedbackState, state),
    ),
    questionTypes: (settings.questionTypes ?? []).map((type) => getName(FlashcardQuestionType, type)),
    filterTagIds: settings.filterTagIds ?? [],
    createdBy: settings.creatorMode === FlashcardCreatorMode.OWN ? 'self' : 'all',
  }),
};

export const QuizHistory = {
  // Null or absent `settings_data` is replaced by an empty object, so the settings mapper has an
  // object to read.
  fromJson: (json: Json, studysetId: number): QuizHistory =>
    fromJsonWithKeyMapping<QuizHistory>({
      json,
      keyMapping: { id: 'id', score: 'score', progressState: 'change_state', createdAt: 'created_at' },
      overrides: { studysetId, settings: SettingsMapper.fromJson((json['settings_data'] ?? {}) as Json) },
    }),

  listFromJson: (json: unknown, studysetId: number): QuizHistory[] =>
    readList(json, (entry) => QuizHistory.fromJson(entry, studysetId)),

  /** Of a new one, which gets the rest from the server. */
  toJson: ({ score, settings }: Pick<QuizHistory, 'score' | 'settings'>): Json => ({
    score,
    settings_data: SettingsMapper.toJson(settings),
  }),
};

/** "multiple_choice" for the value of MULTIPLE_CHOICE. */
function getName(values: Readonly<Record<string, number>>, value: number): string {
  // Takes the first key whose value matches. The `!` holds only for a value that the object
  // contains; for another one `find` gives undefined and `toLowerCase` throws.
  return Object.keys(values)
    .find((name) => values[name] === value)!
    .toLowerCase();
}
