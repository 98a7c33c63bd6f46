/*
 * Talks to the server about flashcards: it builds paths, query parameters and bodies, and turns
 * the answers into models. It touches neither the device's copies nor the counts, so its callers
 * have to bring those up to date. The calls share pathOf for their URLs, toFilterParams for the
 * filter and toBody for the contents of a card. Creation goes through CreateOnceService, which
 * gets a way to look for a card that was already made, and adding by reference or copy first
 * fetches a recaptcha token.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService, UploadEvent } from '@/core/http/base.service';
import { CreateOnceService } from '@/core/http/create-once.service';
import { RecaptchaAction, RecaptchaService } from '@/core/recaptcha/recaptcha.service';
import { htmlToText } from '@/core/util/html';
import { Json, mapperOf, readList } from '@/core/util/key-mapping';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import { FlashcardCreatorModeConverter } from '@/models/flashcard-creator-mode';
import { FlashcardCreation, FlashcardEditData } from '@/models/flashcard-edit';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardImage } from '@/models/flashcard-image';
import { FlashcardOrderMode, FlashcardOrderModeConverter } from '@/models/flashcard-order-mode';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SharedState } from '@/models/shared-state';

/**
 * How much to fetch and where to go on. Without a pageCursor the first page is meant.
 */
export interface FlashcardPaging {
  /** Cards per page. */
  readonly quantity: number;
  /** `nextPageCursor` of the page before. */
  readonly pageCursor?: string;
  readonly spacedRepetitionMode?: 'learn' | 'review';
}

export type FlashcardImageUploadProgress = UploadEvent<FlashcardImage>;

/**
 * Pairs the fields with the server's names for them. The type leaves out isSelected, since that is
 * not part of what is read here.
 */
const SelectionInfo = mapperOf<Omit<FlashcardSelectionInfo, 'isSelected'>>({
  flashcardId: 'id',
  studysetIds: 'studysets',
  feedbackState: 'state',
  creatorId: 'creator_id',
  tagIds: 'tag_ids',
  communityAppliedTagIds: 'community_applied_tag_ids',
});

@Injectable({ providedIn: 'root' })
export class FlashcardsOnlineService {
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly recaptchaService = inject(RecaptchaService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);

  getFlashcardsByIds(studysetId: number, ids: readonly number[]): Observable<Flashcard[]> {
    return this.baseService.post(`${pathOf(studysetId)}by-ids/`, { ids }).pipe(map(Flashcard.listFromJson));
  }

  getFlashcardsChunk(
    studysetId: number,
    settings: FlashcardFilterSettings,
    { quantity, pageCursor, spacedRepetitionMode }: FlashcardPaging,
  ): Observable<FlashcardChunk> {
    const { orderMode, creatorMode, questionTypes = [] } = settings;
    // The other orders are made anew for each page, so a cursor means nothing in them
    const isStable = orderMode === FlashcardOrderMode.NEWEST_FIRST || orderMode === FlashcardOrderMode.OLDEST_FIRST;
    // Gives true or undefined, not false: parameters that are undefined stay out of the query, so
    // a question type that was not chosen is not mentioned at all.
    const orNothing = (type: FlashcardQuestionType) => questionTypes.includes(type) || undefined;
    // In a random order a pageCursor of 'c1' becomes undefined here and is not sent, while with
    // OLDEST_FIRST the query has cursor=c1.
    const params = {
      ...toFilterParams(settings),
      cursor: (isStable && pageCursor) || undefined,
      sr_mode: spacedRepetitionMode,
      quantity,
      all: FlashcardCreatorModeConverter.toShowAllString(creatorMode),
      order: FlashcardOrderModeConverter.toBackendString(orderMode),
      auto_generated_mcs: orNothing(FlashcardQuestionType.AUTO_GENERATED_MULTIPLE_CHOICE),
      type_the_answer: orNothing(FlashcardQuestionType.TYPE_ANSWER),
      mcs_only: orNothing(FlashcardQuestionType.MULTIPLE_CHOICE),
    };
    this.loggerService.debug(`get initial flashcards batch for studysetId ${studysetId}`);
    // Only a request without a pageCursor is known to be page 1. With one, the number cannot be
    // told from the cursor, so it is null. This looks at the cursor that was passed, even if the
    // order kept it from being sent.
    return this.baseService
      .get<Json>(pathOf(studysetId), { params })
      .pipe(map((page) => FlashcardChunk.fromJson({ ...page, page: pageCursor ? null : 1 })));
  }

