/**
 * Defines the reasons for a report, the menus that offer them and the headings of the pages. Menus
 * are built from the names of the reasons, so that one name yields both the value and its text
 * key. The dialog looks up menu and heading by the current reason; without a menu it is at the
 * form, and without a heading of its own a general one applies.
 */
export const ContentReportReasonSelection = {
  /** The first menu. */
  INITIAL: 'initial',
  /** A menu of its own. */
  JUNK_OR_SPAM: 'junk or spam',
  INCORRECT_INFORMATION: 'incorrect information',
  ADULT_CONTENT: 'adult content',
  VIOLENT_OR_REPULSIVE_CONTENT: 'violent or repulsive content',
  /** A menu of its own. */
  OTHER_OFFENSIVE_CONTENT: 'other offensive content',
  OTHER: 'other',
  JUNK: 'junk',
  SPAM: 'spam',
  ADVERTISEMENT: 'advertisement',
  SCAM_OR_FRAUD: 'scam or fraud',
  HARASSMENT_OR_BULLYING: 'harassment or bullying',
  HATE_SPEECH_OR_SYMBOLS: 'hate speech or symbols',
} as const;
/** The server gets it as it is. */
export type ContentReportReasonSelection =
  (typeof ContentReportReasonSelection)[keyof typeof ContentReportReasonSelection];

export interface ReportMenuItem {
  readonly reason: ContentReportReasonSelection;
  readonly translationKey: string;
  /** Says that more follows. */
  readonly hasChevron: boolean;
}

/**
 * The names, not the values: JUNK_OR_SPAM instead of "junk or spam", because the text keys are
 * made from them.
 */
type ReasonName = keyof typeof ContentReportReasonSelection;

/**
 * createMenu is hoisted and can be called above its declaration. It reads the reasons at once,
 * though, so their constant must stay above these calls.
 */
const mainReportMenuItems = createMenu(
  [
    'JUNK_OR_SPAM',
    'INCORRECT_INFORMATION',
    'ADULT_CONTENT',
    'VIOLENT_OR_REPULSIVE_CONTENT',
    'OTHER_OFFENSIVE_CONTENT',
    'OTHER',
  ],
  { hasChevron: true },
);
/**
 * OTHER stands in all three menus with the same value, so the reason alone does not tell which
 * menu it was chosen from.
 */
const offensiveReportMenuItems = createMenu(['HARASSMENT_OR_BULLYING', 'HATE_SPEECH_OR_SYMBOLS', 'OTHER']);
const junkOrSpamReportMenuItems = createMenu(['JUNK', 'SPAM', 'ADVERTISEMENT', 'SCAM_OR_FRAUD', 'OTHER']);

/** All other reasons lead to the form. */
export const ReportMenus: Readonly<Partial<Record<ContentReportReasonSelection, readonly ReportMenuItem[]>>> = {
  [ContentReportReasonSelection.INITIAL]: mainReportMenuItems,
  [ContentReportReasonSelection.JUNK_OR_SPAM]: junkOrSpamReportMenuItems,
  [ContentReportReasonSelection.OTHER_OFFENSIVE_CONTENT]: offensiveReportMenuItems,
};

interface Heading {
  readonly title: string;
  readonly subtitle: string;
}

/**
 * Without the common prefix, which getReportHeading adds.
 */
const HeadingKeys: Readonly<Partial<Record<ContentReportReasonSelection, Heading>>> = {
  [ContentReportReasonSelection.INITIAL]: { title: 'REPORT_CONTENT', subtitle: 'WHY_ARE_YOU_REPORTING' },
  [ContentReportReasonSelection.JUNK_OR_SPAM]: { title: 'REPORT_JUNK_OR_SPAM', subtitle: 'PLEASE_CHOOSE_CATEGORY' },
  [ContentReportReasonSelection.OTHER_OFFENSIVE_CONTENT]: {
    title: 'REPORT_OFFENSIVE_CONTENT',
    subtitle: 'PLEASE_CHOOSE_CATEGORY',
  },
  [ContentReportReasonSelection.INCORRECT_INFORMATION]: {
    title: 'REPORTING_INCORRECT_CONTENT',
    subtitle: 'WHAT_IS_INCORRECT',
  },
  [ContentReportReasonSelection.OTHER]: { title: 'REPORTING_CONTENT', subtitle: 'WHY_ARE_YOU_REPORTING' },
};

/** Text keys. */
export function getReportHeading(reason: ContentReportReasonSelection): Heading {
  // "spam" has no entry and gets FLASHCARD_REPORTS.REPORTING_CONTENT with
  // FLASHCARD_REPORTS.YOU_ARE_REPORTING.
  const { title, subtitle } = HeadingKeys[reason] ?? { title: 'REPORTING_CONTENT', subtitle: 'YOU_ARE_REPORTING' };
  return { title: `FLASHCARD_REPORTS.${title}`, subtitle: `FLASHCARD_REPORTS.${subtitle}` };
}

/**
 * JUNK becomes the reason "junk" with the key FLASHCARD_REPORTS.JUNK and no chevron. A new reason
 * therefore needs a text under its exact name. The empty default object lets callers leave out the
 * options, as destructuring undefined would throw.
 */
function createMenu(names: readonly ReasonName[], { hasChevron = false } = {}): readonly ReportMenuItem[] {
  return names.map((name) => ({
    reason: ContentReportReasonSelection[name],
    translationKey: `FLASHCARD_REPORTS.${name}`,
    hasChevron,
  }));
}
