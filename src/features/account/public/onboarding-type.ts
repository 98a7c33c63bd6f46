/** Why the user is asked. */
export const OnboardingType = {
  /** Newcomers, right after they have signed up. */
  ONBOARDING: 'ONBOARDING',
  /** On demand: the user changes earlier answers, and may stop. */
  PROFILE_UPDATE: 'PROFILE_UPDATE',
  /** Put off to a later session. */
  PROFILE_COMPLETE: 'PROFILE_COMPLETE',
} as const;
export type OnboardingType = (typeof OnboardingType)[keyof typeof OnboardingType];

/** From where a run was started; analytics are told. */
export type OnboardingSource = 'initial' | 'forced' | 'on_demand' | 'deeplink';
