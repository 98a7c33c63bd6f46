/** Where a studyset became a favourite or ceased to be one, as analytics name it. */
export const StudysetFavoriteLocation = {
  STUDYSETS: 'subjects',
  CONSUMER_STUDYSET: 'consumer_subject',
  CONSUMER_STUDYSET_SUBTOPIC: 'consumer_subject_subtopic',
  SEARCH: 'search',
  LEFT_STUDYGROUP: 'left_studygroup',
  BROWSE: 'browse',
  STUDYSET_PREVIEW: 'subject_preview',
  RECENT_STUDYSETS: 'recent_subjects',
  WEBSITE_REFERRAL: 'website_referral',
} as const;
export type StudysetFavoriteLocation = (typeof StudysetFavoriteLocation)[keyof typeof StudysetFavoriteLocation];
