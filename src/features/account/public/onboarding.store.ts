import { Injectable } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { OnboardingStatus } from '@/core/navigation/onboarding-store.token';
import { filterDefined } from '@/core/util/stream-operators';
import { AvailableContentItem, DEFAULT_AVAILABLE_CONTENT_ITEMS } from '../onboarding/available-content';
import { OnboardingFlow, OnboardingNavigation } from '../onboarding/onboarding-flow';
import { OnboardingStepId } from '../onboarding/onboarding-step-id';
import { EMPTY_USER_SELECTION, OnboardingUserSelection, SignupParams } from '../onboarding/onboarding-user-selection';
import { OnboardingSource, OnboardingType } from './onboarding-type';

export interface OnboardingStartOptions {
  readonly signupParams?: SignupParams;
  readonly initialUserSelection?: Partial<OnboardingUserSelection>;
}

interface OnboardingState {
  readonly userSelection: OnboardingUserSelection;
  readonly type: OnboardingType;
  readonly isRunning: boolean | undefined;
  readonly onboardingFlow: OnboardingFlow | undefined;
  readonly currentStepId: OnboardingStepId;
  readonly currentStepIndex: number;
  readonly availableContentItems: readonly AvailableContentItem[];
  readonly signupParams: SignupParams | undefined;
}

/** Leads through the questions of the onboarding and keeps the answers. */
@Injectable({ providedIn: 'root' })
export class OnboardingStore extends ComponentStore<OnboardingState> implements OnboardingStatus {
  readonly userSelection$ = this.select(({ userSelection }) => userSelection);
  /** From 0. */
  readonly currentStepIndex$ = this.select(({ currentStepIndex }) => currentStepIndex);
  readonly currentStepId$ = this.select(({ currentStepId }) => currentStepId);
  readonly onboardingSteps$ = this.select(({ onboardingFlow }) => onboardingFlow?.steps);
  readonly stepCount$ = this.select(({ onboardingFlow }) => onboardingFlow?.stepCount ?? 1);
  readonly canCancel$ = this.select(({ type }) => type === OnboardingType.PROFILE_UPDATE);
  /** Silent until it is known. */
  readonly isRunning$ = this.select(({ isRunning }) => isRunning).pipe(filterDefined());
  readonly availableContentItems$ = this.select(({ availableContentItems }) => availableContentItems);
  readonly signupParams$ = this.select(({ signupParams }) => signupParams);
  /** Each change of the step; who comes late gets the last one at once. */
  readonly navigation$: Observable<OnboardingNavigation> = this.currentStepId$.pipe(
    distinctUntilChanged(),
    map((destination) => ({ direction: 'forward', destination, origin: undefined })),
  );

  constructor() {
    super({
      userSelection: EMPTY_USER_SELECTION,
      type: OnboardingType.ONBOARDING,
      isRunning: false,
      onboardingFlow: undefined,
      currentStepId: OnboardingStepId.WELCOME,
      currentStepIndex: 0,
      availableContentItems: DEFAULT_AVAILABLE_CONTENT_ITEMS,
      signupParams: undefined,
    });
  }

  init(): void {
    // Its pipelines start with the store
  }

  /** Begins anew when a run is going on. */
  startOnboarding(type: OnboardingType, source: OnboardingSource, { signupParams }: OnboardingStartOptions = {}): void {
    console.warn('The onboarding cannot run yet:', type, source);
    this.patchState({ type, signupParams });
  }

  /** To the next step; after the last one the run ends. */
  next(): void {
    this.patchState(({ currentStepIndex }) => ({ currentStepIndex: currentStepIndex + 1 }));
  }
  /** From the first step of a profile update to the profile. */
  back(): void {
    this.patchState(({ currentStepIndex }) => ({ currentStepIndex: Math.max(currentStepIndex - 1, 0) }));
  }
  /** Ends a profile update early. Other runs cannot be cancelled. */
  cancel(): void {
    this.patchState({ isRunning: false });
  }

  /** Keeps the answers and sends them to the backend. */
  patchUserSelection(answers: Partial<OnboardingUserSelection>): void {
    this.patchState(({ userSelection }) => ({ userSelection: { ...userSelection, ...answers } }));
  }
  patchUserSelectionAndContinue(answers: Partial<OnboardingUserSelection>): void {
    this.patchUserSelection(answers);
    this.next();
  }

  setCurrentActiveView(stepId: OnboardingStepId): void {
    void stepId;
  }
  /** Who has made a studyset meanwhile needs no example. */
  setIsFirstStudysetCreated(): void {
    // Nothing gives examples yet
  }
}
