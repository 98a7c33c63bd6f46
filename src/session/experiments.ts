/**
 * Gathers experiment keys in constant objects, two of them paired with a type of the same name
 * that is the union of their values. Code that takes such a type accepts the listed keys and
 * rejects any other string literal at compile time.
 */
export const TestGroupValue = { FALSE: 0, TRUE: 1 } as const;

/** What the backend tries out, by its keys. */
export const TestGroup = {
  UNIT_TEST: 'used_for_unit_tests',
  SHOW_ADS_IN_CREATOR_MODE: 'test_ads_in_creator_mode',
  INTERSTITIAL_ADS_IN_FC_LEARNING: 'test_interstitial_ads_in_fc_learning',
  AD_CLOSE_BUTTON_IN_LEARNING_MODES: 'test_replace_continue_with_x_button_in_learning_modes',
  SIDEBAR_ADS_IN_PM_AND_SR: 'test_sidebar_ads_in_pm_and_sr',
  SHOW_ADS_IN_CREATOR_MODE_EXISTING_USERS: 'test_ads_in_creator_mode_existing_users',
  SHOW_ADS_IN_CREATOR_MODE_EXISTING_USERS_WEB: 'test_ads_in_creator_mode_existing_users_web',
  DARK_THEME: 'test_dark_theme',
  LIBRARY_2_LEVEL_VIEW: 'test_library_2_level_view',
  AD_REWARDS: 'test_rewarded_ad_before_learning_modes',
} as const;
/**
 * Derived from the values, so a new entry above widens the type by itself. This depends on "as
 * const": without it the union would collapse to string.
 */
export type TestGroup = (typeof TestGroup)[keyof typeof TestGroup];

/** Open to beta users whatever the backend says. */
export const BetaUserTestGroups: readonly TestGroup[] = [TestGroup.DARK_THEME];

/** What Amplitude tries out, by its keys. */
export const ExperimentFlag = {
  GENERATE_AI_FLASHCARDS_WEB: 'generate-ai-in-webapp',
  GENERATEAI_FLASHCARDS_FROM_DOCUMENT: 'test_m_generateai_flashcards_by_document',
  RECENTLY_USED_EXPLANATIONS: 'test_add_explanation_to_recent_sidebar_homepage',
  EXAMPLE_STUDYSET_IN_LIBRARY_AFTER_ONBOARDING: 'example-studyset-in-library-after-onboarding_fixed_allocation',
  LEARN_MODES_RENAMING: 'learn-modes-renaming',
} as const;
/**
 * Built the same way, but a separate union, so a backend key does not pass for a flag.
 */
export type ExperimentFlag = (typeof ExperimentFlag)[keyof typeof ExperimentFlag];
