/*
 * Delivers the studysets that can be chosen for a mode, and carries out the choice: linking or
 * moving flashcards, generating a note or flashcards, or just handing back the studyset for an
 * exam date. `bringTo` picks the path by mode, and each path reports through the `close` callback
 * instead of touching the modal. Failures of linking and moving are turned into values or an empty
 * end here, so the caller needs no error handling for them. An empty end without a call of `close`
 * means that the modal stays open for another choice.
 */
import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  filter,
  from,
  map,
  of,
  switchMap,
  take,
  tap,
  withLatestFrom,
} from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { compareDatesNewestFirst } from '@/core/util/dates';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { SmartExplainFlashcardService } from '@/features/quiz-ai/public/smart-explain-flashcard.service';
import { Explanation, SmartExplainGenerationService } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { LightStudyset } from '@/models/light-studyset';
import { Studyset } from '@/models/studyset';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ContentDestination } from '../public/studyset-creation.types';
import { StudysetToastService } from '../studyset-toast.service';

/** What shall go into the studyset that the user chooses. */
export interface ContentSelection {
  readonly mode: ContentDestinationSelectionMode;
  /**
   * Used for linking and moving, and counted in the texts shown to the user. The generating modes
   * do not read it.
   */
  readonly selectionInfos: readonly FlashcardSelectionInfo[];
  /** Where the flashcards are now, when they all come from one. */
  readonly sourceStudyset?: Studyset;
  /**
   * The explanation to generate from. A note gets it whole, flashcards just its title.
   */
  readonly summary?: Explanation;
}

/** What the modal is closed with. */
export interface ContentDestinationClosing {
  /**
   * False does not always mean a failure: an exam date also closes with false, but with a
   * destination beside it.
   */
  readonly wasMovedSuccessfully?: boolean;
  readonly wasCancelled?: boolean;
  readonly destination?: ContentDestination;
}

type CloseModal = (closing: ContentDestinationClosing) => void;

/**
 * Stands in when a generating mode comes without a summary, so that the title can be read without
 * a check.
 */
const NO_EXPLANATION: Explanation = { title: '', content: '' };
/**
 * Has no destination, which tells it apart from the closing for an exam date.
 */
const FAILED: ContentDestinationClosing = { wasMovedSuccessfully: false };

