import { htmlToText } from '@/core/util/html';
import { Json, mapperOf, readList } from '@/core/util/key-mapping';
import { FeedbackState } from './feedback-state';
import { Flashcard } from './flashcard';

/** What ordering and filtering need of a flashcard, so that the phone can do both for a whole studyset. */
export interface FlashcardSkeleton {
  readonly flashcardId: number;
  /** Id of the user. */
  readonly creator?: number;
  /** Name of the creator's university. */
  readonly creatorUniversity?: string;
  /** Milliseconds since 1970. */
  readonly creationDate: number;
  readonly priority: number;
  readonly weightedAvgState: number;
  /** What the studyset's ratings counter showed when the card was last rated. */
  readonly lastFlashcardRatingsCounter: number;
  readonly rating: number;
  readonly state: FeedbackState;
  readonly tagIds: readonly number[];
  readonly communityAppliedTagIds: readonly number[];
  readonly studysetIds: readonly number[];
  /** Question and answers without markup. */
  readonly fullText: string;
}

export const FlashcardInitialValues = {
  INITIAL_FLASHCARD_RATINGS_COUNTER: 0,
  INITIAL_WEIGHTED_AVG_STATE: 1,
  INITIAL_PRIORITY: 0.84,
} as const;

const FlashcardSkeletonMapper = mapperOf<FlashcardSkeleton>(
  {
    flashcardId: 'id',
    creator: 'creator',
    creatorUniversity: 'creator_university',
    creationDate: 'creation_date',
    priority: 'priority',
    weightedAvgState: 'weighted_avg_state',
    lastFlashcardRatingsCounter: 'last_flashcard_ratings_counter',
    rating: 'rating',
    state: 'state',
    tagIds: 'tag_ids',
    communityAppliedTagIds: 'community_applied_tag_ids',
    studysetIds: 'studysets',
    fullText: 'answer_question_text',
  },
  { communityAppliedTagIds: [] },
);

/** The backend may write the date as text, while cards made on this phone are sorted among the others. */
function fromJson(json: Json): FlashcardSkeleton {
  const skeleton = FlashcardSkeletonMapper.fromJson(json);
  const { creationDate } = skeleton;
  return typeof creationDate === 'number' ? skeleton : { ...skeleton, creationDate: Date.parse(creationDate) || 0 };
}

export const FlashcardSkeleton = {
  ...FlashcardSkeletonMapper,
  fromJson,
  listFromJson: (json: unknown): FlashcardSkeleton[] => readList(json, fromJson),
};

export const FlashcardSkeletonFactory = {
  /** Of a card that was made on this phone just now. */
  fromFlashcard(flashcard: Flashcard, universityName = ''): FlashcardSkeleton {
    const answers = flashcard.answerFlashcardEntries.map(({ text }) => htmlToText(text));
    return {
      flashcardId: flashcard.id,
      creator: flashcard.creator,
      creatorUniversity: universityName,
      creationDate: Date.now(),
      priority: FlashcardInitialValues.INITIAL_PRIORITY,
      weightedAvgState: FlashcardInitialValues.INITIAL_WEIGHTED_AVG_STATE,
      lastFlashcardRatingsCounter: FlashcardInitialValues.INITIAL_FLASHCARD_RATINGS_COUNTER,
      rating: 0,
      state: FeedbackState.UNRATED,
      tagIds: [...flashcard.tagIds],
      communityAppliedTagIds: [],
      studysetIds: [...flashcard.studysetIds],
      fullText: htmlToText(flashcard.questionFlashcardEntry.text) + answers.join(' '),
    };
  },
};
