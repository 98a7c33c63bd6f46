/*
 * Describes each change that can be made offline as an object with a numeric type and a JSON
 * payload. The subclasses fix the type and build the payload from models or plain values; the
 * repositories then store the action, with the studyset's id beside it where there is one. Most
 * actions record when they were made, while deletions and patches carry no timestamp. Some changes
 * are split in two: the ordinary action takes the fields it has keys for, and a patch action takes
 * others.
 */
import { Json } from '@/core/util/key-mapping';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardEntry } from '@/models/flashcard';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { Studyset } from '@/models/studyset';

/** Stored on phones: the numbers must stay. */
export const OfflineActionType = {
  USER_UPDATED: 1,
  TIMESLOT_CREATED: 50,
  STUDYSET_CREATED: 100,
  /** Of a subtopic, too. */
  STUDYSET_DELETED: 101,
  STUDYSET_EDITED: 103,
  SUBTOPIC_CREATED: 110,
  SUBTOPIC_EDITED: 111,
  TAG_CREATED: 120,
  FLASHCARD_CREATED: 200,
  FLASHCARD_UPDATED_STATE: 201,
  FLASHCARD_TAGGED: 202,
  FLASHCARD_EDITED: 203,
  FLASHCARD_DELETED: 204,

  // What the synchronisation has no keys for. It is sent as an ordinary change, once the server knows what it is about.
  USER_PATCHED: 2,
  STUDYSET_PATCHED: 104,
  FLASHCARD_PATCHED: 205,
} as const;
/**
 * The union of the numbers above, so a number that is not listed does not compile as a type.
 */
export type OfflineActionType = (typeof OfflineActionType)[keyof typeof OfflineActionType];

/**
 * The types whose payload holds a request body. A new patch type must be added here as well as
 * above.
 */
export const PATCH_TYPES: readonly OfflineActionType[] = [
  OfflineActionType.USER_PATCHED,
  OfflineActionType.STUDYSET_PATCHED,
  OfflineActionType.FLASHCARD_PATCHED,
];

/** What the user did without a connection, as the next synchronisation tells the server. */
export abstract class OfflineAction {
  constructor(
    readonly type: OfflineActionType,
    readonly json: Json,
  ) {}
}

/**
 * Adds the moment of construction in milliseconds, so an action has to be created when the user
 * acts, not when it is sent. The timestamp is spread in last and would win over one in the
 * payload.
 */
abstract class TimestampedOfflineAction extends OfflineAction {
  constructor(type: OfflineActionType, payload: Json) {
    super(type, { ...payload, timestamp: Date.now() });
  }
}

export class UserUpdatedOfflineAction extends TimestampedOfflineAction {
  constructor(name: string, language: string) {
    super(OfflineActionType.USER_UPDATED, { name, language });
  }
}

export class TimeslotCreatedOfflineAction extends TimestampedOfflineAction {
  constructor(feature: string, start: Date, end: Date) {
    super(OfflineActionType.TIMESLOT_CREATED, {
      start_time: start.toISOString(),
      end_time: end.toISOString(),
      feature,
    });
  }
}

export class StudysetCreatedOfflineAction extends TimestampedOfflineAction {
  constructor({ name, shared, colorId, maintopicId, examDate }: Studyset) {
    super(OfflineActionType.STUDYSET_CREATED, {
      name,
      shared,
      colorId,
      ...(maintopicId && { maintopic_id: maintopicId }),
      ...(examDate && { exam_date: examDate }),
    });
  }
}

/**
 * Has no maintopic_id, unlike the creation.
 */
export class StudysetEditedOfflineAction extends TimestampedOfflineAction {
  constructor({ name, shared, colorId, examDate }: Studyset) {
    super(OfflineActionType.STUDYSET_EDITED, { name, shared, colorId, ...(examDate && { exam_date: examDate }) });
  }
}

/**
 * The payload does not say which studyset is meant; that is known only from the id stored beside
 * the action.
 */
