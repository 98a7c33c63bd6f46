/** Where a partner's offer is shown. The phone app has not all of these places; the server knows them all. */
export const AdLocation = {
  DOCUMENT_SIDEBAR: 'document_sidebar',
  FLASHCARD_LEARNING_SIDEBAR_AD_ONLY: 'flashcard_learning_sidebar_ad_only',
  SPACED_REPETITION_LEARNING_SIDEBAR: 'spaced_repetition_learning_sidebar',
  MOBILE_CREATE_FLASHCARD: 'mobile_create_flashcard',
  FEED: 'feed',
  FLASHCARD: 'flashcard',
  SPACED_REPETITION: 'spaced_repetition',
  QUIZ: 'quiz',
  DOCUMENT: 'document',
  FLASHCARD_STANDALONE_EDITOR: 'flashcard_standalone_editor',
  POPUP: 'popup',
  INTERSTITIAL_AFTER_LEARNING: 'interstitial_after_learning',
  REWARDED_AD1: 'rewarded_ad1',
  REWARDED_AD2: 'rewarded_ad2',
} as const;
export type AdLocation = (typeof AdLocation)[keyof typeof AdLocation];

/** What an offer is there. In all other places it is "native". */
export const AdTrackingFormat: Readonly<Partial<Record<AdLocation, string>>> = {
  [AdLocation.POPUP]: 'popup',
  [AdLocation.INTERSTITIAL_AFTER_LEARNING]: 'interstitial',
  [AdLocation.REWARDED_AD1]: 'rewarded',
  [AdLocation.REWARDED_AD2]: 'rewarded',
};

/** Where somebody was who opens an offer's form. */
export const AdTrackingSource = {
  REWARDED: 'rewarded',
  FEED: 'feed',
  FLASHCARD_PRACTICE: 'flashcard_practice',
  QUIZ: 'quiz',
  SPACED_REPETITION: 'spaced_repetition',
  FC_CREATION: 'fc_creation',
  AD_POPUP: 'ad_popup',
} as const;
export type AdTrackingSource = (typeof AdTrackingSource)[keyof typeof AdTrackingSource];
