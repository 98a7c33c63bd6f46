/*
 * Holds back the tutorials, a status check, an analytics property and the request for feedback
 * until a user is available and the onboarding is not running. Two subscriptions share the stream
 * `welcomed$`: one acts on each user it brings, the other checks the status for the first alone. A
 * third closes the tutorials when nobody is logged in.
 */
import { inject } from '@angular/core';
import { filter, first, map, switchMap, tap } from 'rxjs';
import { AmplitudeUserProperty } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { EnvironmentBase } from '@/core/config/environment.base';
import { AnalyticsService } from '@/session/analytics.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AutomaticTransitionService } from '@/features/guidance/public/automatic-transition.service';
import { ContextualTutorialService } from '@/features/guidance/public/contextual-tutorial.service';
import { StatusService } from '@/features/guidance/public/status.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';

/** What waits until a user is there and has been through the onboarding. */
export function welcomeUser(): void {
  const analyticsService = inject(AnalyticsService);
  const statusService = inject(StatusService);
  const contextualTutorialService = inject(ContextualTutorialService);
  const { userAvailable$, userMaintopicIds$ } = inject(UserStoreFacade);
  const askForFeedback = feedbackPrompt();

  const { isRunning$ } = inject(OnboardingStoreToken);
  // If another user arrives while the onboarding still runs, `switchMap` forgets the earlier one.
  // `first` ends the inner wait, so an onboarding that starts and ends later does not welcome the
  // same user twice.
  const welcomed$ = userAvailable$.pipe(
    switchMap((user) =>
      isRunning$.pipe(
        first((isRunning) => !isRunning),
        map(() => user),
      ),
    ),
  );
  welcomed$.subscribe(({ triggerReview }) => {
    contextualTutorialService.listen();
    if (triggerReview) void askForFeedback();
  });
  // `first` stands before the switch, so the status is checked once per call of this function,
  // while the ids still reach analytics each time they change.
  welcomed$
    .pipe(
      first(),
      tap(() => statusService.checkStatus(false)),
      switchMap(() => userMaintopicIds$),
    )
    .subscribe((ids) => analyticsService.setAmplitudeUserProperty(AmplitudeUserProperty.MAINTOPIC_IDS, ids));
  inject(AuthStore)
    .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
    .subscribe(() => contextualTutorialService.close());
}

/**
 * Injects everything at once and returns the prompt as a function: it runs later, from a
 * subscription, where `inject` would throw.
 */
function feedbackPrompt(): () => Promise<void> {
  const analyticsService = inject(AnalyticsService);
  const automaticTransitionService = inject(AutomaticTransitionService);
  const customDialogService = inject(CustomDialogService);
  const { name } = inject(EnvironmentBase);
  return async () => {
    if (name === 'E2E') return;
    analyticsService.trackEvent({ action: 'ask_for_feedback' });
    await customDialogService.showSimpleDialog({
      textTranslationKey: 'ASK_FOR_FEEDBACK.MESSAGE',
      confirmButtonTranslationKey: 'ASK_FOR_FEEDBACK.GIVE_FEEDBACK_BUTTON',
      confirmHandler: () => automaticTransitionService.executeProfileTransition({ feedback: true }),
    });
  };
}
