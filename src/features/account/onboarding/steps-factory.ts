import { OnboardingFlow, OnboardingFlowOptions } from './onboarding-flow';
import { OnboardingStepId } from './onboarding-step-id';
import { OnboardingUserSelection } from './onboarding-user-selection';

/** Knows the steps of one group of questions. */
export interface StepsFactory {
  /** The longest way through them. Counts as long as nobody knows better, so that the progress never runs backwards. */
  readonly maxStepCount: number;
  create(selection: OnboardingUserSelection, options: OnboardingFlowOptions): OnboardingFlow;
}

export function steps(...ids: OnboardingStepId[]): OnboardingFlow {
  return { steps: ids, stepCount: ids.length };
}

export function joinSteps(...parts: OnboardingFlow[]): OnboardingFlow {
  return {
    steps: parts.flatMap((part) => part.steps),
    stepCount: parts.reduce((sum, { stepCount }) => sum + stepCount, 0),
  };
}