  createFlashcard(studysetId: number, { aiGeneratedSource, ...edit }: FlashcardCreation): Observable<Flashcard> {
    // The key ai_generated exists only when there is a source, so a card written by hand is sent
    // without it.
    const body = { ...toBody(edit), ...(aiGeneratedSource && { ai_generated: aiGeneratedSource }) };
    const newest = getDefaultFilterSettings(FlashcardLocation.LIST);
    return this.createOnceService.create({
      path: pathOf(studysetId),
      body,
      serialize: Flashcard.fromJson,
      // Looks among the first 20 cards under the default list settings for one with the same
      // contents. This is for a repeated attempt after an answer was lost: a match is taken as the
      // card made before. If none matches, it emits undefined.
      find: () =>
        this.getFlashcardsChunk(studysetId, newest, { quantity: 20 }).pipe(
          map(({ flashcards }) => flashcards.find((flashcard) => hasContentOf(edit, flashcard))),
        ),
    });
  }
  updateFlashcard(studysetId: number, id: number, edit: FlashcardEditData): Observable<Flashcard> {
    return this.baseService.patch<Json>(pathOf(studysetId, id), toBody(edit)).pipe(map(Flashcard.fromJson));
  }
  updateFlashcardState<Rated extends Pick<Flashcard, 'id'>>(
    studysetId: number,
    flashcard: Rated,
    state: FeedbackState,
  ): Observable<Rated> {
    // The body of the answer is ignored. The result is the card that was passed in with its new
    // state, so a caller that passes only an id gets back only id and state.
    return this.baseService
      .patch(pathOf(studysetId, flashcard.id), { state })
      .pipe(map(() => ({ ...flashcard, state })));
  }
  updateFlashcardTags(studysetId: number, flashcard: Flashcard, tagIds: readonly number[]): Observable<Flashcard> {
    return this.baseService
      .patch(pathOf(studysetId, flashcard.id), { tags: tagIds })
      .pipe(map(() => ({ ...flashcard, tagIds })));
  }
  deleteFlashcard(studysetId: number, id: number): Observable<unknown> {
    return this.baseService.delete(pathOf(studysetId, id), { id });
  }

  /** Links cards of other studysets into this one. */
  addFlashcardToStudysetByReference(ids: readonly number[], studysetId: number): Observable<Flashcard[]> {
    return this.addAsPerson(`${pathOf(studysetId)}add-by-reference/`, RecaptchaAction.FLASHCARDS_ADD_SELECTED, ids);
  }
  /** Makes a card that is only linked the user's own. Emits the copy. */
  unlinkFlashcard(studysetId: number, { id }: Pick<Flashcard, 'id'>): Observable<Flashcard> {
    return this.addAsPerson(`${pathOf(studysetId)}add-by-copy/`, RecaptchaAction.UNLINK_FLASHCARD, [id]).pipe(
      map(([copy]) => {
        // An empty list leaves copy undefined. Throwing inside map turns that into an error of the
        // Observable, so subscribers never get an undefined card.
        if (!copy) throw new Error('Backend responded with empty flashcard list when trying to unlink');
        return copy;
      }),
    );
  }

  uploadFlashcardImage(
    studysetId: number,
    file: Blob,
    localId: number,
    xfdfString?: string,
  ): Observable<FlashcardImageUploadProgress> {
    const form = new FormData();
    form.append('image_file', file);
    form.append('localID', String(localId));
    // The field is left out entirely when the string is undefined or empty.
    if (xfdfString) form.append('xfdfString', xfdfString);
    return this.baseService.postFileWithProgress(`studysets/${studysetId}/images/`, form, {
      serialize: FlashcardImage.fromJson,
    });
  }

