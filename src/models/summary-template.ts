/** What a new note can start from. The values are the server's. */
export const SummaryTemplate = {
  WEEKLY_PLANNER: 'weekly_planner',
  OUTLINE_SUMMARY: 'outline_summary',
  // Not spelt like its name
  VOCABULARY_LIST: 'vocabulary_chart',
  ASSIGNMENT_TRACKER: 'assignment_tracker',
  SEMESTER_PLANNER: 'semester_planner',
  COURSE_SYLLABUS: 'course_syllabus',
} as const;
export type SummaryTemplate = (typeof SummaryTemplate)[keyof typeof SummaryTemplate];

export interface SummaryTemplateItem {
  readonly template: SummaryTemplate;
  /** Its name, and that of a note made from it. */
  readonly translationKey: string;
  /** Path of the picture. */
  readonly icon: string;
}

/** In the order in which they are offered. */
export const SummaryTemplateItems: Readonly<Record<SummaryTemplate, SummaryTemplateItem>> = {
  [SummaryTemplate.WEEKLY_PLANNER]: createItem(SummaryTemplate.WEEKLY_PLANNER, 'WEEKLY_PLANNER', 'weekly-plan'),
  [SummaryTemplate.OUTLINE_SUMMARY]: createItem(SummaryTemplate.OUTLINE_SUMMARY, 'OUTLINE_SUMMARY', 'outline-summary'),
  [SummaryTemplate.VOCABULARY_LIST]: createItem(SummaryTemplate.VOCABULARY_LIST, 'VOCABULARY_LIST', 'vocabulary-list'),
  [SummaryTemplate.ASSIGNMENT_TRACKER]: createItem(
    SummaryTemplate.ASSIGNMENT_TRACKER,
    'ASSIGNMENT_TRACKER',
    'assignment-tracker',
  ),
  [SummaryTemplate.SEMESTER_PLANNER]: createItem(
    SummaryTemplate.SEMESTER_PLANNER,
    'SEMESTER_PLANNER',
    'semester-planner',
  ),
  [SummaryTemplate.COURSE_SYLLABUS]: createItem(SummaryTemplate.COURSE_SYLLABUS, 'COURSE_SYLLABUS', 'course-syllabus'),
};

function createItem(template: SummaryTemplate, textKey: string, fileName: string): SummaryTemplateItem {
  return {
    template,
    translationKey: `SUMMARY.TEMPLATES.${textKey}`,
    icon: `assets/summaries/svgs/summary-templates/${fileName}.svg`,
  };
}
