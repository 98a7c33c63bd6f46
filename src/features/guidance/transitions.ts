import { StudysetDetailSelection } from '@/models/studyset-detail-tab';

/*
 * Where the app takes the user when something outside the current page asks for it. Notifications carry these records
 * as JSON.
 */

/** Opens a studyset, and then the first of what else is asked for. */
export interface StudysetTransition {
  readonly studysetId: number;
  readonly selection: StudysetDetailSelection;
  readonly createFlashcard?: boolean;
  readonly learnFlashcards?: boolean;
  readonly share?: boolean;
  /** Of the document to read. */
  readonly slidesetId?: number;
  readonly spacedRepetitionReview?: boolean;
  /** Only where the flashcards are shown. */
  readonly startQuiz?: boolean;
}

export interface SearchTransition {
  /** Of the main topic to search in. */
  readonly subjectId?: number;
}

export interface ProfileTransition {
  readonly feedback?: boolean;
  /** Asks the questions about school or university again. */
  readonly uniSelection?: boolean;
  readonly schoolSelection?: boolean;
}

export interface BrowserLinkTransition {
  readonly link: string;
}

export const StudysetTransition = {
  /** Nothing without a studyset. */
  fromJson(json: string): StudysetTransition | undefined {
    const {
      studysetId,
      courseSubjectId,
      selection,
      quiz: startQuiz,
      ...actions
    } = JSON.parse(json) as Partial<StudysetTransition> & {
      readonly courseSubjectId?: number;
      readonly quiz?: boolean;
    };
    const id = studysetId || courseSubjectId;
    if (!id) return undefined;
    return { ...actions, startQuiz, studysetId: id, selection: selection ?? StudysetDetailSelection.FLASHCARDS };
  },
};
