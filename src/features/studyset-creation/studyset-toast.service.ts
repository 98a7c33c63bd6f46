/*
 * Gives the general toast a fixed look, place and duration, and adds one action that leads to the
 * studyset. Callers supply the text, the id and the tracking source.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { NavigationService } from '@/session/navigation.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';

const DURATION_MS = 5000;

/** Tells what has come into a studyset, and offers to open it. */
@Injectable({ providedIn: 'root' })
export class StudysetToastService {
  private readonly navigationService = inject(NavigationService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /**
   * The text is passed on as it comes, so callers hand in the finished wording; only the label of
   * the action is translated here.
   */
  show(text: string, studysetId: number, trackingSource: string): void {
    void this.utilsService.showToastMessage(text, ToastType.SUCCESS, ToastPosition.BOTTOM, DURATION_MS, {
      text: this.translationService.get('FLASHCARDS_ADD.SHOW'),
      // The tracking source is used only if the user taps the action.
      handler: () => void this.navigationService.navigateForwardToStudyset(studysetId, trackingSource),
    });
  }
}