/** Knows where content can go, and brings it there. Nothing that has begun ends with the modal. */
@Injectable({ providedIn: 'root' })
export class ContentDestinationService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly fetchStudysetsService = inject(FetchStudysetsService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly smartExplainFlashcardService = inject(SmartExplainFlashcardService);
  private readonly smartExplainGenerationService = inject(SmartExplainGenerationService);
  private readonly studysetToastService = inject(StudysetToastService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** What was used last comes first. */
  getStudysets(mode: ContentDestinationSelectionMode): Observable<readonly LightStudyset[]> {
    const isExam = mode === ContentDestinationSelectionMode.ADD_EXAM_DATE;
    // `toSorted` returns a new array, so the one that was emitted keeps its order.
    return (isExam ? this.getStudysetsOfLibrary() : this.studysetsService.getStudysetsForFlashcardMove()).pipe(
      map((studysets) => studysets.toSorted((a, b) => compareDatesNewestFirst(a.lastUsed, b.lastUsed))),
    );
  }

  /**
   * Calls `close` once the modal has nothing more to offer, and for explanations a second time when the user opens what
   * was made of them. Ends when something else can be chosen.
   */
  bringTo(destination: ContentDestination, selection: ContentSelection, close: CloseModal): Observable<unknown> {
    // Linking and moving close through `tap` for each value they emit, failures included. The
    // generating modes receive `close` itself, because they may need it at other moments than when
    // a value arrives.
    switch (selection.mode) {
      case ContentDestinationSelectionMode.ADD:
        return this.addFlashcards(destination, selection).pipe(tap(close));
      case ContentDestinationSelectionMode.MOVE:
        // A declined confirmation completes without a value, so neither the move nor `close` runs
        // and the modal stays open.
        return this.confirmMove(destination, selection).pipe(
          switchMap(() => this.moveFlashcards(destination, selection)),
          tap(close),
        );
      case ContentDestinationSelectionMode.ADD_NOTE:
        return this.generateNote(destination, selection, close);
      case ContentDestinationSelectionMode.ADD_AI_FLASHCARD:
        return this.generateFlashcards(destination, selection, close);
      case ContentDestinationSelectionMode.ADD_EXAM_DATE:
        // Nothing is moved or stored here. The modal just closes with the chosen studyset, and
        // whoever opened it goes on from there.
        return of({ wasMovedSuccessfully: false, destination }).pipe(tap(close));
    }
  }

  /**
   * Waits until no loading is running, then fetches if the library is still not loaded. The result
   * is one snapshot, own studysets before favourites, with the subtopics emptied, so that a list
   * row has nothing to expand.
   */
  private getStudysetsOfLibrary(): Observable<readonly LightStudyset[]> {
    const { studysetsLoading$ } = this.fetchStudysetsService;
    const { studysetsLoaded$, ownRootStudysets$, favoriteStudysets$ } = this.studysetsStoreFacade;
    // Before the library has come it looks empty, and the user would be sent to create a studyset
    return studysetsLoading$.pipe(
      filter((isLoading) => !isLoading),
      take(1),
      switchMap(() => studysetsLoaded$),
      take(1),
      switchMap((isLoaded) => (isLoaded ? of(true) : this.fetchStudysetsService.fetchMaintopicsAndStudysets())),
      switchMap((isLoaded) => {
        // Fetching can also answer with false instead of an error. Throwing makes both cases end
        // in the subscriber's error handler, and keeps an unavailable library from passing for an
        // empty one.
        if (!isLoaded) throw new Error('The library is not there');
        // The first pair of lists is enough, as `take(1)` follows: later changes in the store do
        // not reshuffle the list under the user's finger.
        return combineLatest([ownRootStudysets$, favoriteStudysets$]);
      }),
      take(1),
      map((lists) => lists.flat().map((studyset) => ({ ...studyset, subtopics: [] }))),
    );
  }

  private addFlashcards(
    destination: ContentDestination,
    { selectionInfos }: ContentSelection,
  ): Observable<ContentDestinationClosing> {
    const { studysetId } = destination;
    // The store is consulted just to pick the wording, so the studyset need not be known there for
    // the linking to work.
    return this.loadingService
      .whileLoading(() => this.flashcardsProxyService.addFlashcardsByReference(destination, selectionInfos))
      .pipe(
        withLatestFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(studysetId)),
        map(([, studyset]) => {
          // A studyset that is missing from the store gets the text without a name.
          const textKey = studyset ? 'FLASHCARDS_ADDED_TO_SET' : 'ADD_SUCCESS_NO_NAME';
          const text = this.translationService.get(`FLASHCARDS_ADD.${textKey}`, { count: selectionInfos.length });
          this.studysetToastService.show(text, studysetId, 'linked_flashcard');
          return { wasMovedSuccessfully: true, destination };
        }),
        catchError((error: unknown) => {
          this.loggerService.error(error);
          // A true result means that the offline case has been dealt with, so no second message is
          // shown.
          if (!this.utilsService.handlePotentialOfflineError(error))
            void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
          // The failure becomes a value, so `tap(close)` in bringTo still runs and the modal
          // closes. That differs from moving, where a missing connection leaves it open.
          return of(FAILED);
        }),
      );
  }

  /** Ends without a value when the user does not want it. */
  private confirmMove({ parentStudysetId, name }: ContentDestination, { selectionInfos }: ContentSelection) {
    // The dialog opens on subscription, not when this method is called. One confirmation leads to
    // exactly one value, hence one move.
    return new Observable<void>((observer) => {
      // A parent id is present when the destination is a subtopic, as the list item sends it along
      // in that case alone.
      const textKey = parentStudysetId ? 'CONFIRM_MESSAGE_SUBTOPIC' : 'CONFIRM_MESSAGE_SUBJECT';
      void this.customDialogService.showSimpleDialog({
        textTranslationKey: `FLASHCARDS_MOVE.${textKey}`,
        textTranslationParams: { count: selectionInfos.length, subjectName: name },
        confirmHandler: () => {
          observer.next();
          observer.complete();
        },
        // Completing is necessary: it ends the whole chain, and the modal's `finalize` then lets
        // the user choose again.
        cancelHandler: () => observer.complete(),
      });
    });
  }

  private moveFlashcards(
    destination: ContentDestination,
    { sourceStudyset, selectionInfos }: ContentSelection,
  ): Observable<ContentDestinationClosing> {
    return this.loadingService
      .whileLoading(async () => {
        // Thrown inside the async function, it becomes a rejection and takes the same way through
        // catchError as a failed request.
        if (!sourceStudyset) throw new Error('Nobody knows where the flashcards come from');
        // Awaited, so that the success message and the closing come after the move has really been
        // accepted.
        await this.flashcardsProxyService.moveFlashcards(sourceStudyset, destination, selectionInfos);
        return { wasMovedSuccessfully: true, destination };
      })
      .pipe(
        tap(() => {
          const params = { count: selectionInfos.length };
          void this.utilsService.showToastMessage(
            this.translationService.get('FLASHCARDS_MOVE.MOVED_SUCCESS_MESSAGE', params),
          );
        }),
        catchError((error: unknown) => {
          this.loggerService.error(error);
          // Another studyset can be tried when the connection is back
          if (this.utilsService.handlePotentialOfflineError(error)) return EMPTY;
          // Reached for errors other than a missing connection; those are logged above but not
          // reported.
          this.sentryService.reportToSentry('Moving flashcards failed:', error);
          // FAILED is emitted after the alert's promise has resolved, so the modal closes behind
          // the message and not before it.
          return from(this.customDialogService.showAlertMessage('ERROR.ERROR_MOVE_FLASHCARDS')).pipe(map(() => FAILED));
        }),
      );
  }

  /**
   * Hands `close` on as the dismiss handler and adds no `tap`, so the generation service alone
   * decides when the modal goes.
   */
  private generateNote(
    { studysetId }: ContentDestination,
    { summary = NO_EXPLANATION }: ContentSelection,
    dismissModalHandler: CloseModal,
  ): Observable<void> {
    return this.smartExplainGenerationService.fetchStudysetAndGenerateNote({
      studysetId,
      summary,
      dismissModalHandler,
    });
  }

  private generateFlashcards(
    destination: ContentDestination,
    { summary = NO_EXPLANATION }: ContentSelection,
    close: CloseModal,
  ): Observable<boolean> {
    const { studysetId } = destination;
    // Runs as soon as bringTo is called, before anybody subscribes. Its callback closes the modal
    // with the destination when that service invokes it, independently of the result below.
    this.smartExplainFlashcardService.showToastAndNavigateToStudyset(studysetId, () => close({ destination }));
    // Emitting false does not close the modal. Errors are not caught here, unlike in linking and
    // moving.
    return this.smartExplainFlashcardService
      .addAiGeneratedFlashcardsToStudyset({ studysetId, summaryTitle: summary.title })
      .pipe(tap((isDone) => isDone && close({ destination })));
  }
}
