export const SurveyStepType = {
  MULTIPLE_CHOICE: 'MULTIPLE_CHOICE',
  SINGLE_RATING: 'SINGLE_RATING',
  MULTIPLE_RATINGS: 'MULTIPLE_RATINGS',
  FREE_TEXT: 'FREE_TEXT',
} as const;
export type SurveyStepType = (typeof SurveyStepType)[keyof typeof SurveyStepType];

export interface SurveyStepOption {
  /** The answer as the backend and analytics know it. */
  readonly gText: string;
  readonly displayedText: string;
}

interface SurveyQuestion {
  readonly gid: number;
  readonly questionEn: string;
  /** In the user's language. */
  readonly question: string;
}
interface RatingHints {
  readonly lowRatingHint?: string;
  readonly highRatingHint?: string;
}

export type SurveyStep = SurveyQuestion &
  (
    | {
        readonly type: 'MULTIPLE_CHOICE';
        readonly choicesData: { readonly options: readonly SurveyStepOption[]; readonly isSingleChoice: boolean };
      }
    | ({
        readonly type: 'SINGLE_RATING';
        /** From 0 to 10 unless set. */
        readonly singleRatingValues?: { readonly min?: number; readonly max?: number };
      } & RatingHints)
    | ({
        readonly type: 'MULTIPLE_RATINGS';
        /** The statements, each rated from 1 to 5. */
        readonly scaleNames: readonly string[];
      } & RatingHints)
    | { readonly type: 'FREE_TEXT' }
  );

/** An answer, in the form in which the backend gets it. Only what belongs to its type is there. */
export interface SurveyStepResponse {
  readonly type: SurveyStepType;
  readonly gid: number;
  /** Absent, like the next one, in what the app adds of its own. */
  readonly questionEn?: string;
  readonly question?: string;
  readonly choicesResponse?: {
    readonly choices: readonly (SurveyStepOption & { readonly isSelected: boolean })[];
    readonly isSingleChoice: boolean;
  };
  readonly singleRatingResponse?: number;
  /** A value is a number from 1 to 5, or what it means in words. */
  readonly multipleRatingsResponse?: readonly { readonly name: string; readonly value: number | string }[];
  readonly freeTextResponse?: string;
}

export interface Survey {
  readonly gid: string;
  readonly steps: readonly SurveyStep[];
}

export interface OpenSurveyMessage {
  readonly survey: Survey;
  readonly options: {
    /** Where the survey comes from, such as "nps". */
    readonly location: string;
    /** Whether the last page invites the user to an interview. */
    readonly hasRecruitmentPrompt?: boolean;
  };
}
