import { Injectable, Type, inject } from '@angular/core';
import { Observable, defaultIfEmpty, of, switchMap } from 'rxjs';
import { Studyset } from '@/models/studyset';
import { NavigationService } from '@/session/navigation.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { CelebrationAction, SpacedRepetitionMode } from '../../public/learning.types';
import { CelebrationScreenLearnComponent } from './celebration-screen-learn.component';
import { CelebrationScreenReviewCompleteComponent } from './celebration-screen-review-complete.component';
import { CelebrationScreenReviewContinueComponent } from './celebration-screen-review-continue.component';

export interface FinishedSession {
  /** As it is after the session. */
  readonly studyset: Studyset;
  /** Whole seconds in which the cards were answered. */
  readonly totalFlashcardTime: number;
  readonly flashcardsLearnedInThisSessionCount: number;
  /** Ratings that could not be saved. */
  readonly updateErrorCount: number;
}

/** Celebrates a finished session, and lets the learner choose how to go on. */
@Injectable({ providedIn: 'root' })
export class CelebrationScreenModalService {
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly platformModalService = inject(PlatformModalService);
  private readonly navigationService = inject(NavigationService);

  /** Emits the mode of the next session, or once the app has left for the studyset's page. */
  showCelebrationScreenModal(
    mode: SpacedRepetitionMode,
    session: FinishedSession,
  ): Observable<CelebrationAction | boolean> {
    return this.platformModalService
      .schedule<{ readonly action?: CelebrationAction }>({
        component: getScreen(mode, session.studyset),
        data: { ...session },
        labelTranslationKey: 'GLOBAL.CONGRATULATIONS',
        isFullscreenOnMobile: true,
      })
      .pipe(
        // Whoever cannot see it must not stay before the last card
        defaultIfEmpty(undefined),
        switchMap((result) => (result?.action ? of(result.action) : this.leave(session.studyset))),
      );
  }

  private leave({ id }: Studyset): Promise<boolean> {
    // The filters and counts there go by the ratings
    this.flashcardDataServiceDirectory.getDataServiceForStudysetId(id)?.forceReload().subscribe();
    // Forward, the way back from there would lead into the finished session
    return this.navigationService.navigateBackToStudyset(id);
  }
}

function getScreen(mode: SpacedRepetitionMode, { repetitionCount }: Studyset): Type<unknown> {
  if (mode === SpacedRepetitionMode.LEARN) return CelebrationScreenLearnComponent;
  return repetitionCount > 0 ? CelebrationScreenReviewContinueComponent : CelebrationScreenReviewCompleteComponent;
}