  getSelectionInfosForOwnFlashcards(
    studysetId: number,
    settings: FlashcardFilterSettings,
  ): Observable<FlashcardSelectionInfo[]> {
    const params = { ...toFilterParams(settings), include_studyset: true };
    // The cards of other creators are dropped here, after the answer has come, by comparing with
    // the user logged in at that moment. The list can thus be shorter than what the server sent.
    return this.baseService.get(`${pathOf(studysetId)}bulk/`, { params }).pipe(
      map((infos) => readList(infos, SelectionInfo.fromJson)),
      map((infos) => infos.filter(({ creatorId }) => creatorId === this.authStore.userId)),
    );
  }
  bulkDelete(studysetId: number, ids: readonly number[]): Observable<unknown> {
    return this.baseService.delete(`${pathOf(studysetId)}bulk/`, { flashcard_ids: ids });
  }
  bulkShare(studysetId: number, ids: readonly number[], shared: SharedState): Observable<unknown> {
    return this.baseService.patch(`${pathOf(studysetId)}bulk/`, { flashcard_ids: ids, shared });
  }
  bulkMove(sourceStudysetId: number, destinationStudysetId: number, ids: readonly number[]): Observable<unknown> {
    // The path names the studyset that the cards leave, and the body the one they go to. Swapping
    // the two ids would still compile, as both are numbers.
    return this.baseService.patch(`${pathOf(sourceStudysetId)}bulk/`, {
      destination_studyset_id: destinationStudysetId,
      flashcard_ids: ids,
    });
  }

  /**
   * Gets the token first and sends it with the same action it was requested for. As the token is
   * fetched on subscription, subscribing again asks for another one.
   */
  private addAsPerson(path: string, action: RecaptchaAction, ids: readonly number[]): Observable<Flashcard[]> {
    return this.recaptchaService.getToken(action).pipe(
      switchMap((recaptcha) =>
        this.baseService.post(path, { flashcard_ids: ids }, { params: { recaptcha_action: action, recaptcha } }),
      ),
      map(Flashcard.listFromJson),
    );
  }
}

function pathOf(studysetId: number, flashcardId?: number): string {
  const path = `studysets/${studysetId}/flashcards/`;
  // Compares with undefined, not for truthiness, so that an id of 0 would still address a single
  // card. For example, pathOf(4) gives studysets/4/flashcards/ and pathOf(4, 1) gives
  // studysets/4/flashcards/1/.
  return flashcardId === undefined ? path : `${path}${flashcardId}/`;
}

function toFilterParams({ searchString = '', feedbackStateFilter, filterTagIds = [] }: FlashcardFilterSettings): Json {
  // The double negation makes a flag that is not set an explicit false, so all five states are in
  // every query. The tags 4 and 9 become '4,9', and no tags become an empty string, which is still
  // sent as tag_ids=.
  return {
    search: searchString,
    s_bad: !!feedbackStateFilter[FeedbackState.BAD],
    s_medium: !!feedbackStateFilter[FeedbackState.MEDIUM],
    s_good: !!feedbackStateFilter[FeedbackState.GOOD],
    s_trash: !!feedbackStateFilter[FeedbackState.HIDDEN],
    s_unseen: !!feedbackStateFilter[FeedbackState.UNRATED],
    // An empty list would not be sent
    tag_ids: filterTagIds.join(),
  };
}

function toBody(edit: FlashcardEditData): Json {
  // The question is a list of one entry, marked as correct, in the same form as the answers.
  // Images are sent by their id alone.
  return {
    question_html: [FlashcardEntry.toJson({ text: edit.questionHtml, isCorrect: true })],
    answer_html: edit.answerFlashcardEntries.map(FlashcardEntry.toJson),
    shared: edit.sharedState,
    flashcard_image_ids: edit.flashcardImages.map(({ id }) => id),
    tags: edit.tagIds,
    solution_html: edit.solution,
    hint_html: edit.hints,
  };
}

/**
 * Compares question, answers and image ids, so '<p>Q</p>' matches a stored 'Q'. The answers have
 * to be in the same order, but the images need not be, as their ids are sorted on both sides.
 * Tags, hints, solution and shared state are not looked at: two cards that differ only in these
 * count as the same.
 */
function hasContentOf(edit: FlashcardEditData, { questionFlashcardEntry, ...flashcard }: Flashcard): boolean {
  // As texts: the server may tidy the markup up
  const contentOf = (question: string, answers: readonly FlashcardEntry[], images: readonly FlashcardImage[]) =>
    JSON.stringify([[question, ...answers.map(({ text }) => text)].map(htmlToText), images.map(({ id }) => id).sort()]);
  return (
    contentOf(edit.questionHtml, edit.answerFlashcardEntries, edit.flashcardImages) ===
    contentOf(questionFlashcardEntry.text, flashcard.answerFlashcardEntries, flashcard.flashcardImages)
  );
}