export class StudysetDeletedOfflineAction extends OfflineAction {
  constructor() {
    super(OfflineActionType.STUDYSET_DELETED, { deleted: true });
  }
}

/**
 * Holds just the name. The ids of the subtopic and its parent are given to
 * insertStudysetOfflineAction separately.
 */
export class SubtopicCreatedOfflineAction extends TimestampedOfflineAction {
  constructor(name: string) {
    super(OfflineActionType.SUBTOPIC_CREATED, { name });
  }
}

export class SubtopicEditedOfflineAction extends TimestampedOfflineAction {
  constructor(name: string) {
    super(OfflineActionType.SUBTOPIC_EDITED, { name });
  }
}

export class TagCreatedOfflineAction extends TimestampedOfflineAction {
  constructor(tagId: number, name: string, colorId: number) {
    super(OfflineActionType.TAG_CREATED, { tag_id: tagId, name, colour: colorId });
  }
}

/**
 * Shared by creation and editing, so both send the same keys. Hints, solution and images are not
 * among them; FlashcardPatchedOfflineAction carries those.
 */
function flashcardPayload(flashcardId: number, edit: FlashcardEditData): Json {
  return {
    flashcard_id: flashcardId,
    question_html: edit.questionHtml,
    answer_entries: edit.answerFlashcardEntries.map(FlashcardEntry.toJson),
    shared: edit.sharedState,
    tag_ids: edit.tagIds,
  };
}

export class FlashcardCreatedOfflineAction extends TimestampedOfflineAction {
  constructor(flashcardId: number, flashcard: FlashcardEditData) {
    super(OfflineActionType.FLASHCARD_CREATED, flashcardPayload(flashcardId, flashcard));
  }
}

export class FlashcardEditedOfflineAction extends TimestampedOfflineAction {
  constructor(flashcardId: number, edit: FlashcardEditData) {
    super(OfflineActionType.FLASHCARD_EDITED, flashcardPayload(flashcardId, edit));
  }
}

export class FlashcardStateUpdatedOfflineAction extends TimestampedOfflineAction {
  constructor(flashcardId: number, newState: FeedbackState) {
    super(OfflineActionType.FLASHCARD_UPDATED_STATE, { flashcard_id: flashcardId, new_state: newState });
  }
}

export class FlashcardTaggedOfflineAction extends TimestampedOfflineAction {
  constructor(flashcardId: number, tagIds: readonly number[]) {
    super(OfflineActionType.FLASHCARD_TAGGED, { flashcard_id: flashcardId, tag_ids: tagIds });
  }
}

/**
 * Names the card in its payload, as the other flashcard actions do, so it can be understood
 * without the row's ids.
 */
export class FlashcardDeletedOfflineAction extends OfflineAction {
  constructor(flashcardId: number) {
    super(OfflineActionType.FLASHCARD_DELETED, { flashcard_id: flashcardId });
  }
}

/** `body` is that of the request. */
export class FlashcardPatchedOfflineAction extends OfflineAction {
  constructor(flashcardId: number, { hints, solution, flashcardImages }: FlashcardEditData) {
    const body = {
      hint_html: hints,
      solution_html: solution,
      flashcard_image_ids: flashcardImages.map(({ id }) => id),
    };
    // The id stands beside the body, not in it, so that the body holds nothing but the fields to
    // change.
    super(OfflineActionType.FLASHCARD_PATCHED, { flashcard_id: flashcardId, body });
  }
}

/**
 * Takes the body as it is given, so its keys must already be those of the request. The studyset's
 * id has to be stored beside the action.
 */
export class StudysetPatchedOfflineAction extends OfflineAction {
  constructor(body: Json) {
    super(OfflineActionType.STUDYSET_PATCHED, { body });
  }
}

/**
 * Needs no id, as the device keeps a single user.
 */
export class UserPatchedOfflineAction extends OfflineAction {
  constructor(body: Json) {
    super(OfflineActionType.USER_PATCHED, { body });
  }
}
