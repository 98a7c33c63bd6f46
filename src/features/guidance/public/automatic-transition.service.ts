import { Injectable, inject, injectAsync } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { TabName } from '@/core/config/routes';
import { NavigationService } from '@/session/navigation.service';
import { ShareLocation, SharingService } from '@/session/sharing.service';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { OnboardingType } from '@/features/account/public/onboarding-type';
import { OnboardingStore } from '@/features/account/public/onboarding.store';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { closeOverlays } from '@/ui/overlays/overlay-back-button';
import { ProfileTransition, SearchTransition, StudysetTransition } from '../transitions';

/** Opens a page together with those that lie below it, so that the way back is the usual one. */
@Injectable({ providedIn: 'root' })
export class AutomaticTransitionService {
  private readonly getFlashcardQuizService = injectAsync(() =>
    import('@/features/quiz-ai/public/flashcard-quiz.service').then((m) => m.FlashcardQuizService),
  );
  private readonly authStore = inject(AuthStore);
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly onboarding = inject(OnboardingStoreToken);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly sharingService = inject(SharingService);

  /** For what comes from outside the app: a sheet that was open would lie above the new page. */
  async makeWayForPages(): Promise<boolean> {
    const canOpenPages = await this.canOpenPages();
    if (canOpenPages) await closeOverlays();
    return canOpenPages;
  }

  /** The tracking sources say for analytics from where the studyset and its flashcards are opened. */
  async executeStudysetTransition(
    transition: StudysetTransition,
    {
      studysetTrackingSource,
      openFlashcardsTrackingSource: trackingSource = '',
    }: { readonly studysetTrackingSource?: string; readonly openFlashcardsTrackingSource?: string } = {},
  ): Promise<void> {
    if (!(await this.canOpenPages())) return;
    const { studysetId: id, selection } = transition;
    await this.navigationService.navigateToLibrary();
    // Otherwise the user has been told why, and the rest would only say it again
    if (!(await this.navigationService.navigateForwardToStudyset(id, studysetTrackingSource, selection))) return;
    if (transition.createFlashcard) await this.navigationService.navigateToCreateFlashcard(id);
    else if (transition.learnFlashcards) await this.navigationService.navigateToLearnFlashcards(id, { trackingSource });
    else if (transition.share) await this.sharingService.shareStudysetWithId(id, { location: ShareLocation.DEEPLINK });
    else if (transition.slidesetId) await this.navigationService.navigateToDocumentViewer(id, transition.slidesetId);
    else if (transition.spacedRepetitionReview) await this.navigationService.navigateToReviewSpacedRepetition(id);
    else if (transition.startQuiz && selection === StudysetDetailSelection.FLASHCARDS)
      (await this.getFlashcardQuizService()).startQuizForStudysetId(id, 'link_redirect');
  }

  async executeSearchTransition({ subjectId }: SearchTransition): Promise<void> {
    if (!(await this.canOpenPages())) return;
    await this.navigationService.navigateToSearch(subjectId ? { queryParams: { subjectId } } : undefined);
  }

  async executeProfileTransition({ feedback, uniSelection, schoolSelection }: ProfileTransition): Promise<void> {
    if (!(await this.canOpenPages())) return;
    await this.navigationService.goToTab(TabName.FEED);
    await this.navigationService.navigateToProfile();
    if (feedback) await this.navController.navigateForward('/profile/feedback');
    else if (this.authStore.isUserLoggedIn && (uniSelection || schoolSelection))
      this.onboardingStore.startOnboarding(OnboardingType.PROFILE_UPDATE, 'deeplink');
  }

  /** Nobody is taken out of the first questions: their pages would be gone, and the run would never end. */
  private async canOpenPages(): Promise<boolean> {
    // Silent while nobody is logged in
    return !this.authStore.isUserLoggedIn || !(await firstValueFrom(this.onboarding.isRunning$));
  }
}
