/*
 * Describes everything a run keeps in the store and how a move from one step to another changes
 * it. The index is the source for a move; step id, last-step flag and navigation are derived from
 * it and the flow. Nothing is mutated: a move returns a new object, or the same one if the index
 * stays.
 */
import { RecommendedOriginal } from '@/features/search/public/recommended-original';
import { OnboardingType } from '../public/onboarding-type';
import { AvailableContentItem, DEFAULT_AVAILABLE_CONTENT_ITEMS } from './available-content';
import { OnboardingFlow, OnboardingNavigation } from './onboarding-flow';
import { OnboardingStepId } from './onboarding-step-id';
import { EMPTY_USER_SELECTION, OnboardingUserSelection, SignupParams } from './onboarding-user-selection';

export interface OnboardingState {
  readonly userSelection: OnboardingUserSelection;
  readonly type: OnboardingType;
  /**
   * Undefined until the first answers are applied, which happens right at the start of a run.
   */
  readonly onboardingFlow: OnboardingFlow | undefined;
  /** From 0. */
  readonly currentStepIndex: number;
  /**
   * Undefined when the index lies outside the steps of the flow.
   */
  readonly currentStepId: OnboardingStepId | undefined;
  /** Whether the next move ends the run. */
  readonly isLastStep: boolean;
  readonly navigation: OnboardingNavigation | undefined;
  readonly availableContentItems: readonly AvailableContentItem[];
  readonly availableRecommendedOriginals: readonly RecommendedOriginal[];
  /**
   * Kept so that a forced restart can pass them on.
   */
  readonly signupParams: SignupParams | undefined;
  /**
   * Keeps a repeated finish from creating another example.
   */
  readonly isFirstStudysetCreated: boolean;
  readonly currentActiveViewStepId: OnboardingStepId | undefined;
}

/**
 * Replaces the whole state on a start and on a logout, so no answers carry over.
 */
export const initialOnboardingState: OnboardingState = {
  userSelection: EMPTY_USER_SELECTION,
  type: OnboardingType.ONBOARDING,
  onboardingFlow: undefined,
  currentStepIndex: 0,
  currentStepId: OnboardingStepId.WELCOME,
  isLastStep: false,
  navigation: undefined,
  availableContentItems: DEFAULT_AVAILABLE_CONTENT_ITEMS,
  availableRecommendedOriginals: [],
  signupParams: undefined,
  isFirstStudysetCreated: false,
  currentActiveViewStepId: undefined,
};

/** While the number of steps is an estimate, no step is the last one. */
export function moveToStep(state: OnboardingState, index: number): OnboardingState {
  const { onboardingFlow, currentStepIndex } = state;
  // No new navigation then, so the screen is not shown again.
  if (index === currentStepIndex) return state;
  // Going back never marks a last step. Forward to index 7 of a count of 8 does, while index 2 of
  // an estimated 13 does not.
  const isForward = index > currentStepIndex;
  const destination = onboardingFlow?.steps[index];
  return {
    ...state,
    currentStepIndex: index,
    currentStepId: destination,
    isLastStep: isForward && index + 1 === onboardingFlow?.stepCount,
    navigation: {
      direction: isForward ? 'forward' : 'back',
      destination,
      origin: onboardingFlow?.steps[currentStepIndex],
    },
  };
}
