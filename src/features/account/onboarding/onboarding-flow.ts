import { OnboardingType } from '../public/onboarding-type';
import { OnboardingStepId } from './onboarding-step-id';

/** The steps that the answers given so far lead through. */
export interface OnboardingFlow {
  readonly steps: readonly OnboardingStepId[];
  /** Higher than the number of steps while an answer is missing that decides about further ones. */
  readonly stepCount: number;
}

export interface OnboardingFlowOptions {
  readonly type: OnboardingType;
  readonly platform?: 'android' | 'ios';
  readonly androidSdkVersion?: number;
}

export interface OnboardingNavigation {
  readonly direction: 'forward' | 'back';
  readonly destination: OnboardingStepId | undefined;
  readonly origin: OnboardingStepId | undefined;
}
