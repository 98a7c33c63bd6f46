/** Pages by the text of a regular expression that their address matches somewhere; an address can match several. */
export const PageViewPattern = {
  HOME: '\\/home',
  LIBRARY_TAB: '\\/tabs\\/library',
  STUDYSET_DETAIL: '\\/studyset\\/[0-9]+\\?selection=[a-z]+',
  STUDYSET_DETAIL_FLASHCARD_TAB: '\\/studyset\\/[0-9]+\\?selection=flashcards',
  STUDYSET_DETAIL_ALL_TAB: '\\/studyset\\/[0-9]+\\?selection=all',
  STUDYSET_DETAIL_CREATE: '\\/studyset\\/create',
  STUDYPLAN_TAB: '\\/tabs\\/studyplan',
  CREATE_FLASHCARDS: '\\/studyset\\/[0-9]+\\/flashcards\\/create',
  LEARN_FLASHCARDS: '\\/studyset\\/[0-9]+\\/flashcards\\/learn',
  SPACED_REPETITION: '\\/studyset\\/[0-9]+\\/flashcards\\/learn\\/spaced-repetition',
  CONSUMER_STUDYSET: '\\/consumer-studyset\\/[0-9]+',
  DOCUMENT_VIEWER_WEB: 'studyset\\/\\d+\\/slideset\\/\\d+',
} as const;
export type PageViewPattern = (typeof PageViewPattern)[keyof typeof PageViewPattern];
