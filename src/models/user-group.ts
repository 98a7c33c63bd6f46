/** How the user learns. There is no 3. */
export const UserGroup = {
  OTHER: 0,
  STUDENT: 1,
  PUPIL: 2,
  TEACHER: 4,
  TRAINEE: 5,
  LANGUAGE_LEARNER: 6,
  ADULT_LEARNER: 7,
} as const;
export type UserGroup = (typeof UserGroup)[keyof typeof UserGroup];

/** Groups that get features before or beside everybody else; the server knows more of them. */
export const UserFeatureGroup = {
  DOGFOODING: 'dogfooding',
  USER_PANEL: 'user_panel',
  SPACED_REPETITION: 'spaced_repetition',
  NPS_SURVEY: 'nps_survey',
} as const;
export type UserFeatureGroup = (typeof UserFeatureGroup)[keyof typeof UserFeatureGroup];
