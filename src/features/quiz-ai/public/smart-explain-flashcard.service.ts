import { Injectable, inject } from '@angular/core';
import { Observable, defer, of } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';

const FLASHCARD_COUNT = 15;
const TOAST_DURATION_MS = 5000;

/** Has flashcards made about what the AI has explained. */
@Injectable({ providedIn: 'root' })
export class SmartExplainFlashcardService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Announces the flashcards. Its button opens them, and then calls `onShow`. */
  showToastAndNavigateToStudyset(studysetId: number, onShow?: () => void): void {
    void this.utilsService.showToastMessage(
      this.translationService.get('SMART_EXPLAIN.ADDING_FLASHCARDS', { count: FLASHCARD_COUNT }),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      TOAST_DURATION_MS,
      {
        text: this.translationService.get('FLASHCARDS_ADD.SHOW'),
        handler: () => {
          const selection = StudysetDetailSelection.FLASHCARDS;
          void this.navigationService.navigateForwardToStudyset(studysetId, 'explain_ai', selection);
          onShow?.();
        },
      },
    );
  }

  /** No page shows an explanation yet, so nobody gets here; who does is told that it failed. Emits whether it worked. */
  addAiGeneratedFlashcardsToStudyset(request: {
    readonly studysetId: number;
    readonly summaryTitle: string;
  }): Observable<boolean> {
    return defer(() => {
      this.loggerService.error('No flashcards can be made yet', request);
      void this.customDialogService.showAlertMessage('SMART_EXPLAIN.ERRORS.GENERATING_FLASHCARDS_FAILED');
      return of(false);
    });
  }
}
