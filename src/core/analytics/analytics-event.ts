/** Decides whether product analytics gets an event from every installation. */
export const EventPriority = { HIGH: 'HIGH', MEDIUM: 'MEDIUM', LOW: 'LOW' } as const;
export type EventPriority = (typeof EventPriority)[keyof typeof EventPriority];

export type EventProperties = Readonly<Record<string, unknown>>;

export interface TrackedEvent {
  /** Name in snake_case, without a prefix. */
  readonly action: string;
  /** MEDIUM unless set. */
  readonly priority?: EventPriority;
  readonly properties?: EventProperties;
}

/** Events that several features send; a feature's own events are literals beside their cause. */
export const AnalyticsEvent = {
  COLOR_THEME_CHANGE: 'color_theme_change',
  SPACED_REPETITION_SESSION_START: 'spaced_repetition_session_start',
  FLASHCARD_TYPE_THE_ANSWER_INTERACT: 'study_flashcard_type_answer_interact',
  SPACED_REPETITION_QUIT: 'spaced_repetition_quit',
  OPEN_HELP_CLICK: 'open_help_click',
  SPACED_REPETITION_SETTINGS_INTERACT: 'spaced_repetition_settings_interact',
  LOGIN_SET_EMAIL_PASSWORD_OPEN: 'login_set_email_password_open',
  SIGNUP_SET_PASSWORD_OPEN: 'signup_set_password_open',
  STUDYSET_OPEN: 'studyset_open',
  STUDYSET_TAB_SWITCH: 'studyset_tab_switch',
} as const;

export const AmplitudeUserProperty = {
  DARK_THEME_PREFERENCE_MOBILE: 'dark_theme_preference_mobile',
  DARK_THEME_PREFERENCE_WEB: 'dark_theme_preference_web',
  COLOR_THEME: 'color_theme',
  MAINTOPIC_IDS: 'maintopic_ids',
  DEVICE_MAKE: 'device_make',
} as const;
export type AmplitudeUserProperty = (typeof AmplitudeUserProperty)[keyof typeof AmplitudeUserProperty];

/** Names of screens in the reports of page views; most screens pass theirs as a literal. */
export const PageViewName = { REPORT_ISSUE: 'ReportIssue' } as const;
export type PageViewName = (typeof PageViewName)[keyof typeof PageViewName];
