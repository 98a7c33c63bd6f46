/*
 * Creates a studyset from the values of the form and then runs the follow-up step that the
 * caller's data asks for. Control goes from create through createOnce to open when no data was
 * given, or else to use, which picks the step by creation mode. The shared state is `unfinished`:
 * it is set once the studyset exists and cleared when the follow-up step emits, so a failed step
 * can be tried again with the same studyset. A step must therefore emit on success, even if the
 * value is undefined.
 */
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import equal from 'fast-deep-equal';
import {
  MonoTypeOperatorFunction,
  Observable,
  catchError,
  from,
  map,
  of,
  switchMap,
  take,
  tap,
  throwError,
} from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { pluck } from '@/core/util/functions';
import { orElse } from '@/core/util/stream-operators';
import { FlashcardDestination, FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { AutomaticTransitionService } from '@/features/guidance/public/automatic-transition.service';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { SmartExplainFlashcardService } from '@/features/quiz-ai/public/smart-explain-flashcard.service';
import { SmartExplainGenerationService } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { SearchEventLocation, SearchTrackingService } from '@/features/search/public/search-tracking.service';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { CustomTrackingEventsService } from '@/session/custom-tracking-events.service';
import { CreateStudysetCelebrationService } from '../public/create-studyset-celebration.service';
import { StudysetCreationData, StudysetFormValue } from '../public/studyset-creation.types';
import { StudysetToastService } from '../studyset-toast.service';

/**
 * Names this flow as the source when the new studyset is opened, directly or from a toast. It is
 * separate from the `trackingSource` of the caller, which says where the creation began.
 */
const TRACKING_SOURCE = 'create_studyset';

interface StudysetCreationContext {
  /** Without it the new studyset opens. */
  readonly data?: StudysetCreationData;
  /**
   * Goes into the creation request and, when flashcards are added, into the search event.
   */
  readonly trackingSource?: string;
}

/** Creates a studyset, and does what the user wanted it for. One for each form. */
@Injectable()
export class StudysetCreationService {
  private readonly automaticTransitionService = inject(AutomaticTransitionService);
  private readonly createStudysetCelebrationService = inject(CreateStudysetCelebrationService);
  private readonly customTrackingEventsService = inject(CustomTrackingEventsService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly navController = inject(NavController);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly smartExplainFlashcardService = inject(SmartExplainFlashcardService);
  private readonly smartExplainGenerationService = inject(SmartExplainGenerationService);
  private readonly studysetToastService = inject(StudysetToastService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly translationService = inject(TranslationService);

  /** It is there, but not yet what it was wanted for: the next try must not make another. */
  private unfinished: { readonly value: StudysetFormValue; readonly studyset: Studyset } | undefined;

  /**
   * Emits once all is done: the studyset when somebody waits for it, else nothing. Fails with an offline error, or with
   * one whose message is the key of the text that tells the user.
   */
  create(
    value: StudysetFormValue,
    { data, trackingSource }: StudysetCreationContext,
  ): Observable<Studyset | undefined> {
    // The follow-up step starts after createOnce has emitted. An error in either skips the tap, so
    // a studyset that already exists stays in `unfinished` for the next call.
    return this.createOnce(value, trackingSource).pipe(
      switchMap((studyset) => (data ? this.use(studyset, data, trackingSource) : this.open(studyset))),
      tap(() => (this.unfinished = undefined)),
    );
  }

  /**
   * Compares by content, so a new object with the same field values still counts as the same try.
   * If adding flashcards to "Biology" fails and the user submits again unchanged, the first
   * studyset is reused; after a change of name to "Chemistry" a new one is requested. The check
   * runs when the method is called, not on subscription, so a new try has to go through create
   * again.
   */
  private createOnce(value: StudysetFormValue, trackingSource: string | undefined): Observable<Studyset> {
    if (this.unfinished && equal(this.unfinished.value, value)) return of(this.unfinished.studyset);
    const { studysetName: name, colorId, shared: isShared, examDate, maintopicId } = value;
    // The form's names are mapped to those of the request, and a null `maintopicId` becomes
    // undefined.
    const creation = { name, colorId, isShared, examDate, maintopicId: maintopicId ?? undefined, trackingSource };
    // The studyset is remembered here, before any follow-up step can fail. The error text covers
    // the creation alone, since the follow-up steps bring their own.
    return this.studysetsService.createStudyset(creation).pipe(
      tap((studyset) => (this.unfinished = { value, studyset })),
      failWith('ERROR.ERROR_CREATE_SUBJECT'),
    );
  }

  private use(
    studyset: Studyset,
    data: StudysetCreationData,
    trackingSource: string | undefined,
  ): Observable<Studyset | undefined> {
    // There is no default case: under strict null checks, a mode added to the type without a case
    // here no longer compiles, because the method could then end without a return.
    switch (data.creationMode) {
      case ContentDestinationSelectionMode.ADD:
        return this.addFlashcards(studyset, data, trackingSource);
      case ContentDestinationSelectionMode.MOVE:
        return this.moveFlashcards(studyset, data);
      case ContentDestinationSelectionMode.ADD_NOTE:
        return this.addNote(studyset, data);
      case ContentDestinationSelectionMode.ADD_AI_FLASHCARD:
        // This mode emits at once. Nothing here waits for the flashcards, so create finishes while
        // they may still be on their way.
        this.smartExplainFlashcardService.showToastAndNavigateToStudyset(studyset.id);
        this.smartExplainFlashcardService.addAiGeneratedFlashcardsWithSubscription(studyset.id, data.studysetName);
        return of(undefined);
      case ContentDestinationSelectionMode.ADD_EXAM_DATE:
        // Here the caller continues the work, so it gets the studyset itself instead of undefined.
        return of(studyset);
    }
  }

  /**
   * The transition is started first and the celebration right after it, without waiting for the
   * transition to end. The returned stream does wait, and drops the result because nobody asked
   * for the studyset.
   */
  private open({ id }: Studyset): Observable<undefined> {
    this.customTrackingEventsService.onSubjectCreated();
    const isOpen = this.automaticTransitionService.executeStudysetTransition(
      { studysetId: id, selection: StudysetDetailSelection.ALL },
      { studysetTrackingSource: TRACKING_SOURCE },
    );
    this.createStudysetCelebrationService.execute();
    return from(isOpen).pipe(map(() => undefined));
  }

  private addFlashcards(
    studyset: Studyset,
    { flashcardSelectionInfos }: StudysetCreationData,
    trackingSource: string | undefined,
  ): Observable<undefined> {
    const flashcardIds = flashcardSelectionInfos.map(pluck('flashcardId'));
    // The toast, the way back and the tracking run in this order once the cards are added. The
    // search event is sent after the page has been popped, and undefined is emitted last, so
    // create counts as done only after all of them.
    return this.flashcardsProxyService.addFlashcardsByReference(toDestination(studyset), flashcardSelectionInfos).pipe(
      switchMap(async () => {
        this.showToast('CREATE_SUBJECT.ADD_FC_SUCCESS', flashcardIds.length, studyset);
        await this.navController.pop();
        // The location is added for searches alone: 'search' gives a source and a location, while
        // any other value spreads `false`, which adds no property.
        this.searchTrackingService.trackAddToSetConfirmEvent(
          { flashcardIds, destination: { studysetId: studyset.id } },
          {
            source: trackingSource,
            ...(trackingSource === 'search' && { location: SearchEventLocation.FLASHCARDS }),
          },
        );
        return undefined;
      }),
      failWith('ERROR.ERROR_ADD_FLASHCARDS_TO_NEW_SET'),
    );
  }

  private moveFlashcards(
    studyset: Studyset,
    { flashcardSelectionInfos, flashcardsSourceStudysetId }: StudysetCreationData,
  ): Observable<undefined> {
    // `take(1)` matters: without it, a later change of the source studyset in the store would run
    // the move again.
    return this.studysetsStoreFacade.studysetByIdUnfiltered(flashcardsSourceStudysetId).pipe(
      take(1),
      switchMap(async (source) => {
        // Rejects the async function, so failWith turns it into the same error text as a failed
        // move. The message with the id survives as its cause.
        if (!source) throw new Error(`The store lacks the studyset ${flashcardsSourceStudysetId}`);
        await this.flashcardsProxyService.moveFlashcards(source, toDestination(studyset), flashcardSelectionInfos);
        this.showToast('CREATE_SUBJECT.MOVE_FC_SUCCESS', flashcardSelectionInfos.length, studyset);
        // Comes after the awaited move, because reloading earlier could still bring back the cards
        // that are leaving.
        this.refreshSource(source.id);
        return undefined;
      }),
      failWith('ERROR.ERROR_MOVE_FLASHCARDS_TO_NEW_SET'),
    );
  }

  /** Whoever has opened the list of cards hears nothing of what happens here, so it would go on to offer them. */
  private refreshSource(studysetId: number): void {
    this.studysetsService.refetchStudyset(studysetId).pipe(orElse<unknown>(undefined)).subscribe();
    this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studysetId)?.forceReload().subscribe();
    this.messageService.sendOnFlashcardsMoved({ studysetId });
  }

  private addNote(
    studyset: Studyset,
    { studysetName: title, summaryContent: content = '' }: StudysetCreationData,
  ): Observable<undefined> {
    // The order of the operators counts: the log gets the original error before failWith wraps it,
    // and the navigation stands after failWith, so trouble there is not reported as a failed note.
    // Without `summaryContent` the content defaults to an empty text.
    return this.smartExplainGenerationService.generateNote(studyset, { title, content }).pipe(
      tap({ error: (error: unknown) => this.loggerService.warn('The note could not be made:', error) }),
      failWith('SMART_EXPLAIN.ERRORS.GENERATING_NOTES_FAILED'),
      switchMap(async () => {
        await this.navController.navigateBack('/smart-explain');
        return undefined;
      }),
    );
  }

  /**
   * `count` fills the placeholder of the translated text, and the id tells the toast which
   * studyset it is about.
   */
  private showToast(textKey: string, count: number, { id }: Studyset): void {
    this.studysetToastService.show(this.translationService.get(textKey, { count }), id, TRACKING_SOURCE);
  }
}

function toDestination({ id, name }: Studyset): FlashcardDestination {
  return { studysetId: id, name };
}

/** What needs a connection says so itself. */
function failWith<Value>(textKey: string): MonoTypeOperatorFunction<Value> {
  // An offline error passes unchanged, so callers can still recognise it. Any other becomes a new
  // Error whose message is the key, such as 'ERROR.ERROR_CREATE_SUBJECT', with the original kept
  // as `cause`.
  return catchError((cause: unknown) =>
    throwError(() => (isOfflineError(cause) ? cause : new Error(textKey, { cause }))),
  );
}
