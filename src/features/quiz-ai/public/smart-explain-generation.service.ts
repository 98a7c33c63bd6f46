/*
 * Fetches a studyset and then either stores an explanation in it as a note or has flashcards
 * generated on a topic. Both ways track their analytics event only after success, but they differ
 * in failure: the note's way logs, shows an alert and completes empty, while the flashcards' way
 * passes the error on to its caller. A note's dialog is dismissed through an optional handler,
 * which is handed down to the toast as well.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map, switchMap, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { textToHtml } from '@/core/util/html';
import { FlashcardChangesService } from '@/data/api/flashcards/flashcard-changes.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryActionsService } from '@/features/summaries/public/summary-actions.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { BulkGenerateFlashcardsService } from './tasks/bulk-generate-flashcards.service';

/**
 * Serves both as the amount requested and as the number that the toast announces, so the two
 * agree. The number that really comes may be another.
 */
export const EXPLANATION_FLASHCARD_COUNT = 15;
export const EXPLANATION_TOAST_DURATION_MS = 5000;

/** What the AI has explained: plain text, not HTML. */
export interface Explanation {
  readonly title: string;
  /**
   * Is escaped and gets its line breaks turned into tags when a note is made of it; passing HTML
   * in would show its tags as text.
   */
  readonly content: string;
}

/**
 * Can only report success. After a failure the handler is not called, which leaves the dialog open
 * for another try.
 */
type DismissModalHandler = (result: { readonly wasMovedSuccessfully: true }) => void;

/** Keeps in a studyset what the AI has explained: as a note, or as flashcards about it. */
@Injectable({ providedIn: 'root' })
export class SmartExplainGenerationService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly flashcardChangesService = inject(FlashcardChangesService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryActionsService = inject(SummaryActionsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Tells the user itself whether it worked. Calls the handler when it did, and when the user opens the note. */
  fetchStudysetAndGenerateNote({
    studysetId,
    summary,
    dismissModalHandler,
  }: {
    readonly studysetId: number;
    readonly summary: Explanation;
    readonly dismissModalHandler?: DismissModalHandler;
  }): Observable<void> {
    // Fetching and saving are wrapped together, so they count as one piece of loading. The handler
    // and the alert are attached outside of it.
    return this.loadingService
      .whileLoading(() =>
        this.studysetsService
          .getStudyset(studysetId, { shouldFetchOnline: true })
          .pipe(switchMap((studyset) => this.generateNote(studyset, summary, dismissModalHandler))),
      )
      .pipe(
        tap(() => dismissModalHandler?.({ wasMovedSuccessfully: true })),
        catchError((error: unknown) => {
          // `EMPTY` completes without a value, so a subscriber cannot take the failure for a saved
          // note. Anyone who turns this into a promise has to allow for no value.
          this.loggerService.error(error);
          void this.customDialogService.showAlertMessage('SMART_EXPLAIN.ERRORS.GENERATING_NOTES_FAILED');
          return EMPTY;
        }),
      );
  }

  /** Emits once the note is there. */
  generateNote(
    studyset: Studyset,
    { title, content }: Explanation,
    dismissModalHandler?: DismissModalHandler,
  ): Observable<void> {
    // One constant marks the note itself and the analytics event, so both name the same source.
    const aiGeneratedSource = AiGeneratedSource.EXPLAIN_AI;
    // Escaping has to come first. In 'x<y' followed by a line break, the sign is escaped and the
    // break then becomes a tag; the other way round, the new tag would be escaped along with the
    // text.
    const html = textToHtml(content).replaceAll('\n', '<br>');
    return this.summaryActionsService
      .createSummaryWithContent({ studyset, title, content: html, aiGeneratedSource })
      .pipe(
        map(({ id }) => {
          // Hands the handler on for the button only. Whoever calls `generateNote` directly must
          // close a dialog on success without its help.
          this.showNoteToast(studyset, id, dismissModalHandler);
          this.analyticsService.trackEvent({
            action: 'ai_create_note_complete',
            properties: { summaryAiGenSource: aiGeneratedSource },
          });
        }),
      );
  }

  /** Emits once the flashcards are there, which takes a while. */
  fetchStudysetAndGenerateFlashcards(studysetId: number, topic: string): Observable<void> {
    // Used for the request and for the analytics event alike.
    const feature = AiGeneratedSource.EXPLAIN_AI;
    const params = { feature, flashcardAmount: EXPLANATION_FLASHCARD_COUNT, topic };
    // Has no `catchError`, so a failed fetch and a failed generation both reach the caller, which
    // has to tell the user.
    return this.studysetsService.getStudyset(studysetId, { shouldFetchOnline: true }).pipe(
      switchMap((studyset) =>
        this.bulkGenerateFlashcardsService.generate(studysetId, params).pipe(
          map(({ generatedFlashcardCount: flashcardCount }) => {
            // Takes the number from the generator's answer, not from the constant: if 15 were
            // requested and 9 came, 9 is tracked and 9 is passed on to `onGenerated`.
            this.analyticsService.trackEvent({
              action: 'ai_create_flashcards_complete',
              properties: { flashcardAiGenSource: feature, flashcardCount },
            });
            this.flashcardChangesService.onGenerated(studyset, flashcardCount);
          }),
        ),
      ),
    );
  }

  /**
   * Reads the name for the text and the id for the way to the note from the same studyset.
   */
  private showNoteToast({ id, name }: Studyset, summaryId: number, dismissModalHandler?: DismissModalHandler): void {
    void this.utilsService.showToastMessage(
      this.translationService.get('SMART_EXPLAIN.MOVED_NOTE', { name }),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      EXPLANATION_TOAST_DURATION_MS,
      {
        text: this.translationService.get('SMART_EXPLAIN.SHOW'),
        // By now the handler has usually run once already, right after the save, so it must bear a
        // second call. It comes before the navigation, so that the dialog is asked to go first.
        handler: () => {
          dismissModalHandler?.({ wasMovedSuccessfully: true });
          void this.navigationService.navigateToSummary(id, summaryId);
        },
      },
    );
  }
}
