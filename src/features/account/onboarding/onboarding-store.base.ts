import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Device, DeviceInfo } from '@capacitor/device';
import { ComponentStore } from '@ngrx/component-store';
import {
  EMPTY,
  Subject,
  defer,
  distinctUntilChanged,
  exhaustMap,
  filter,
  map,
  merge,
  queueScheduler,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { haveSameElements, uniqueElements } from '@/core/util/lists';
import { filterDefined, orElse } from '@/core/util/stream-operators';
import { Maintopic } from '@/models/maintopic';
import { RecommendedOriginal } from '@/features/search/public/recommended-original';
import { SearchService } from '@/features/search/public/search.service';
import { OnboardingStatusService } from '../public/onboarding-status.service';
import { OnboardingSource, OnboardingType } from '../public/onboarding-type';
import { DEFAULT_AVAILABLE_CONTENT_ITEMS } from './available-content';
import { AvailableContentService } from './available-content.service';
import { OnboardingAnswersService } from './onboarding-answers.service';
import { OnboardingCompletionService } from './onboarding-completion.service';
import { OnboardingFlow, OnboardingFlowOptions, OnboardingNavigation } from './onboarding-flow';
import { OnboardingFlowService } from './onboarding-flow.service';
import { OnboardingState, initialOnboardingState, moveToStep } from './onboarding-state';
import { OnboardingStepId } from './onboarding-step-id';
import { OnboardingUserSelection, SignupParams } from './onboarding-user-selection';

/** For recommended studysets, in milliseconds: they may also come while the next steps are answered. */
const LONGEST_WAIT = 5000;

export interface OnboardingStartOptions {
  readonly signupParams?: SignupParams;
  readonly initialUserSelection?: Partial<OnboardingUserSelection>;
}

/**
 * Leads through the questions of the onboarding: keeps the answers, knows the next step and brings everything to the
 * backend. How a step gets onto the screen is up to the subclass.
 */
export abstract class OnboardingStoreBase extends ComponentStore<OnboardingState> {
  protected readonly basePath = 'onboarding';
  protected readonly analyticsService = inject(AnalyticsService);
  private readonly availableContentService = inject(AvailableContentService);
  private readonly loggerService = inject(LoggerService);
  private readonly onboardingAnswersService = inject(OnboardingAnswersService);
  private readonly onboardingCompletionService = inject(OnboardingCompletionService);
  private readonly onboardingFlowService = inject(OnboardingFlowService);
  private readonly onboardingStatusService = inject(OnboardingStatusService);
  protected readonly router = inject(Router);
  private readonly searchService = inject(SearchService);
  private readonly translationService = inject(TranslationService);

  readonly userSelection$ = this.select(({ userSelection }) => userSelection);
  /** From 0. */
  readonly currentStepIndex$ = this.select(({ currentStepIndex }) => currentStepIndex);
  readonly currentStepId$ = this.select(({ currentStepId }) => currentStepId);
  readonly onboardingSteps$ = this.select(({ onboardingFlow }) => onboardingFlow?.steps);
  readonly stepCount$ = this.select(({ onboardingFlow }) => onboardingFlow?.stepCount ?? 1);
  readonly canCancel$ = this.select(({ type }) => type === OnboardingType.PROFILE_UPDATE);
  /** Silent until it is known. */
  readonly isRunning$ = this.onboardingStatusService.isRunning$;
  readonly availableContentItems$ = this.select(({ availableContentItems }) => availableContentItems);
  readonly availableRecommendedOriginals$ = this.select((state) => state.availableRecommendedOriginals);
  readonly signupParams$ = this.select(({ signupParams }) => signupParams);
  /** Each change of the step; who comes late gets the last one at once. */
  readonly navigation$ = this.select(({ navigation }) => navigation).pipe(filterDefined());
  /** Those of exams, too. */
  readonly allMaintopics$ = this.select(({ userSelection }) => getAllMaintopics(userSelection));

  private readonly finishFailed = new Subject<void>();
  /** The run could not end: the step that is open has to let the user try again. */
  readonly finishFailed$ = this.finishFailed.asObservable();

  private androidSdkVersion: number | undefined;

  /** For every run but a profile update. */
  protected abstract readonly initialOnboardingOptions: Pick<OnboardingFlowOptions, 'platform'>;
  protected abstract navigateTo(stepId: OnboardingStepId, direction: OnboardingNavigation['direction']): void;
  protected abstract navigateBackToProfile(): void;
  protected abstract onInitialOnboardingFinished(): void;

  constructor() {
    super(initialOnboardingState);
  }

  /** Begins anew when a run is going on. */
  startOnboarding(
    type: OnboardingType,
    source: OnboardingSource,
    { signupParams, initialUserSelection }: OnboardingStartOptions = {},
  ): void {
    this.analyticsService.trackEvent({ action: 'new_onboarding_start', properties: { type, source } });
    this.setState({ ...initialOnboardingState, type, signupParams });
    this.onboardingAnswersService.reset();
    this.onboardingStatusService.setIsRunning(true);
    this.patchUserSelection({ ...initialOnboardingState.userSelection, ...initialUserSelection });
    this.afterChanges(({ currentStepId }) => this.showStep(currentStepId, 'forward'));
  }

  /** To the next step; after the last one the run ends. */
  next(): void {
    this.afterChanges((state) => {
      if (state.isLastStep) this.finish(state);
    });
    this.setState((state) => (state.isLastStep ? state : moveToStep(state, state.currentStepIndex + 1)));
  }
  /** From the first step of a profile update to the profile. */
  back(): void {
    this.afterChanges(({ currentStepIndex }) => {
      if (currentStepIndex === 0) this.cancel();
    });
    this.setState((state) => moveToStep(state, Math.max(state.currentStepIndex - 1, 0)));
  }
  /** Ends a profile update early. Other runs cannot be cancelled. */
  cancel(): void {
    this.afterChanges(({ type }) => {
      if (type !== OnboardingType.PROFILE_UPDATE) return;
      this.onboardingStatusService.setIsRunning(false);
      this.navigateBackToProfile();
    });
  }

  /** Keeps the answers and sends them to the backend. */
  patchUserSelection(answers: Partial<OnboardingUserSelection>): void {
    this.setState((state) => this.withAnswers(state, answers));
    this.afterChanges(({ userSelection: { maintopics, examMaintopics } }) => {
      // The backend keeps both lists in one field
      const hasSubjects = 'maintopics' in answers || 'examMaintopics' in answers;
      this.onboardingAnswersService.send(hasSubjects ? { maintopics, examMaintopics, ...answers } : answers);
    });
  }
  patchUserSelectionAndContinue(answers: Partial<OnboardingUserSelection>): void {
    this.patchUserSelection(answers);
    this.next();
  }

  setCurrentActiveView(currentActiveViewStepId: OnboardingStepId): void {
    this.patchState({ currentActiveViewStepId });
  }
  /** Who has made a studyset meanwhile needs no example of one. */
  setIsFirstStudysetCreated(): void {
    this.patchState({ isFirstStudysetCreated: true });
  }

  private readonly finish = this.effect<OnboardingState>((states$) =>
    states$.pipe(
      // A second tap must not save everything twice
      exhaustMap((state) =>
        this.onboardingCompletionService
          .complete(state, () => this.setIsFirstStudysetCreated())
          .pipe(takeUntil(this.onboardingStatusService.loggedOut$)),
      ),
      tap((isSaved) => (isSaved ? this.endRun() : this.finishFailed.next())),
    ),
  );

  private endRun(): void {
    const { type } = this.get();
    this.analyticsService.trackEvent({ action: 'new_onboarding_finish', properties: { type } });
    this.onboardingStatusService.removeSchedule();
    this.onboardingStatusService.setIsRunning(false);
    if (type === OnboardingType.PROFILE_UPDATE) this.navigateBackToProfile();
    else this.onInitialOnboardingFinished();
  }

  /** To be called when the subclass is complete: with a user in the store, its methods are needed at once. */
  protected start(): void {
    defer(() => Device.getInfo())
      .pipe(orElse<Partial<DeviceInfo>>({}))
      .subscribe(({ androidSDKVersion }) => (this.androidSdkVersion = androidSDKVersion));
    // An older version of the app kept its answers there
    this.isRunning$.subscribe(() => localStorage.removeItem('onboarding'));
    this.navigation$.subscribe(({ destination, direction }) => this.showStep(destination, direction));
    this.onboardingStatusService.loggedOut$.subscribe(() => this.setState(initialOnboardingState));
    this.isRunning$.pipe(switchMap((isRunning) => (isRunning ? this.router.events : EMPTY))).subscribe((event) => {
      if (event instanceof NavigationStart && event.navigationTrigger === 'popstate') this.followHistory(event.url);
    });
    this.countAvailableContent();
    this.recommendStudysets();
  }

  /** The browser's own buttons go around the flow. */
  private followHistory(url: string): void {
    const { onboardingFlow, currentStepIndex, type, signupParams } = this.get();
    if (!onboardingFlow) return;
    const segment = url.split(/[?#]/)[0]?.split('/').at(-1);
    const index = onboardingFlow.steps.findIndex((step) => step === segment);
    if (index === currentStepIndex) return;
    if (index > currentStepIndex) this.next();
    else if (type === OnboardingType.ONBOARDING && !url.includes(this.basePath)) {
      this.startOnboarding(type, 'forced', { signupParams });
    } else this.back();
  }

  private showStep(stepId: OnboardingStepId | undefined, direction: OnboardingNavigation['direction']): void {
    if (stepId) this.navigateTo(stepId, direction);
    else this.loggerService.warn('step id is undefined');
  }

  /** Each answer may lead another way, so the flow changes with it, and not a moment later. */
  private withAnswers(state: OnboardingState, answers: Partial<OnboardingUserSelection>): OnboardingState {
    const { type, currentStepIndex } = state;
    const userSelection = { ...state.userSelection, ...answers };
    const options: OnboardingFlowOptions =
      type === OnboardingType.PROFILE_UPDATE
        ? { type }
        : { ...this.initialOnboardingOptions, androidSdkVersion: this.androidSdkVersion, type };
    const onboardingFlow = this.onboardingFlowService.generateFlow(type, userSelection, options);
    const hasLostExams = hasExams(state.onboardingFlow) && !hasExams(onboardingFlow);
    return {
      ...state,
      // Nobody could take them back any more
      userSelection: hasLostExams ? { ...userSelection, examIds: [], examMaintopics: [] } : userSelection,
      onboardingFlow,
      currentStepId: onboardingFlow.steps[currentStepIndex],
    };
  }

  private countAvailableContent(): void {
    this.allMaintopics$
      .pipe(
        map(toIds),
        distinctUntilChanged((previous, ids) => haveSameElements(previous, ids)),
        switchMap((ids) =>
          ids.length
            ? this.availableContentService.getAvailableContentItems(ids).pipe(orElse(DEFAULT_AVAILABLE_CONTENT_ITEMS))
            : EMPTY,
        ),
      )
      .subscribe((availableContentItems) => this.patchState({ availableContentItems }));
  }

  private recommendStudysets(): void {
    this.userSelection$
      .pipe(
        distinctUntilChanged((previous, selection) => previous.maintopics === selection.maintopics),
        switchMap((selection) => {
          if (!selection.maintopics.length) return EMPTY;
          const originals$ = this.searchService.getRecommendedOriginals(toIds(getAllMaintopics(selection))).pipe(
            orElse<readonly RecommendedOriginal[]>([]),
            tap((originals) => this.recommend(originals)),
          );
          return merge(originals$, timer(LONGEST_WAIT)).pipe(filter((_, index) => index === 0));
        }),
      )
      .subscribe(() => {
        // That step waits for the studysets. Who has left it meanwhile must not be moved
        this.afterChanges(({ currentStepId }) => {
          if (currentStepId === OnboardingStepId.SUBJECTS) this.next();
        });
      });
  }

  private recommend(originals: readonly RecommendedOriginal[]): void {
    this.patchState({ availableRecommendedOriginals: originals });
    if (originals.length) this.preselect(originals.filter(({ isPreselected }) => isPreselected));
  }

  private preselect(originals: readonly RecommendedOriginal[]): void {
    this.patchUserSelection({ studysetIds: toIds(originals) });
    this.afterChanges(({ userSelection }) => {
      const subjects = getAllMaintopics(userSelection).filter(({ id }) =>
        originals.some(({ maintopicId }) => maintopicId === id),
      );
      this.analyticsService.trackEvent({
        action: 'onboarding_recommended_qlos_completed',
        properties: {
          subjectCount: subjects.length,
          studySetCount: originals.length,
          selectedStudySetNameSubjectId: originals.map(({ name, maintopicId }) => `${name}_${maintopicId}`),
          subjectNameSubjectId: subjects.map(
            (subject) => `${this.translationService.getLocalizedProperty(subject, 'name')}_${subject.id}`,
          ),
        },
      });
    });
  }

  /** A store that is just telling one change holds back the next: who needs the state has to queue up behind them. */
  private afterChanges(callback: (state: OnboardingState) => void): void {
    queueScheduler.schedule(() => callback(this.get()));
  }
}

function hasExams(flow: OnboardingFlow | undefined): boolean {
  return !!flow?.steps.includes(OnboardingStepId.EXAMS);
}

function toIds(items: readonly { readonly id: number }[]): number[] {
  return uniqueElements(items.map(({ id }) => id));
}

function getAllMaintopics({ maintopics, examMaintopics }: OnboardingUserSelection): Maintopic[] {
  return uniqueElements([...maintopics, ...examMaintopics]);
}
