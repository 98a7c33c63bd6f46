/*
 * Has the generation service make flashcards on a topic and turns the outcome into a boolean, so
 * that a failed request reaches callers as a value and not as an error. Announcing is a separate
 * step: neither of the methods that add flashcards shows the success toast, so whoever wants it
 * calls it as well. A failure, in contrast, is logged and shown to the user here.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import {
  EXPLANATION_FLASHCARD_COUNT,
  EXPLANATION_TOAST_DURATION_MS,
  SmartExplainGenerationService,
} from './smart-explain-generation.service';

/** Has flashcards made about what the AI has explained. */
@Injectable({ providedIn: 'root' })
export class SmartExplainFlashcardService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly smartExplainGenerationService = inject(SmartExplainGenerationService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Announces the flashcards. Its button opens them, and then calls `onShow`. */
  showToastAndNavigateToStudyset(studysetId: number, onShow?: () => void): void {
    // The count in the text is the number that is asked for, 15, because the toast knows nothing
    // of the number that really comes.
    void this.utilsService.showToastMessage(
      this.translationService.get('SMART_EXPLAIN.ADDING_FLASHCARDS', { count: EXPLANATION_FLASHCARD_COUNT }),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      EXPLANATION_TOAST_DURATION_MS,
      {
        text: this.translationService.get('FLASHCARDS_ADD.SHOW'),
        // The navigation is started but not awaited, so `onShow` runs before the studyset page is
        // necessarily there.
        handler: () => {
          const selection = StudysetDetailSelection.FLASHCARDS;
          void this.navigationService.navigateForwardToStudyset(studysetId, 'explain_ai', selection);
          onShow?.();
        },
      },
    );
  }

  /** Emits whether it worked; if not, the user has been told. */
  addAiGeneratedFlashcardsToStudyset({
    studysetId,
    summaryTitle,
  }: {
    readonly studysetId: number;
    readonly summaryTitle: string;
  }): Observable<boolean> {
    return this.smartExplainGenerationService.fetchStudysetAndGenerateFlashcards(studysetId, summaryTitle).pipe(
      map(() => true),
      catchError((error: unknown) => {
        // Ending in `of(false)` lets the stream complete normally; subscribers need no error
        // handler of their own for a failed generation.
        this.loggerService.error(error);
        void this.customDialogService.showAlertMessage('SMART_EXPLAIN.ERRORS.GENERATING_FLASHCARDS_FAILED');
        return of(false);
      }),
    );
  }

  /** The same for those who do not wait for it. */
  addAiGeneratedFlashcardsWithSubscription(studysetId: number, summaryTitle: string): void {
    // The boolean is dropped here, which loses nothing for the user: a failure has already brought
    // up the alert by then.
    this.addAiGeneratedFlashcardsToStudyset({ studysetId, summaryTitle }).pipe(take(1)).subscribe();
  }
}
